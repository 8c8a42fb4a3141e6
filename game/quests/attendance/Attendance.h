#pragma once
// What the player gets for coming back: every day, after a long absence, and on the days of an event.
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "game/core/OrderedMap.h"
#include "game/core/time/DateTime.h"
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// The days are counted by claims, from 1; after the last one they begin anew.
struct EventAttend {
  COLUMNS((int, Reward_Day), (int, EventType), (int, Class_Type), (int, RewardCount))
};
class EventAttendDic : public CustomDic<int, EventAttend> {};

struct CapsuleAttend {
  COLUMNS((int, Index), (int, Condition_UserType), (int, Reward_Group), (int, Reward_Day), (int, EventType),
          (int, Class_Type), (int, RewardCount))
  enum USER_TYPE : int { Comback = 3 };  ///< who was away for long
};
class CapsuleAttendDic : public CustomDic<int, CapsuleAttend> {
 public:
  /// The days of the present group for such players, in their order; the group stands in the constants.
  std::vector<const CapsuleAttend*> GetListsUserType(int userType) const;
  int GetListCountUserType(int userType) const { return int(GetListsUserType(userType).size()); }
};

/// A day of an event. The event is the group UI_Resource_id, which is its tab, too.
struct EventAttend_7D {
  COLUMNS((int, idx), (int, UI_Resource_id), (int, Reward_Day), (int, Attend_Type), (int, EventType), (int, Class_Type),
          (int, RewardCount), (std::string, Start_date), (std::string, End_date))
  enum AttendType : int {
    Consecutive = 1,  ///< the next day comes with the next visit
    Calendar = 2,     ///< a day that was missed is lost
  };
  /// None when it can't be read: only the first ten letters, "2026-01-31", count.
  static std::optional<DateTime> DateOf(const std::string& text);
};
class EventAttend_7DDic : public CustomDic<int, EventAttend_7D> {
 public:
  using Days = std::vector<const EventAttend_7D*>;
  const Days* GetEventListsByGroupId(int group) const { return groupKeyData.TryGetValue(group); }  ///< by Reward_Day
  const OrderedMap<int, Days>& Groups() const { return groupKeyData; }

 private:
  void GenerateTableParse() override;
  OrderedMap<int, Days> groupKeyData;
};

template <class Day>
RewardItem RewardOf(const Day& row) {
  return {row.EventType, row.Class_Type, row.RewardCount};
}

}  // namespace Excel

/// Days of the game's calendar, which turn at 15:00 UTC.
namespace CalendarDay {
std::int64_t Of(std::int64_t seconds);       ///< of a stored time
std::int64_t StartOf(std::int64_t seconds);  ///< when that day began, as a stored time
std::int64_t Today();
}  // namespace CalendarDay
