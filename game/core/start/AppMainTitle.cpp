/*
 * Drives the title screen from the progress of the loading to the choice of a server and on to the
 * login. InitFirebaseFetchRemote keeps the action that opens the login and picks a first server;
 * each choice then passes through FetchServer, which asks whether the game may be played there.
 * Its result is held in _selectServerNum and hasServer, and these decide whether a press on start
 * goes on. The loading text is refreshed separately in update().
 */
#include "game/core/start/AppMainTitle.h"

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/templates/Templates.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/panels/QX_ServerPanel.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(AppMainTitle);

using Excel::LanguageEnum;

namespace {

FORGET([] { AppMainTitle::ErrorMsg.clear(); });

constexpr float wholeProcess = 5;
constexpr float dotSeconds = 0.3f;
constexpr const char* lastServer = "LastConnectServerNumber";

bool IsKoreanDevice() { return Game::World().device().language() == Language::korean; }

std::string ServerName(int serverNumber) {
  switch (serverNumber) {
    case FirebaseManager::ServerNumDev:
      return "DEV";
    case FirebaseManager::ServerNumLive:
      return LocalizationUI::GetUiText(LanguageEnum::LocalName_01);
    case FirebaseManager::ServerNumLiveESA:
      return LocalizationUI::GetUiText(LanguageEnum::LocalName_02);
    case FirebaseManager::ServerNumReview:
      return "REVIEW";
    default:
      return {};
  }
}

}  // namespace

void AppMainTitle::created() {
  LBVersion->setText("V" + world().device().version());
  rescueLb->node().setActive(false);
}

void AppMainTitle::firstUpdate() {
  GOTabToStart->setActive(false);
  GOServerMenu->setActive(false);
  aniMgr->set(0, "appear", false);
  // Completions of entries other than the one playing on track 0 are passed over. At the first
  // match the handler takes itself off, so that the end of a later animation does not start idle
  // again.
  appearing = aniMgr->onComplete.add([this](PuppetEntry& entry) {
    if (entry.name != aniMgr->playing(0)) return;
    aniMgr->onComplete.remove(appearing);
    aniMgr->set(0, "idle", true);
    aniMgr->speed = 1;
  });
}

void AppMainTitle::update() {
  ErrorInfoLabel->setText(ErrorMsg);
  dotTime += TimeControl::CurrentDeltaTime;
  if (dotTime <= dotSeconds) return;
  dotTime = 0;
  // The count runs through 0 to 3 and wraps. It starts at 1, so the first change, after more than
  // 0.3 seconds, shows two dots, then three, none and one.
  dot = (dot + 1) % 4;
  LBLoading->setText(LocalizationUI::GetUiText("TitleLoading") + std::string(std::size_t(dot), '.'));
}

void AppMainTitle::SetProcess(float now) {
  // A value of 4 gives a fraction of 0.8 and the text 80%. At 5 the gauge bar is hidden and the
  // rescue label takes its place.
  float fraction = now / wholeProcess;
  SPGauge->setAmount(fraction);
  LBProcess->setText(FormatText("{0}%", int(fraction * 100)));
  GOGaugeBar->setActive(fraction < 1);
  if (fraction < 1) return;
  LBLoading->setText({});
  rescueLb->setText(LocalizationUI::GetUiText(LanguageEnum::UI_ETC_423));
  rescueLb->node().setActive(true);
  rescueTween->playFromStart();
}

void AppMainTitle::AniChangeTopAnchorDepth() { TopAnchorControl->layer = Layer::UIBottom; }

// --- the server ------------------------------------------------------------------------------------------------------

/// Who has never saved options here is new, and begins on the newer server, unless it is a Korean device.
int AppMainTitle::DefaultServer() {
  bool isNew = Game::World().part<Preferences>().text("GameOption").empty();
  return isNew && !IsKoreanDevice() ? FirebaseManager::ServerNumLiveESA : FirebaseManager::ServerNumLive;
}

