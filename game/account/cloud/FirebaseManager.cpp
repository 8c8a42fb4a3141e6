/*
 * Brings the cloud manager to life and decides whether this version of the game may enter. The
 * first update starts Prepare, which asks the cloud whether it is usable and then either makes
 * this component `Inst` or shows a popup once there are texts for it. Later
 * UpdateFetchRemoteConfig compares the device's version with a record in the cloud; it either sets
 * the branch through SetBrunch or refuses with a popup and ends the session. A component that did
 * not become `Inst` has nothing to undo when it is destroyed.
 */
#include "game/account/cloud/FirebaseManager.h"

#include <charconv>

#include "engine/cloud/Live.h"
#include "engine/device/Device.h"
#include "engine/frame/Declare.h"
#include "engine/templates/Templates.h"
#include "engine/value/Json.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/account/notices/GroupCloud.h"
#include "game/battle/MainBattle.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/text/ExampleAddress.h"
#include "game/core/text/FormatText.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(FirebaseManager);

using Excel::LanguageEnum;

void FirebaseManager::firstUpdate() {
  if (!Inst) Prepare().forget();
}

Task<> FirebaseManager::Prepare() {
  // Tests and sets the mark in one step, so a call made while an earlier one still waits ends at
  // once. The mark is cleared after the answer, which lets a later call try again.
  if (std::exchange(isPreparing, true)) co_return;
  std::string status;
  bool answered = true;
  try {
    status = co_await Cloud().auth().prepare();
  } catch (const std::exception& error) {
    log::warning("the cloud cannot be asked: {}", error.what());
    answered = false;
  }
  // The component may have been destroyed during the wait, so this comes before any member is
  // touched.
  if (gone()) co_return;
  isPreparing = false;
  // Another copy may have become the live one in the meantime.
  if (Inst) co_return;
  if (!answered) {
    start(TellWhenThereAreTexts([this] {
      // The screen for a lost connection says it, and starts the game anew when there is one.
      if (Cloud().reachable()) QX_NoticePanel::ViewRestartPopup(LanguageEnum::NetworkErrorPopup_001);
    }));
  } else if (status != "available") {
    log::warning("the cloud is not available: {}", status);
    start(TellWhenThereAreTexts(
        [this, status] { QX_NoticePanel::ViewFatalPopup(NoEntryText(status), [this] { world().device().quit(); }); }));
  } else {
    // Comes before `Inst` is set, so nobody who finds the manager there meets it without `auth`.
    AuthCreate();
    Inst = this;
  }
}

/// The first instant of a start has neither texts nor an interface.
Routine FirebaseManager::TellWhenThereAreTexts(std::function<void()> tell) {
  co_await until([] { return Excel::SheetList::Localization && UICtrl::Inst; });
  // Asked again after the wait: if a later attempt has succeeded, the message is out of date and
  // is not shown.
  if (!Inst) tell();
}

void FirebaseManager::AuthCreate() {
  auth = &Cloud().auth();
  authState = auth->onChange([this] { AuthStateChanged(); });
  // The subscription reports changes; this call fills `user` with the state that already holds.
  AuthStateChanged();
  forgottenState =
      Cloud().live().watch(cloud::Live::forgotten, [this](cloud::LiveChange change) { HandleForgotten(change); });
}

void FirebaseManager::AuthStateChanged() { user = auth->user(); }

void FirebaseManager::destroyed() {
  if (Inst.held() == this) Leave();  // a copy that did nothing has nothing to undo
}

void FirebaseManager::Leave() {
  RemoveListeners();
  ResetData();
  authState.stop();
  forgottenState.stop();
  // The object belongs to the cloud backend, so the pointer is only cleared.
  auth = nullptr;
}

// --- the version gate ------------------------------------------------------------------------------------------------

std::pair<std::uint64_t, std::uint64_t> FirebaseManager::VersionNumbers(std::string_view application,
                                                                        std::string_view other) {
  // Writes each part with three digits and reads them all as one number: "1.2.10" becomes
  // 001002010, that is 1,002,010. Parts must stay between 0 and 999 for the order to be right, as
  // a fourth digit would shift those before it.
  auto number = [](std::string_view version, auto parts) {
    std::string digits;
    for (; parts > 0; parts--) {
      size_t dot = std::min(version.find('.'), version.size());
      digits += fmt::format("{:03}", GameManager::GetParse_Int(Value(version.substr(0, dot))));
      // The last part has no dot after it; the limit keeps the removal within the text.
      version.remove_prefix(std::min(dot + 1, version.size()));
    }
    std::uint64_t value = 0;
    auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    // A minus sign or a number too large for 64 bits ends here as an exception.
    if (fault != std::errc() || end != digits.data() + digits.size())
      throw std::runtime_error("no version that can be compared: " + digits);
    return value;
  };
  // The shorter version sets the count: "1.2" and "1.2.5" have one and two dots, so two parts
  // count and both become 1,002.
  auto parts = 1 + std::min(std::count(application.begin(), application.end(), '.'),
                            std::count(other.begin(), other.end(), '.'));
  return {number(application, parts), number(other, parts)};
}

