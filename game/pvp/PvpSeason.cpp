/*
 * Works out from a moment and the constants when the running week ends, then steps back to its
 * closing second, which is the key.
 */
#include "game/pvp/PvpSeason.h"

#include <cmath>
#include <cstdlib>

#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"

PvpSeason::PvpSeason(const Excel::CONSTDic& constants, std::int64_t moment) {
  constexpr std::int64_t minute = 60, hour = 3600;
  auto whole = [](float value) { return std::int64_t(std::nearbyint(value)); };
  std::int64_t startHour = whole(constants.PvP_StartTime);
  if (startHour == 0) startHour = 24;                                         // the midnight behind the day
  // Cut to full minutes: a delay of 300 gives 600 seconds, one of 100 gives 180 out of 200.
  std::int64_t open = 2 * whole(constants.PvP_Time_Delay) / minute * minute;  // from the close to the next season

  DateTime now = TimeControl::BaseTime.AddSeconds(moment);
  DateTime closingDay = now.Date().AddDays((whole(constants.PvP_Day_Of_Week) - now.DayOfWeek() + 7) % 7);
  DateTime next = closingDay.AddSeconds(startHour * hour);
  // Only on the closing day can the hour be past. Equality counts as past, so the new season owns
  // its first second.
  if (next <= now) next = next.AddSeconds(Length);
  end = next - TimeControl::BaseTime;
  key = end - open;
}

PvpSeason PvpSeason::At(std::int64_t moment) { return {*Excel::SheetList::Inst->dic_CONST, moment}; }
PvpSeason PvpSeason::Now() { return At(TimeControl::Secs()); }

int PvpSeason::Week() const {
  std::int64_t first = std::atoll(Excel::SheetList::Inst->dic_CONST_STRING->PvPWeekCountValue.c_str());
  return first < key ? int((key - first) / Length + 1) : 1;
}
