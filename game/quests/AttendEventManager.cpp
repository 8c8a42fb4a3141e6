/*
 * Keeps the player's running events and which days of each were offered, missed and claimed. The
 * manager opens and closes events by the table's dates, holds them by group and passes questions
 * on to the event concerned. An event moves forward only in AttendanceCheck, which acts once per
 * calendar day; lastReceiveTime marks that, and AttendDay sets it too, so the check has to run
 * before a claim is recorded. An AttendEvent does not call UpdateFlagSet; that is left to the
 * manager.
 */
#include "game/quests/AttendEventManager.h"

#include <algorithm>

#include "game/core/text/NJson.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/attendance/Attendance.h"
#include "game/tables/sheets/SheetList.h"

using Excel::EventAttend_7D;
using Excel::SheetList;

namespace {

bool Contains(const std::vector<int>& days, int day) { return std::ranges::find(days, day) != days.end(); }
const Excel::EventAttend_7DDic::Days* DaysOf(int group) {
  return SheetList::Inst->dic_EventAttend_7D->GetEventListsByGroupId(group);
}

}  // namespace

// --- one event -------------------------------------------------------------------------------------------------------

AttendEvent::AttendEvent(int group, std::int64_t start) : eventGroupIdx(group), startTime(start) { AttendanceCheck(); }

void AttendEvent::Fields(StoredFields& stored) {
  // Both StoredFields::Read and Write go through this list, so renaming a key loses what accounts
  // hold under the old one.
  stored.AsText("eventGroupIdx", eventGroupIdx);
  stored.AsText("attendanceCount", nextRewardDayIdx);
  stored.AsText("startTime", startTime);
  stored.AsText("lastReceiveTime", lastReceiveTime);
  stored("received", receivedDayIdx);
  stored("missed", missedDayIdx);
  stored("canReceiveDayIdx", canReceiveDayIdx);
}

bool AttendEvent::AttendanceCheck() {
  auto* rows = DaysOf(eventGroupIdx);
  if (!rows || CalendarDay::Of(lastReceiveTime) >= CalendarDay::Today()) return false;
  lastReceiveTime = PastMoment::Now();
  int last = int(rows->size());
  int kind = rows->front()->Attend_Type;
  // The index counts visits here, so days away skip nothing. With 3 rows the visits offer 1, 2 and
  // 3; a fourth makes it 4 and offers none.
  if (kind == EventAttend_7D::Consecutive) {
    if (++nextRewardDayIdx <= last) canReceiveDayIdx.push_back(nextRewardDayIdx);
  } else if (kind == EventAttend_7D::Calendar) {
    // With nextRewardDayIdx 2 and a visit on day 4 of 7, days 2 and 3 are missed, 4 is offered and
    // the index becomes 5. Days offered earlier but not claimed stay claimable.
    int today = RewardDayIdxThisTime();
    for (int day = nextRewardDayIdx; day < std::min(today, last); day++) missedDayIdx.push_back(day);
    if (today <= last) {
      canReceiveDayIdx.push_back(today);
      nextRewardDayIdx = today + 1;
    }
  }
  return true;
}

void AttendEvent::AttendDay(int day) {
  if (auto found = std::ranges::find(canReceiveDayIdx, day); found != canReceiveDayIdx.end())
    canReceiveDayIdx.erase(found);
  receivedDayIdx.push_back(day);
  lastReceiveTime = PastMoment::Now();
}

bool AttendEvent::CanReceive(int day) const { return Contains(canReceiveDayIdx, day); }
bool AttendEvent::AlreadyReceive(int day) const { return Contains(receivedDayIdx, day); }

// For Consecutive this is the day after the last one offered. Calendar counts from startTime: the
// start day is 1, two days later is 3. Without rows, or for another kind, it is -1.
int AttendEvent::RewardDayIdxThisTime() const {
  auto* rows = DaysOf(eventGroupIdx);
  int kind = rows ? rows->front()->Attend_Type : 0;
  if (kind == EventAttend_7D::Consecutive) return nextRewardDayIdx + 1;
  return kind == EventAttend_7D::Calendar ? int(CalendarDay::Today() - CalendarDay::Of(startTime)) + 1 : -1;
}

