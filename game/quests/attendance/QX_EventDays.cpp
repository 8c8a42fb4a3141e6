/*
 * Shows gifts laid out by day for two tracks, an event and the return after an absence, through
 * one shared list. The base class fills the rows and handles a claim, while each track supplies
 * its rewards, says which days are taken or open, and records a claim. A claim arrives as a game
 * event, is checked, recorded, shown in a popup and then announced to other views. Positions count
 * from 0.
 */
#include "game/quests/attendance/QX_EventDays.h"

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/quests/AttendEventManager.h"
#include "game/quests/EventAttendData.h"
#include "game/quests/attendance/Attendance.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/lists/QX_Game_TabList.h"

REGISTER_COMPONENT(QX_EventDay);
REGISTER_COMPONENT(QX_EventAttendentCombo);
REGISTER_COMPONENT(QX_EventComeback);

using Excel::SheetList;
using enum GameEventType;

namespace {

// The account is looked for first, because this object exists from the start of the program and
// can be asked without one.
const QX_Game_TabItem::Badge comeback(TabItemList::EVENT_ATTEND_COMBO, [] {
  return Account::isSetInst() && Account::Inst->eventAttend->GetCountCanReceive() > 0;
});

}  // namespace

// --- a day -----------------------------------------------------------------------------------------------------------

void QX_EventDay::SetDay(Status list, int position, const RewardItem& item, State state) {
  SetRewardItem(list, position, item, state);
  SetButtonText("UI_ETC_348");
  DayLabel->setText(FormatText(LocalizationUI::GetUiText("UI_ETC_203"), position + 1));
}

// --- the days --------------------------------------------------------------------------------------------------------

void QX_EventDays::SetItem(QX_EventDay& row, int position) {
  using enum QX_RewardItem::State;
  // Taken is asked before CanTake, since a day can be both: with three days granted after an
  // absence, position 0 stays within reach even when it has been claimed.
  row.SetDay(kind, position, Rewards()[std::size_t(position)],
             IsTaken(position)   ? Taken
             : CanTake(position) ? Takeable
                                 : Locked);
}

std::vector<GameEventType> QX_EventDays::ChildEventList(std::vector<GameEventType> list) {
  list.push_back(ACHIVEMENT_GET_ITEM);
  return list;
}

void QX_EventDays::ChildHandleGameEvent(GameEvent& ge) {
  // The order of reading matters: the kind comes first, then the position, which is read only if
  // the kind is this tab's own.
  if (ge == ACHIVEMENT_GET_ITEM && ge.ReadInt() == int(kind)) OnClickBtn(ge.ReadInt());
}

void QX_EventDays::OnClickBtn(int position) {
  auto rewards = Rewards();
  // The range is checked before the position is used as an index. A repeated event for the same
  // day stops at IsTaken, so nothing is given twice.
  if (position < 0 || position >= int(rewards.size()) || IsTaken(position) || !CanTake(position)) return;
  Take(position);
  QX_RewardGetPanel::ViewRewardPopup({rewards[std::size_t(position)]}, "", "");
  List().WrapContent();
  // Recording came first, so filling the rows again now shows the day as taken. Entries without a
  // row are skipped.
  for (auto& row : List().Rows())
    if (row) OnInitializeItem(*row, List().GetRealindex(*row));
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);
  GameEventSubject::SendGameEvent(ASSETPANEL_UPDATE_EVENT_DATA);
}

template <class Rows>
static std::vector<RewardItem> RewardsOf(const Rows& rows) {
  std::vector<RewardItem> rewards;
  for (auto* row : rows) rewards.push_back(Excel::RewardOf(*row));
  return rewards;
}

// --- of an event -----------------------------------------------------------------------------------------------------

bool QX_EventAttendentCombo::IsCurrentTap(TabItemList tab) {
  // Besides answering, this remembers the group that the calls below use as their key; a foreign
  // tab leaves it unchanged.
  bool isMine = Account::Inst->eventAttend_7D->ContainKey(int(tab));
  if (isMine) currentSelectedGroup = tab;
  return isMine;
}

std::vector<RewardItem> QX_EventAttendentCombo::Rewards() {
  // A group without rows gives null, and so a list of no days.
  auto* days = SheetList::Inst->dic_EventAttend_7D->GetEventListsByGroupId(int(currentSelectedGroup));
  return days ? RewardsOf(*days) : std::vector<RewardItem>();
}

// This track counts its days from 1, so position 0 asks for day 1.
bool QX_EventAttendentCombo::IsTaken(int position) {
  return Account::Inst->eventAttend_7D->AlreadyReceived(int(currentSelectedGroup), position + 1);
}
bool QX_EventAttendentCombo::CanTake(int position) {
  return Account::Inst->eventAttend_7D->CanReceive(int(currentSelectedGroup), position + 1);
}
void QX_EventAttendentCombo::Take(int position) {
  Account::Inst->eventAttend_7D->AttendThisDay(int(currentSelectedGroup), position + 1);
}

// --- after an absence ------------------------------------------------------------------------------------------------

bool QX_EventComeback::IsCurrentTap(TabItemList tab) {
  bool isMine = int(tab) == int(SheetList::Inst->dic_CONST->ReturnUserRewardGroupId);
  if (isMine) currentSelectedGroup = tab;
  return isMine;
}

std::vector<RewardItem> QX_EventComeback::Rewards() {
  return RewardsOf(SheetList::Inst->dic_CapsuleAttend->GetListsUserType(Excel::CapsuleAttend::Comback));
}

bool QX_EventComeback::IsTaken(int position) { return Account::Inst->eventAttend->IsReceiveComebackReward(position); }
bool QX_EventComeback::CanTake(int position) {
  // The number granted is an exclusive bound: 3 opens positions 0, 1 and 2.
  int granted = Account::Inst->eventAttend->LastComebackDay();
  return granted != EventAttendData::NoTrack && position < granted;
}
void QX_EventComeback::Take(int position) { Account::Inst->eventAttend->ReceiveComebackReward(position); }
