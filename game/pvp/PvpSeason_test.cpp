/*
 * Checks the boundaries of the week against fixed moments of January 2026, first through At with
 * the shipped constants, then with constants of its own.
 */
#include "game/pvp/PvpSeason.h"

#include <gtest/gtest.h>

#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ShippedSheets.h"

namespace {

std::int64_t Moment(int month, int day, int hour, int minute) {
  return DateTime::Of(2026, month, day, hour, minute) - TimeControl::BaseTime;
}

TEST(PvpSeason, ClosesTenMinutesBeforeTheNextBegins) {
  ShippedSheets sheets;
  constexpr std::int64_t first = 1767538200;
  struct {
    const char* when;
    std::int64_t moment, key;
    int week;
  } cases[] = {
      {"Sunday evening", Moment(1, 4, 22, 0), first, 1},
      {"the last open minute", Moment(1, 4, 23, 49), first, 1},
      {"who still fights may end his fight", Moment(1, 4, 23, 55), first, 1},
      {"midnight", Moment(1, 5, 0, 0), first + 604800, 2},
      {"Saturday, the closing day is the next one", Moment(1, 10, 12, 0), first + 604800, 2},
      {"the same hour of another day", Moment(1, 18, 22, 0), first + 2 * 604800, 3},
      {"across a month", Moment(1, 31, 12, 0), first + 4 * 604800, 5},
      {"before the first", Moment(1, 1, 0, 0), first, 1},
  };
  // End lies 600 seconds behind Key in each case, so 23:55 still belongs to the week that closed
  // at 23:50, and midnight to the next.
  for (auto& [when, moment, key, week] : cases) {
    PvpSeason season = PvpSeason::At(moment);
    EXPECT_EQ(season.Key(), key) << when;
    EXPECT_EQ(season.Week(), week) << when;
    EXPECT_EQ(season.End(), key + 600) << when;
  }
}

/// Wednesday at five: on the day itself the hour decides.
TEST(PvpSeason, MayTurnAtAnyHourOfAnyDay) {
  // Twice the delay of 300 lies between the close and the turn, so a start at 5 closes at 4:50.
  Excel::CONSTDic constants;
  constants.PvP_Day_Of_Week = 3, constants.PvP_StartTime = 5, constants.PvP_Time_Delay = 300;
  std::int64_t closing = Moment(1, 7, 4, 50);
  EXPECT_EQ(PvpSeason(constants, Moment(1, 5, 0, 0)).Key(), closing) << "Monday";
  EXPECT_EQ(PvpSeason(constants, Moment(1, 7, 4, 59)).Key(), closing);
  // The hour itself already belongs to the next week; at 4:59 the old one was still ending.
  EXPECT_EQ(PvpSeason(constants, Moment(1, 7, 5, 0)).Key(), closing + 604800);
  // From Thursday, (3 - 4 + 7) % 7 leads six days on, to Wednesday the 14th.
  EXPECT_EQ(PvpSeason(constants, Moment(1, 8, 0, 0)).Key(), closing + 604800) << "Thursday";
}

}  // namespace