void AppMainTitle::InitFirebaseFetchRemote(std::function<void()> callbackNextMove) {
  tabToStart = std::move(callbackNextMove);
  int server = world().part<Preferences>().integer(lastServer);
  // Only the two live servers are taken over from last time. Any other number, such as that of the
  // DEV server, gives way to DefaultServer().
  if (server != FirebaseManager::ServerNumLive && server != FirebaseManager::ServerNumLiveESA) server = DefaultServer();
  // This path shows neither menu nor start button: GoStraightOn opens the login itself as soon as
  // the server has agreed. The action must therefore be stored before.
  if (IsKoreanDevice() && Excel::SheetList::Inst->dic_CONST->ServerMenuOnOff == 0) return GoStraightOn(server).forget();
  GOTabToStart->setActive(true);
  GOServerMenu->setActive(true);
  OnCallbackChoseServer(server);
}

Task<> AppMainTitle::GoStraightOn(int serverNumber) {
  if (co_await FetchServer(serverNumber)) tabToStart();
}

void AppMainTitle::OnCallbackChoseServer(int serverNumber) {
  // Choosing the current server again asks nothing. FetchServer sets the number before it waits,
  // so this also holds while its request is running.
  if (serverNumber != _selectServerNum) ChooseServer(serverNumber).forget();
}

Task<> AppMainTitle::ChooseServer(int serverNumber) {
  // An empty name marks an unknown number. It is turned away before FetchServer, so the server
  // selected earlier stays selected and usable.
  if (ServerName(serverNumber).empty()) {
    QX_NoticePanel::ViewRestartPopup(LanguageEnum::Server_Choice_Noti);
    co_return;
  }
  if (!co_await FetchServer(serverNumber)) co_return;
  ServerNoLable->setText(std::to_string(serverNumber));
  ServerNameLable->setText(ServerName(serverNumber));
  ServerNewIcon->setActive(serverNumber == FirebaseManager::ServerNumLiveESA);
}

/// Answers whether the game may be played there; otherwise a message has said why not.
Task<bool> AppMainTitle::FetchServer(int serverNumber) {
  _selectServerNum = serverNumber;
  // Cleared before the wait, so that a press on start during the request does nothing, even if the
  // server before this one was open.
  hasServer = false;
  SmallConnectPanel::ShowSmallConnectingPanel();
  bool failed = false, isOpen = false;
  try {
    isOpen = co_await FirebaseManager::Inst->UpdateFetchRemoteConfig(serverNumber);
  } catch (const std::exception& error) {
    log::warning("the server {} cannot be asked: {}", serverNumber, error.what());
    failed = true;
  }
  // The screen may have been destroyed during the wait, and its members must not be touched then.
  // The false also keeps GoStraightOn and ChooseServer from going on.
  if (gone()) co_return false;
  SmallConnectPanel::EndSmallConnectingPanel();
  if (failed) QX_NoticePanel::ViewRestartPopup(LanguageEnum::NetworkErrorPopup_001);
  // After an exception isOpen is still false, so a failed request ends here too.
  if (!isOpen) {
    _selectServerNum = -1;  // so that the same one can be chosen again
    co_return false;
  }
  hasServer = true;
  world().part<Preferences>().set(lastServer, serverNumber);
  co_return true;
}

void AppMainTitle::OnClick_ServerPopup() {
  if (!UICtrl::Inst->ShowPanel(UI_PANEL::QX_ServerPanel, {_selectServerNum})) return;
  // The callback is static and can outlive this screen. It holds a Ref and checks it, so a choice
  // made after the title has gone is dropped.
  QX_ServerPanel::OnCallbackSelectCompleted = [self = Ref<AppMainTitle>(this)](int serverNumber) {
    if (self) self->OnCallbackChoseServer(serverNumber);
  };
}

void AppMainTitle::OnClick_TabToStart() {
  // The action is empty until InitFirebaseFetchRemote has run, and calling an empty std::function
  // would throw.
  if (!tabToStart || !hasServer) return;
  GOTabToStart->setActive(false);
  GOServerMenu->setActive(false);
  tabToStart();
}
