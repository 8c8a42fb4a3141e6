/*
 * Builds the tabs that the account has a use for, selects one, and holds the player while the
 * day's gift waits. The selection goes out as GAMEINFO_TAP, which this panel hears as well;
 * currentTab then decides about the cross and the back key.
 */
#include "game/quests/attendance/QX_EventPanel.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/AttendEventManager.h"
#include "game/quests/EventAttendData.h"
#include "game/quests/attendance/Attendance.h"
#include "game/quests/attendance/QX_EventAttend.h"
#include "game/quests/guide/GuideMove.h"
#include "game/services/playtime/AdvertAttendent.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/QX_TapItemScroll.h"

REGISTER_COMPONENT(QX_EventPanel);

using enum GameEventType;
using enum TabItemList;
using Excel::SheetList;

QX_EventPanel::QX_EventPanel() { EventTypeList = {ASSETPANEL_UPDATE_EVENT_DATA, GAMEINFO_TAP}; }

void QX_EventPanel::ShowCross() { closeBtn->setActive(currentTab != EVENT_ATTEND || !QX_EventAttend::HasGift()); }

void QX_EventPanel::ChildHandleGameEvent(GameEvent& ge) {
  // A tab outside this panel's list leaves currentTab as it was.
  if (ge == GAMEINFO_TAP)
    if (auto tab = TabItemList(ge.ReadInt()); tapList->isContainsTap(tab)) currentTab = tab;
  ShowCross();
}

void QX_EventPanel::InitChild(const PanelData& data) {
  ShowCross();
  if (!Account::isSetInst()) return;
  SetTapList(data.Get<TabItemList>(0, EVENT_TIME));
  TellGuide(GuideMove::EventPanel);
}

void QX_EventPanel::SetTapList(TabItemList tab) {
  Account& account = *Account::Inst;
  QX_Game_TabList::Tabs tabs{EVENT_ATTEND};
  auto contains = [&](TabItemList one) { return TapItemScroll::Contains(tabs, one); };
  if (account.advert->isEndTodayReward) tabs.push_back(EVENT_TIME);
  // The loop below may replace `tab`, so the wish is kept: if the comeback tab was asked for, an
  // event takes its place at first, and the comeback block restores it.
  TabItemList asked = tab;
  for (auto& [group, event] : *account.eventAttend_7D) {
    if (!event.IsShowTab()) continue;
    tabs.push_back(TabItemList(group));
    QX_Game_TabItem::Badge dot(TabItemList(group), [key = std::to_string(group)] {
      return Account::isSetInst() && Account::Inst->eventAttend_7D->GetCanReceiveCount(key) > 0;
    });
    // Only the first event shown can step in for a missing tab; after that `tab` is in the list.
    if (!contains(tab)) tab = TabItemList(group);
  }
  EventAttendData& gifts = *account.eventAttend;
  auto comeback = TabItemList(int(SheetList::Inst->dic_CONST->ReturnUserRewardGroupId));
  int days = SheetList::Inst->dic_CapsuleAttend->GetListCountUserType(Excel::CapsuleAttend::Comback);
  // Must run before LastComebackDay is read, or a track started just now would be missed.
  bool goesOn = gifts.isComeback();  // which may start it
  if (gifts.LastComebackDay() != EventAttendData::NoTrack &&
      (goesOn || gifts.GetReceivedComebackItemCount() < days || gifts.IsLastReceiveCombackRewardDay())) {
    tabs.push_back(comeback);
    if (asked == comeback) tab = comeback;
  }
  // The list comes before the announcement, whose handler looks the tab up in it.
  tapList->SetNewTapList(tabs);
  currentTab = contains(tab) ? tab : tabs.front();
  ShowCross();
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(currentTab));
}

/// Whoever wants to go on takes the day's gift first: a key that does nothing would seem broken.
bool QX_EventPanel::BackButtonControl() {
  if (currentTab != EVENT_ATTEND || !QX_EventAttend::HasGift()) return BasePanel::BackButtonControl();
  node().find<QX_EventAttend>()->OnClickBtn();
  return true;
}

void QX_EventPanel::EndPanel() {
  // Without this, a second call on a closed panel could open it again.
  if (!IsOpen()) return;
  BasePanel::EndPanel();
  // Closing from another tab leads back to the waiting gift.
  if (Account::isSetInst() && QX_EventAttend::HasGift())
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_EventPanel, {EVENT_ATTEND});
}
