#include "game/account/notices/QX_ReachabilityNetwork.h"

#include "engine/cloud/Documents.h"
#include "engine/device/Device.h"
#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/notices/GroupCloud.h"
#include "game/battle/MainBattle.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/ToastMessage.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_ReachabilityNetwork);

using Excel::LanguageEnum;

namespace {

FORGET([] { QX_ReachabilityNetwork::isEnableNetWorkControl = false; });

constexpr double settleSeconds = 2;  // a connection that has just come back often goes once more

constexpr double lookSeconds = 3;  // until it is known whether there is room again

cloud::Backend& Backend() { return Game::World().part<cloud::Cloud>().backend(); }
bool IsReachable() { return Backend().reachable(); }

}  // namespace

void QX_ReachabilityNetwork::ReachabilityNetworkControl() {
  if (isEnableNetWorkControl || !UICtrl::Inst) return;
  // Without texts the screen could not say anything yet.
  bool lost = !FirebaseManager::IsConnected || (Excel::SheetList::isSetLocalLization && !IsReachable());
  if (!lost) return;
  isEnableNetWorkControl = true;
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_ReachabilityNetwork);
}

void QX_ReachabilityNetwork::InitChild(const PanelData&) {
  timeLabel->setText(FormatText("{0}", OwnTime(TimeControl::Secs())));
  reasonLabel->setText(Backend().writable() ? LocalizationUI::GetUiText(LanguageEnum::NetworkErrorPopup_004)
                                            : NoRoomText());
  if (!FirebaseManager::Inst) start(AwaitTheFirst());
  if (!MainBattle::isOnInst()) return;
  MainBattle::Inst->StopTimeScale(*this);
  world().device().keepAwake(false);
  UICtrl::Inst->EndPanel(UI_PANEL::QX_StageFadeOut);
}

void QX_ReachabilityNetwork::ChildHandleGameEvent(GameEvent&) { start(RetrySoon()); }

/// A game that has not come as far as the cloud hears of no connection: it has to look.
Routine QX_ReachabilityNetwork::AwaitTheFirst() {
  while (!IsReachable()) co_await seconds(1);
  start(RetrySoon());
}

Routine QX_ReachabilityNetwork::RetrySoon() {
  co_await seconds(settleSeconds);
  OnclickRetryConnect();
}

void QX_ReachabilityNetwork::OnclickRetryConnect() {
  if (isCheckConnect) return;
  if (Backend().writable()) return Retry();
  isCheckConnect = true;
  start(LookForRoom());
}

/// The question itself makes the cloud look at the disk, which takes a moment.
Routine QX_ReachabilityNetwork::LookForRoom() {
  SmallConnectPanel::ShowSmallConnectingPanel();
  for (double from = time().real; !Backend().writable() && time().real < from + lookSeconds;) co_await nextFrame();
  SmallConnectPanel::EndSmallConnectingPanel();
  isCheckConnect = false;
  Retry();
}

void QX_ReachabilityNetwork::Retry() {
  if (!Backend().writable()) {
    QX_NoticePanel::ViewPopupPanel(NoRoomText());
    return;
  }
  if (!IsReachable() || !FirebaseManager::IsConnected) {
    QX_NoticePanel::ViewPopupPanel(LanguageEnum::NetworkErrorPopup_003, LanguageEnum::NetworkErrorPopup_001);
    return;
  }
  if (!MainBattle::isOnInst()) return GameManager::Inst->RestartLogoScene();
  Reload().forget();
}

/// What was played since the last save counts as long as no other device has signed in meanwhile.
Task<> QX_ReachabilityNetwork::SaveFirst() {
  FirebaseManager& manager = *FirebaseManager::Inst;
  if (!Account::isSetInst()) co_return;
  try {
    auto latest = co_await manager.Cloud().documents().get(manager.LastConnectTimeDoc());
    if (latest && (*latest)[FirebaseManager::sUserLoginRandomKey].text() == manager.UserLoginRandomKey)
      co_await Account::LastSave();
  } catch (const std::exception& error) {
    log::warning("the account was not saved before it is loaded anew: {}", error.what());
  }
}

Task<> QX_ReachabilityNetwork::Reload() {
  isCheckConnect = true;
  SmallConnectPanel::ShowSmallConnectingPanel();
  co_await SaveFirst();
  if (gone()) co_return;
  FirebaseManager::Inst->ResetData();
  try {
    co_await FirebaseManager::Inst->GetUserDB();
  } catch (const std::exception& error) {
    log::warning("the account was not loaded anew: {}", error.what());
  }
  SmallConnectPanel::EndSmallConnectingPanel();
  isCheckConnect = false;
  // A ban and a second device end the load without an error, too.
  if (gone() || !Account::isSetInst()) co_return;
  if (MainBattle::isOnInst()) MainBattle::Inst->ResetTimeScale(*this);
  EndPanel();
  world().device().keepAwake(true);
  ToastMessage::ShowMessage(LanguageEnum::Network_DateSave_Alarm_00, 1);
}

void QX_ReachabilityNetwork::OnClickExitGame() { world().device().quit(); }