Task<bool> FirebaseManager::UpdateFetchRemoteConfig(int serverNum) {
  constexpr const char* unknown = "Unknown Connect Error";
  // Only a candidate: the version may still lead to DEV or REVIEW instead.
  std::string chosen;
  switch (serverNum) {
    case ServerNumDev:
      chosen = "DEV";
      break;
    case ServerNumLive:
      chosen = "LIVE";
      break;
    case ServerNumLiveESA:
      chosen = "LIVEESA";
      break;
    case ServerNumReview:
      chosen = "Review";
      break;  // not "REVIEW": that is the branch of builds under review
    default:
      UpdateNewVersionCallPopup(unknown);
      co_return false;
  }

  std::string json = (co_await Cloud().live().get("USER_CONNECT/Android")).value_or("");
  // A record that does not exist and one that holds a JSON null are refused alike.
  if (json.empty() || json == "null") {
    UpdateNewVersionCallPopup(unknown);
    co_return false;
  }
  Value record;
  std::string problem;
  try {
    record = fromJson(json);
    if (!record.isMap()) throw std::runtime_error("the version record is no map");
    // Every field must be text, even one not used here, since the fields are read as text below.
    for (auto& [name, value] : record.map())
      if (!value.isText()) throw std::runtime_error("the version record holds no text for " + name);
  } catch (const std::exception& error) {
    problem = error.what();
  }
  if (!problem.empty()) {
    UpdateNewVersionCallPopup(problem);
    co_return false;
  }
  // Stored before the checks that may refuse, because the popup they show opens this page.
  AppVersionUpdateURL = record["VersionUrl"].text();
  if (!record.map().contains("VersionUrl") || !record.map().contains("LIVE") || !record.map().contains("REVIEW")) {
    UpdateNewVersionCallPopup();
    co_return false;
  }

  constexpr std::uint64_t firstRelease = 1'000'000;  // 1.0.0
  std::string version = world().device().version();
  auto [ours, live] = VersionNumbers(version, record["LIVE"].text());
  // Comes before the comparison with LIVE, so such a build gets DEV whatever server was asked for:
  // 0.9.12 gives 9,012.
  if (ours < firstRelease) {
    SetBrunch("DEV");
    co_return true;
  }
  if (ours < live) {
    UpdateNewVersionCallPopup();
    co_return false;
  }
  // Our own number is made anew, since REVIEW may have another count of parts than LIVE.
  auto [here, review] = VersionNumbers(version, record["REVIEW"].text());
  // With REVIEW at 1.2.0, version 1.1.9 gets the chosen branch, while 1.2.0 itself gets REVIEW.
  SetBrunch(here < review ? chosen : "REVIEW");
  co_return true;
}

void FirebaseManager::SetBrunch(std::string brunchName) {
  // Needs the name before the next line moves it away. FireStoreInit comes last, because it
  // listens to the records of the branch in BRUNCH.
  RedisServerConnect::SetPorts(brunchName);
  BRUNCH = std::move(brunchName);
  FireStoreInit();
}

void FirebaseManager::UpdateNewVersionCallPopup() {
  UpdateNewVersionCallPopup(LocalizationUI::GetUiText(LanguageEnum::UI_ETC_096));
}

static bool IsWebPage(const std::string& address) {
  std::string scheme = address.substr(0, address.find(':'));
  // Makes "HTTPS" equal to "https". The unsigned parameter matters, as tolower is undefined for
  // negative characters.
  std::transform(scheme.begin(), scheme.end(), scheme.begin(), [](unsigned char c) { return char(std::tolower(c)); });
  return scheme == "http" || scheme == "https";
}

void FirebaseManager::UpdateNewVersionCallPopup(std::string message) {
  StopBattle();
  QX_NoticePanel::ViewFatalPopup(std::move(message), [this] {
    // Read when the popup is answered, not when it is shown. Without a web page the button just
    // quits.
    if (IsWebPage(AppVersionUpdateURL)) world().device().open(AppVersionUpdateURL);
    world().device().quit();
  });
  // The session ends at once, without waiting for the player to close the popup.
  ResetData();
}

bool FirebaseManager::HasStorePage() {
  return Inst && IsWebPage(Inst->AppVersionUpdateURL) && !IsExampleAddress(Inst->AppVersionUpdateURL);
}

bool FirebaseManager::OpenWebPage(const std::string& address) {
  bool isExample = IsExampleAddress(address);
  // The device is asked only for real web pages; if it cannot open one, the player gets the same
  // notice as for a refused address.
  if (!isExample && IsWebPage(address) && Game::World().device().open(address)) return true;
  QX_NoticePanel::ViewPopupPanel(FormatText(Say(isExample ? "UI_NO_ADDRESS" : "LinkNotOpened"), address));
  return false;
}

void FirebaseManager::StopBattle() {
  if (MainBattle::isOnInst() && Inst) MainBattle::Inst->StopTimeScale(*Inst);
}