bool AttendEvent::IsShowTab() const {
  auto* rows = DaysOf(eventGroupIdx);
  return rows && receivedDayIdx.size() < rows->size();
}

// --- all of them -----------------------------------------------------------------------------------------------------

AttendEventManager::AttendEventManager(std::string key, const engine::Map& userData)
    : AttendEventManager(std::move(key)) {
  for (auto& [name, value] : userData) {
    int group = 0;
    if (!value.isMap() || !NJson::FromValue(engine::Value(name), group) || !DaysOf(group)) continue;  // it is over
    AttendEvent event;
    // AttendanceCheck needs the stored group, index and last visit, so it has to follow Read.
    StoredFields::Read(value.map(), event);
    event.AttendanceCheck();
    events[group] = std::move(event);
  }
}

engine::Map AttendEventManager::GetAllData() {
  engine::Map all;
  for (auto& [group, event] : events) all.set(std::to_string(group), StoredFields::Write(event));
  return all;
}

/// An event with a date that can't be read neither begins nor ends.
void AttendEventManager::InitializeAttendEvent() {
  DateTime now = TimeControl::UTCNOW();
  for (auto& [group, days] : SheetList::Inst->dic_EventAttend_7D->Groups()) {
    auto start = EventAttend_7D::DateOf(days.front()->Start_date), end = EventAttend_7D::DateOf(days.front()->End_date);
    if (!start || !end) continue;
    // Consecutive events start at the player's present moment, Calendar ones at the table's date,
    // so a late joiner finds days already gone.
    int kind = days.front()->Attend_Type;
    // The end date counts in full: an End_date of 2026-01-10 lasts until 2026-01-11 00:00.
    // Removing an event also drops its record of claims.
    if (!(*start < now && now < end->AddDays(1)))
      RemoveEvent(group);
    else if (kind == EventAttend_7D::Consecutive)
      AddEvent(group, TimeControl::Secs());
    else if (kind == EventAttend_7D::Calendar)
      AddEvent(group, *start - TimeControl::BaseTime);
  }
}

void AttendEventManager::AttendanceCheckAll() {
  // Events that are over go first, so they offer nothing more. Those added here had their check in
  // the constructor.
  InitializeAttendEvent();
  for (auto& [group, event] : events)
    if (event.AttendanceCheck()) UpdateFlagSet();
}

void AttendEventManager::AddEvent(int group, std::int64_t start) {
  if (!events.contains(group)) {
    events.try_emplace(group, group, start);
    UpdateFlagSet();
  }
}

void AttendEventManager::RemoveEvent(int group) {
  if (events.erase(group)) UpdateFlagSet();
}

bool AttendEventManager::CanReceive(int group, int day) const {
  auto* event = events.TryGetValue(group);
  return event && event->CanReceive(day);
}

bool AttendEventManager::AlreadyReceived(int group, int day) const {
  auto* event = events.TryGetValue(group);
  return event && event->AlreadyReceive(day);
}

/// A claim right after midnight must not pass for the visit of the new day.
void AttendEventManager::AttendThisDay(int group, int day) {
  AttendEvent* event = events.TryGetValue(group);
  if (!event) return;
  // AttendDay stamps lastReceiveTime. If it ran first, this check would take today as done and
  // offer nothing until tomorrow.
  event->AttendanceCheck();
  event->AttendDay(day);
  UpdateFlagSet();
}

int AttendEventManager::GetRewardDayIdxThisTime(int group) const {
  auto* event = events.TryGetValue(group);
  return event ? event->RewardDayIdxThisTime() : -1;
}

int AttendEventManager::GetCanReceiveCount() const {
  int count = 0;
  for (auto& [group, event] : events) count += event.CanReceiveCount();
  return count;
}

int AttendEventManager::GetCanReceiveCount(const std::string& group) const {
  for (auto& [id, event] : events)
    if (std::to_string(id) == group) return event.CanReceiveCount();
  return 0;
}

std::vector<std::string> AttendEventManager::GetKeys() const {
  std::vector<std::string> keys;
  for (auto& [group, event] : events) keys.push_back(std::to_string(group));
  return keys;
}
