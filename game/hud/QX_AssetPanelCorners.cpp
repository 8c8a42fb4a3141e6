/*
 * Fills the badges in the corners of the main screen and opens the screens behind them. The counts
 * are taken anew from the account on opening or when an event arrives, so no badge keeps a number
 * of its own that could grow stale. The calendar also opens by itself: a new stage or a fresh
 * opening starts a routine that waits until the main screen is free and then picks the tab to
 * show. One lock, IsCalendarLocked, governs that routine, the calendar's badge and the badge of
 * the offers.
 */
#include "game/hud/QX_AssetPanelCorners.h"

#include <algorithm>
#include <charconv>

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/characters/details/HeroNews.h"
#include "game/characters/team/season2/LentStats.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/AttendEventManager.h"
#include "game/quests/EventAttendData.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/services/playtime/AdvertAttendent.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/heroes/LevelLimits.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/TabItemList.h"
#include "game/ui/menu/btnOpenPopup.h"

REGISTER_COMPONENT(QX_AssetPanelRightTop);
REGISTER_COMPONENT(QX_AssetPanelRightBottom);
REGISTER_COMPONENT(QX_AssetPanelLeftBottom);

using Excel::SheetList;
using enum GameEventType;

namespace {

void ShowCount(Node& badge, Label& label, int count) {
  // The text is set even when the badge is hidden, so no old number shows when it comes back.
  badge.setActive(count > 0);
  label.setText(std::to_string(count));
}

bool IsCalendarLocked() {
  const Excel::Tutorial* step = nullptr;
  // The call wants a place for the step it finds, but just the answer Locked matters here.
  return btnOpenPopupTutorial::FindTutorialNotifi("QX_EventPanel", step, true) == btnOpenPopupTutorial::Locked;
}

/// The first waves each explain something, which a calendar in front of it would hide.
bool IsTutorialNear() {
  std::vector<const Excel::Tutorial*> steps, stepsAtEnd;
  // Looks two ahead: at CurrentStage 10 it asks for 12. The two lists are filled for the call and
  // then dropped.
  return btnOpenPopupTutorial::FindTutorialData(Account::Inst->loopStageNum->CurrentStage + 2, steps, stepsAtEnd);
}

/// A tab of a panel that may be open already.
void OpenAtTab(UI_PANEL panel, TabItemList tab) {
  UICtrl::Inst->ShowPanel(panel, {tab});
  // Sent after ShowPanel, so that a panel opened just now can hear it as well.
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(tab));
}

}  // namespace

// --- the right edge --------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_AssetPanelRightTop::ChildEventList(std::vector<GameEventType> list) {
  list.insert(list.end(), {ASSETPANEL_ACHIVE, ASSETPANEL_POSTOFFICE, ASSETPANEL_INVENTORY, ASSETPANEL_STAGE,
                           ASSETPANEL_UPDATE_EVENT_DATA, ASSETPANEL_DROPBOSSBOX});
  return list;
}

void QX_AssetPanelRightTop::ChildUpdateAllInfo() {
  // Comes before the account check, so boxes have a place to fly to even while there is no
  // account.
  RegisterGameEvent(GameObjectType::ARMSBOX_GET_FLY_POSITION, InventoryTF, 0);
  if (!Account::Inst) return;
  ShowPostOffice();
  ShowAchive();
  ShowInventory();
  ShowEventNotice();
  ShowCalendar();
  if (!IsCalendarLocked()) OpenCalendarSoon();
}

void QX_AssetPanelRightTop::ChildHandleGameEvent(GameEvent& ge) {
  if (!Account::Inst) return;
  switch (ge.Type()) {
    case ASSETPANEL_POSTOFFICE:
      return ShowPostOffice();
    case ASSETPANEL_ACHIVE:
      return ShowAchive();
    case ASSETPANEL_INVENTORY:
      return ShowInventory();
    case ASSETPANEL_DROPBOSSBOX:
      return AddNewInventory->play();
    case ASSETPANEL_STAGE:
      // A new stage can end the lock, so it is asked again here and not remembered from the
      // opening.
      if (IsCalendarLocked()) return;
      OpenCalendarSoon();
      return ShowCalendar();
    default:
      // Of the events in the list, ASSETPANEL_UPDATE_EVENT_DATA is the one that gets here.
      ShowEventNotice();
      ShowCalendar();
  }
}

void QX_AssetPanelRightTop::ShowPostOffice() {
  ShowCount(*PostOfficeNoti, *PostOfficeCount, Account::Inst->mailBox->NewCount);
}

void QX_AssetPanelRightTop::ShowAchive() {
  ShowCount(*AchiveNoti, *AchiveCount, Account::Inst->achievement->Achievements().GetReceiveItem());
}

/// Kinds of boxes, not boxes. Those that the sheets no longer know can't be opened.
void QX_AssetPanelRightTop::ShowInventory() {
  int kinds = 0;
  for (auto& [id, box] : *Account::Inst->boxInven) {
    // Five boxes of one id and two of another make 2. An id with none left is not even looked up,
    // and one whose content is null or empty adds nothing.
    auto* content = box.nowValue > 0 ? SheetList::Inst->dic_ArmsBox->GetBox(id) : nullptr;
    kinds += content && !content->empty();
  }
  ShowCount(*InventoryNoti, *InventoryCount, kinds);
}

