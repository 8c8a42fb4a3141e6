#pragma once
// A small game with the cloud manager on it, a cloud that fails on demand, and a hand for its popups.
#include "engine/cloud/Documents.h"
#include "engine/cloud/Faults.h"
#include "engine/cloud/Live.h"
#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/value/Json.h"
#include "game/Start.h"
#include "game/account/TestAccount.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/TestGame.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

struct TestCloudGame : TestGame {
  TestSheets sheets;
  std::shared_ptr<cloud::local::LocalBackend> local;
  std::shared_ptr<cloud::Faults> faults;

  /// `before` may break the cloud before the game meets it. `player` is the folder of an earlier game, to go on with.
  explicit TestCloudGame(std::function<void(cloud::Faults&)> before = {}, std::filesystem::path player = {}) {
    if (!player.empty()) device.player = std::move(player);
    local = std::make_shared<cloud::local::LocalBackend>(world);
    faults = std::make_shared<cloud::Faults>(world, local);
    if (before) before(*faults);
    for (const char* scene : {"Scenes/Logo", "Scenes/AppMain", "Scenes/MainBattle"}) addTemplate(scene);
    addTemplate("Scenes/Logo", "<node class='UICtrl'/>");
    addTemplate("UI/Common/QX_NoticePanel",
                "<panel class='QX_NoticePanel'><label id='LB_Text01'/>"
                "<node class='ConfirmBtnControl' id='Btn_Confirm'><label id='LB_Cost'/></node></panel>");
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

  /// The message that shows; empty when none does.
  std::string popup() const {
    auto* open = UICtrl::Inst->GetComponetPanel<QX_NoticePanel>(UI_PANEL::QX_POPUP_PANEL);
    return open ? open->node().find<Label>()->text() : "";
  }
  void closePopup() { UICtrl::Inst->EndPanel(UI_PANEL::QX_POPUP_PANEL); }
};
