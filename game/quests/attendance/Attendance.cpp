/*
 * Prepares the attendance tables for use and defines the game's calendar day. Event rows are
 * grouped and sorted once after parsing, while the returning player's days are filtered anew on
 * each call, so they follow the constants.
 */
#include "game/quests/attendance/Attendance.h"

#include <algorithm>
#include <charconv>

#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

TABLE(EventAttend)
TABLE(CapsuleAttend)
TABLE(EventAttend_7D)

std::vector<const Excel::CapsuleAttend*> Excel::CapsuleAttendDic::GetListsUserType(int userType) const {
  int group = int(SheetList::Inst->dic_CONST->ReturnUserRewardGroupId);
  std::vector<const CapsuleAttend*> days;
  for (auto& row : Values())
    if (row.Condition_UserType == userType && row.Reward_Group == group) days.push_back(&row);
  std::ranges::stable_sort(days, {}, &CapsuleAttend::Reward_Day);
  return days;
}

std::optional<DateTime> Excel::EventAttend_7D::DateOf(const std::string& text) {
  // The length is checked first, as the fixed positions below rely on it.
  if (text.size() < 10 || text[4] != '-' || text[7] != '-') return {};
  auto number = [&](std::size_t from, std::size_t length) {
    int value = 0;
    auto end = text.data() + from + length;
    // The whole field must be digits: "1x" stops early, gives -1 and is refused.
    return std::from_chars(text.data() + from, end, value).ptr == end ? value : -1;
  };
  int year = number(0, 4), month = number(5, 2), day = number(8, 2);
  if (year < 1 || month < 1 || month > 12 || day < 1) return {};
  DateTime date = DateTime::Of(year, month, day);
  if (date.Month() != month || date.Day() != day) return {};  // the 30th of February
  return date;
}

void Excel::EventAttend_7DDic::GenerateTableParse() {
  for (auto& row : Values()) groupKeyData[row.UI_Resource_id].push_back(&row);
  for (auto& [group, days] : groupKeyData) std::ranges::stable_sort(days, {}, &EventAttend_7D::Reward_Day);
}

static constexpr std::int64_t day = 86400, gap = std::int64_t(TimeControl::GapTime);

// Adding gap moves the turn of the day. With gap 32400, second 54000 gives (54000 + 32400) / 86400
// = day 1, and StartOf leads back to 86400 - 32400 = 54000.
std::int64_t CalendarDay::Of(std::int64_t seconds) { return (seconds + gap) / day; }
std::int64_t CalendarDay::StartOf(std::int64_t seconds) { return Of(seconds) * day - gap; }
std::int64_t CalendarDay::Today() { return Of(TimeControl::Secs()); }
