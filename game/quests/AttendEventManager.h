#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"
#include "game/core/time/StoredMoments.h"

namespace Excel {
class EventAttend_7DDic;
}

/// An event with a gift for each of several days. Days count from 1.
class AttendEvent {
 public:
  AttendEvent() = default;
  AttendEvent(int group, std::int64_t start);  ///< begins now, with its first day

  bool AttendanceCheck();   ///< once a day: offers the next one. Answers whether something has changed
  void AttendDay(int day);  ///< it is taken
  bool CanReceive(int day) const;
  bool AlreadyReceive(int day) const;
  int RewardDayIdxThisTime() const;
  bool IsShowTab() const;  ///< there is something left to take
  int CanReceiveCount() const { return int(canReceiveDayIdx.size()); }

  void Fields(StoredFields& stored);

 private:
  int eventGroupIdx = 0, nextRewardDayIdx = 0;
  std::vector<int> receivedDayIdx, missedDayIdx, canReceiveDayIdx;
  std::int64_t startTime = 0;
  PastMoment lastReceiveTime;
};

/// The events that run for the player, by their groups. They begin and end by themselves.
class AttendEventManager : public FireBaseStorageControl {
 public:
  explicit AttendEventManager(std::string key) : FireBaseStorageControl(std::move(key)) {}
  AttendEventManager(std::string key, const engine::Map& userData);
  engine::Map GetAllData() override;

  void InitializeAttendEvent();  ///< begins those whose time has come, and ends the others
  void AttendanceCheckAll();     ///< and offers the new day of each

  bool CanReceive(int group, int day) const;
  bool AlreadyReceived(int group, int day) const;
  void AttendThisDay(int group, int day);  ///< takes it
  int GetRewardDayIdxThisTime(int group) const;
  bool ContainKey(int group) const { return events.contains(group); }
  int GetCanReceiveCount() const;  ///< in all events
  int GetCanReceiveCount(const std::string& group) const;
  std::vector<std::string> GetKeys() const;  ///< the groups
  int GetCount() const { return int(events.size()); }
  // for (auto& [group, event] : *account->eventAttend_7D)
  auto begin() const { return events.begin(); }
  auto end() const { return events.end(); }

 private:
  void AddEvent(int group, std::int64_t start);
  void RemoveEvent(int group);
  OrderedMap<int, AttendEvent> events;
};
REGISTER_PART(AttendEventManager);