void QX_AssetPanelRightTop::ShowEventNotice() { EventNoticeLabel->setActive(Account::Inst->advert->isNextRewardOn()); }

/// A door that is still locked promises nothing.
void QX_AssetPanelRightTop::ShowCalendar() {
  if (IsCalendarLocked()) return CalendarNoti->setActive(false);
  // One number for three sources: a gift in each of them shows as 3.
  ShowCount(*CalendarNoti, *CalendarCount,
            Account::Inst->advert->GetCountCanReceive() + Account::Inst->eventAttend_7D->GetCanReceiveCount() +
                Account::Inst->eventAttend->GetCountCanReceive());
}

void QX_AssetPanelRightTop::OpenCalendarSoon() {
  // Stages can follow each other faster than the routine ends. Without the stop, two routines
  // would wait side by side and each would open the panel.
  calendarOpens.stop();
  calendarOpens = start(OpenCalendar());
}

/// The wave that has just been loaded may still open something, such as what the heroes earned meanwhile. One comes
/// after the other.
Routine QX_AssetPanelRightTop::OpenCalendar() {
  // Waits before the first look as well, then looks again every 0.2 seconds.
  do co_await seconds(0.2);
  while (!UICtrl::Inst->IsMainScreenFree());
  // The account may have gone during the wait, and IsTutorialNear needs it, so the order of the
  // two tests matters. Near a tutorial the routine just ends; the next stage starts another.
  if (Account::isSetInst() && !IsTutorialNear()) UserEventUpdate();
}

/// The first thing of a new day that can be taken.
void QX_AssetPanelRightTop::UserEventUpdate() {
  Account& account = *Account::Inst;
  account.advert->isResetCheck();
  // With isReward true nothing opens, whatever the other calendars hold.
  if (account.eventAttend->isReward()) return;
  auto open = [](int tab) { UICtrl::Inst->ShowPanel(UI_PANEL::QX_EventPanel, {TabItemList(tab)}); };
  // A returning player comes first: his tab opens and the groups below are not looked at.
  if (account.eventAttend->isComeback()) {
    account.eventAttend->CheckComebackAttendent();
    return open(int(SheetList::Inst->dic_CONST->ReturnUserRewardGroupId));
  }
  account.eventAttend_7D->AttendanceCheckAll();  // midnight may have passed since the last save
  for (const std::string& group : account.eventAttend_7D->GetKeys()) {
    int tab = 0;
    // The key "12" becomes tab 12. If the key does not begin with a number, from_chars leaves tab
    // at 0.
    std::from_chars(group.data(), group.data() + group.size(), tab);
    // The first group with something to take wins, in the order of GetKeys.
    if (account.eventAttend_7D->GetCanReceiveCount(group) >= 1) return open(tab);
  }
  // No group had anything to take, so the plain attendance tab opens.
  open(int(TabItemList::EVENT_ATTEND));
}

void QX_AssetPanelRightTop::OnClick_PostOffice() { OpenAtTab(UI_PANEL::QX_AchiPanel, TabItemList::Reward_PostOffice); }
void QX_AssetPanelRightTop::OnClick_Achivement() {
  OpenAtTab(UI_PANEL::QX_AchiPanel, TabItemList::Reward_Achievements);
}
void QX_AssetPanelRightTop::OnClick_Inventory() {
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_RewardPanel, {TabItemList::Reward_Inventory});
}

// --- the menu --------------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_AssetPanelRightBottom::ChildEventList(std::vector<GameEventType> list) {
  list.insert(list.end(), {ASSETPANEL_STAGE, REFRESH_SHOP_ITEM, REFRESH_AUTO_LEVEL_UP, REFRESH_TABITEM_NOTI,
                           GAMEINFO_UPDATE_WEAPONUI_DETAIL, CHARACTER_REPOSITION_SET});
  return list;
}

void QX_AssetPanelRightBottom::ChildHandleGameEvent(GameEvent&) {
  // The event itself is not read: any of those listed brings all three badges up to date.
  if (!Account::Inst) return;
  heroesNoti->setActive(TheHeroesHaveNews());
  // The places are asked for only if nobody holds up the switches and the rules of this battle
  // lend a party.
  switchNoti->setActive(WhoHoldsUpTheSwitches() || (BattleRules::Now().partyLends && LentStats::IsAPlaceWaiting()));
  // The offers wait for the same lock as the calendar. Until it ends, notiObj is left as it
  // stands.
  if (IsCalendarLocked()) return;
  ShopBoxMap& purchases = *Account::Inst->shopBoxMap;
  ShowCount(*notiObj, *notiLb,
            purchases.GiftsToTake(TabItemList::Shop_Package) + purchases.GiftsToTake(TabItemList::Shop_Pvp));
}
