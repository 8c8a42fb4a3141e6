/*
 * Shows the daily gifts as a calendar and hands out today's. All days but the last are rows of the
 * scroll list; the last has a larger item of its own, loaded on demand. AttendentDay is the view's
 * copy of the day to claim: days below it are drawn as taken, so it has to be set before drawing
 * and raised after a claim. The lasting state is in EventAttendData, which TakeToday changes.
 */
#include "game/quests/attendance/QX_EventAttend.h"

#include "game/account/Account.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/quests/EventAttendData.h"
#include "game/quests/attendance/Attendance.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/lists/QX_Game_TabList.h"

REGISTER_COMPONENT(QX_EventReward);
REGISTER_COMPONENT(QX_EventRewardBig);
REGISTER_COMPONENT(QX_EventAttend);

namespace {

const Excel::EventAttendDic& Days() { return *Excel::SheetList::Inst->dic_EventAttend; }
EventAttendData& Gifts() { return *Account::Inst->eventAttend; }

const QX_Game_TabItem::Badge today(TabItemList::EVENT_ATTEND, QX_EventAttend::HasGift);

}  // namespace

// --- a day -----------------------------------------------------------------------------------------------------------

void QX_EventReward::SetItem(const Excel::EventAttend& row, bool isTaken, bool isToday) {
  rewardView->SetReward(Excel::RewardOf(row), false, false, false);
  rewardView->SetNameFontColor(isToday ? TodayFontColor : DefaultFontColor);
  LB_Day->setText(std::to_string(row.Reward_Day));
  LB_Day->setColor(isToday ? TodayFontColor : DefaultFontColor);
  Item_Daily->setColor(isToday ? TodayColor : DefaultColor);
  Icon_Complete->setActive(isTaken);
  SelectedLineObj->setActive(isToday);
  ani->play(isTaken ? "daily_stamp_idle" : "daily_no_stamp_idle", true);
}

void QX_EventReward::SetGetRewardAni() {
  Icon_Complete->setActive(true);
  ani->play("daily_stamp", true);
}

void QX_EventReward::PlaySound() { Resource::LoadAudioClip(SoundEnum::REWARD_DAILY_GET, false); }

void QX_EventRewardBig::SetItem(const Excel::EventAttend& row, bool isTaken) {
  rewardView->SetReward(Excel::RewardOf(row), false, false, false);
  TopLabel->setText(FormatText(LocalizationUI::GetUiText("UI_ETC_203"), row.Reward_Day));
  BottomLabel->setText(LocalizationUI::GetUiText("UI_ETC_370"));
  Icon_Complete->setActive(isTaken);
}

void QX_EventRewardBig::OnReceiveLastReward() {
  Icon_Complete->setActive(true);
  Resource::LoadAudioClip(SoundEnum::REWARD_DAILY_GET, false);
}

// --- the calendar ----------------------------------------------------------------------------------------------------

bool QX_EventAttend::HasGift() {
  // The account is tested first, as Gifts() dereferences it. With an empty table the day has no
  // row, so there is no gift either.
  return Account::isSetInst() && !Gifts().isReward() && Days().ContainsKey(Gifts().CurrentDayNum());
}

// The last day is left to the larger item: 7 rows give 6 in the list. An empty table gives 0, not
// -1.
int QX_EventAttend::MaxItemCount() { return std::max(int(Days().Count()) - 1, 0); }

void QX_EventAttend::SetScrollSetting(bool) {
  // Forgets the row of the previous fill; SetItem sets it again when today's row is drawn.
  TodayReward = nullptr;
  AttendentDay = Gifts().CurrentDayNum();
  ReceiveBtn->node().setActive(HasGift());
  UpdateLastEvent();
  SetScrollView();
}

void QX_EventAttend::SetItem(QX_EventReward& row, int realIndex) {
  auto* day = Days().TryGetValue(realIndex + 1);
  row.SetActive(day);
  if (!day) return;
  // After day 3 is claimed the next day is already 4. Without the isReward test, row 4 would be
  // marked as today's at once.
  bool isToday = day->Reward_Day == AttendentDay && !Gifts().isReward();
  row.SetItem(*day, day->Reward_Day < AttendentDay, isToday);
  if (isToday) TodayReward = &row;
}

void QX_EventAttend::UpdateLastEvent() {
  // Finding the last day by the row count relies on days numbered from 1 without gaps.
  auto* last = Days().TryGetValue(int(Days().Count()));
  if (!last) return;
  if (!createObj) {
    Node* made = Resource::LoadResource("UI/UIContent/Item_7Day", ResourceState::PoolObject, lastEvent.get());
    createObj = made ? made->get<QX_EventRewardBig>() : nullptr;
  }
  if (createObj) createObj->SetItem(*last, last->Reward_Day < AttendentDay);
}

void QX_EventAttend::ClearChild() {
  QX_TapItemScroll::ClearChild();
  ReceiveBtn->node().setActive(false);
  // The item goes back through Release, and clearing the pointer makes UpdateLastEvent load a new
  // one next time.
  if (createObj) Resource::Release(&createObj->node());
  createObj = nullptr;
}

const Excel::EventAttend* QX_EventAttend::TakeToday() {
  // The row must be fetched before ReceiveUpdate, which raises the day number; afterwards this
  // would find the next day's gift.
  auto* row = Days().TryGetValue(Gifts().CurrentDayNum());
  Gifts().ReceiveUpdate();
  return row;
}

void QX_EventAttend::OnClickBtn() {
  // A second tap on the same day ends here, before anything is paid.
  if (Gifts().isReward()) return;
  ReceiveBtn->node().setActive(false);
  AttendentDay = Gifts().CurrentDayNum();
  auto* row = TakeToday();
  if (row && AttendentDay == int(Days().Count())) {
    if (createObj) createObj->OnReceiveLastReward();
    QX_RewardGetPanel::ViewRewardPopup({Excel::RewardOf(*row)}, "", "");
  } else if (row) {
    // Today's row may not have been drawn; then only the stamp is left out, and the reward is
    // still given.
    if (TodayReward) TodayReward->SetGetRewardAni();
    RewardAddControl::ApplyRewardItem(Excel::RewardOf(*row));
  }
  // Keeps step with the number ReceiveUpdate has raised, so rows drawn from now on show the
  // claimed day as taken.
  AttendentDay++;
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UPDATE_EVENT_DATA);
}
