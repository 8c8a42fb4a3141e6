/*
 * Tracks two gift series: a daily one that advances by claims, and one for returning players that
 * advances by days with a visit. They meet in isComeback, which measures the absence from the last
 * daily claim and, despite reading like a plain question, can reset the second series and grant
 * its first day.
 */
#include "game/quests/EventAttendData.h"

#include <algorithm>

#include "game/core/time/TimeControl.h"
#include "game/quests/attendance/Attendance.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

void EventAttendData::Fields(StoredFields& stored) {
  stored("_T", lastUpdateTime);
  stored("_N", lastDayNum);
  stored("_CT", lastComebackUpdateTime);
  stored("_CN", lastComebackDay);
  stored.IfAny("_R", received);
}

// --- every day -------------------------------------------------------------------------------------------------------

bool EventAttendData::isReward() const { return lastUpdateTime.IsToday(); }

int EventAttendData::CurrentDayNum() {
  // After the last of 3 days lastDayNum stays 4 until the calendar day turns, so the whole round
  // still shows as taken; only then does it return to 1.
  if (!isReward() && lastDayNum > int(SheetList::Inst->dic_EventAttend->Count())) {
    lastDayNum = 1;
    UpdateFlagSet();
  }
  return lastDayNum;
}

void EventAttendData::ReceiveUpdate() {
  lastUpdateTime = PastMoment::Now();
  lastDayNum++;
  UpdateFlagSet();
}

// --- after an absence ------------------------------------------------------------------------------------------------

/// Each absence starts the days once, however long today's gift is left.
bool EventAttendData::isComeback() {
  if (lastUpdateTime == 0) return false;
  std::int64_t longEnough =
      CalendarDay::StartOf(lastUpdateTime) + std::int64_t(SheetList::Inst->dic_CONST->ReturnUserConditionDate) * 86400;
  // With 7 days, a claim on day D sets the limit at the start of D+7. A grant on D+9 stamps a time
  // past it, so the series can't restart until another daily claim moves the limit.
  if (TimeControl::Secs() > longEnough && lastComebackUpdateTime <= longEnough) {
    lastComebackDay = 0;
    received.clear();
    AttentendComebackReward();
  }
  return lastComebackDay < SheetList::Inst->dic_CapsuleAttend->GetListCountUserType(Excel::CapsuleAttend::Comback);
}

void EventAttendData::AttentendComebackReward() {
  lastComebackDay++;
  lastComebackUpdateTime = PastMoment::Now();
  UpdateFlagSet();
}

void EventAttendData::CheckComebackAttendent() {
  // When isComeback has just granted the first day, today's stamp keeps this from granting a
  // second.
  if (CanAttendentComeback()) AttentendComebackReward();
}

bool EventAttendData::IsReceiveComebackReward(int position) const {
  return std::ranges::find(received, position) != received.end();
}

void EventAttendData::ReceiveComebackReward(int position) {
  received.push_back(position);
  UpdateFlagSet();
}

bool EventAttendData::IsLastReceiveCombackRewardDay() const { return lastComebackUpdateTime.IsToday(); }

int EventAttendData::GetCountCanReceive() const {
  return lastComebackDay == NoTrack ? 0 : lastComebackDay - GetReceivedComebackItemCount();
}
