#pragma once
// The weeks of the infinity dungeon and the stone dungeon. They turn on Monday at 00:00 of the game's calendar, for the
// game and its ranking server alike.
#include <algorithm>
#include <cstdint>

namespace GameWeek {

constexpr std::int64_t Length = 604800;
constexpr std::int64_t FirstMonday = 313200;  // Monday, 5 January 1970
constexpr std::int64_t Settlement = 3600;     // from its start on; nobody may enter

/// When the week of a moment began. Moments are seconds since 1970.
constexpr std::int64_t StartOf(std::int64_t moment) {
  return moment - ((moment - FirstMonday) % Length + Length) % Length;
}
constexpr std::int64_t NextAfter(std::int64_t moment) { return StartOf(moment) + Length; }
/// Seconds until one may enter again; 0 outside of the settlement.
constexpr std::int64_t OpensIn(std::int64_t moment) {
  return std::max<std::int64_t>(StartOf(moment) + Settlement - moment, 0);
}

}  // namespace GameWeek
