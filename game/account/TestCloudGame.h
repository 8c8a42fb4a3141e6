#pragma once
// A small game with the cloud manager on it, a cloud that fails on demand, and a hand for its popups.
#include "engine/cloud/Documents.h"
#include "engine/cloud/Faults.h"
#include "engine/cloud/Live.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/value/Json.h"
#include "game/Start.h"
#include "game/account/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/TestGame.h"
#include "game/ui/QX_NoticePanel.h"

struct TestCloudGame : TestGame {
  std::shared_ptr<cloud::local::LocalBackend> local = std::make_shared<cloud::local::LocalBackend>(world);
  std::shared_ptr<cloud::Faults> faults = std::make_shared<cloud::Faults>(world, local);

  TestCloudGame() {
    for (const char* scene : {"Scenes/Logo", "Scenes/AppMain", "Scenes/MainBattle"}) addTemplate(scene);
    addTemplate("Scenes/Application", "<node class='GameManager CoroutineHelper FirebaseManager FacebookManager'/>");
    world.part<cloud::Cloud>().use(faults);
    startGame(world);
    frames(6);
  }

  FirebaseManager& manager() { return *FirebaseManager::Inst; }
  template <class T>
  T wait(Task<T> task) {
    return cloud::answer(*this, std::move(task));
  }
  /// The content of a document as JSON, or "absent".
  std::string stored(std::string path) {
    auto fields = wait(faults->documents().get(std::move(path)));
    return fields ? toJson(*fields) : "absent";
  }
  void store(std::string path, Map fields) { wait(faults->documents().set(std::move(path), std::move(fields))); }

  /// Sets the version record and runs the gate as the title does. Answers the branch, or "" after the update popup.
  std::string gate(const char* record, std::string version, int server) {
    wait(faults->live().set("USER_CONNECT/Android", fromJson(record)));
    device.applicationVersion = std::move(version);
    return wait(manager().UpdateFetchRemoteConfig(server)) ? manager().BRUNCH : "";
  }
  void signIn() {
    gate(R"({"VersionUrl":"https://store","LIVE":"1.0.0","REVIEW":"99.0.0"})", "1.0.0", FirebaseManager::ServerNumLive);
    bool done = false;
    manager().isGuestLogin([&] { done = true; }, [](std::string error) { throw std::runtime_error(error); });
    while (!done) frames();
  }

  std::string popup() const { return QX_NoticePanel::Message; }
  void closePopup() {
    QX_NoticePanel::Message.clear();
    if (auto close = std::exchange(QX_NoticePanel::CloseAction, nullptr)) close();
  }
};
