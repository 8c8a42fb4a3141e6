/*
 * Plays visits over several days against small tables and a clock the tests move by hand. The
 * fixture fills the tables before it creates the account; the tests then call the same methods as
 * the game and check which days are offered, claimed or lost.
 */
#include "game/quests/attendance/Attendance.h"

#include <gtest/gtest.h>

#include "game/quests/AttendEventManager.h"
#include "game/quests/EventAttendData.h"
#include "game/shop/TestPurse.h"

namespace {

struct Visits : testing::Test, TestPurse {
  Visits() {
    tables->dic_EventAttend = TestTable<Excel::EventAttendDic>({"Reward_Day=1", "Reward_Day=2", "Reward_Day=3"});
    // Only the rows of group 20 count, as the constant below names it, so a returning player has
    // two days here.
    tables->dic_CapsuleAttend =
        TestTable<Excel::CapsuleAttendDic>({"Index=1 Condition_UserType=3 Reward_Group=20 Reward_Day=1",
                                            "Index=2 Condition_UserType=3 Reward_Group=20 Reward_Day=2",
                                            "Index=3 Condition_UserType=3 Reward_Group=21 Reward_Day=1"});
    tables->dic_CONST->ReturnUserConditionDate = 7;
    tables->dic_CONST->ReturnUserRewardGroupId = 20;
    auto row = [](int group, int number, int kind, const char* start, const char* end) {
      return fmt::format("idx={} UI_Resource_id={} Reward_Day={} Attend_Type={} Start_date={} End_date={}",
                         group * 10 + number, group, number, kind, start, end);
    };
    // Gives one day's row for three events: 1001 goes by visits, 1002 by the calendar, and 1003
    // has a start date that can't be parsed.
    auto days = [&](int number) {
      return std::array{row(1001, number, 1, "2025-12-30", "2026-01-10"),
                        row(1002, number, 2, "2026-01-01", "2026-01-05"), row(1003, number, 1, "soon", "2026-01-05")};
    };
    auto one = days(1), two = days(2), three = days(3);
    tables->dic_EventAttend_7D = TestTable<Excel::EventAttend_7DDic>(
        {one[0], two[0], three[0], one[1], two[1], three[1], one[2], two[2], three[2]});
    account.emplace();
  }
  EventAttendData& gifts() { return *live().eventAttend; }
  AttendEventManager& events() { return *live().eventAttend_7D; }
  // Imitates a restart: the old manager's data is written out before the new one, built from it,
  // takes its place.
  void nextStart() {
    live().eventAttend_7D = std::make_unique<AttendEventManager>("eventAttend_7D", events().GetAllData());
    events().InitializeAttendEvent();
  }
};

TEST_F(Visits, DaysAreCountedByClaims) {
  // Three days pass between claims without a reset; the fourth claim wraps to 1 because the table
  // has three rows.
  for (int expected : {1, 2, 3, 1}) {
    EXPECT_FALSE(gifts().isReward());
    EXPECT_EQ(gifts().CurrentDayNum(), expected);
    gifts().ReceiveUpdate();
    EXPECT_TRUE(gifts().isReward());
    pass(3 * day);
  }
}

TEST_F(Visits, AnAbsenceIsWelcomedOnce) {
  EXPECT_FALSE(gifts().isComeback()) << "nobody comes back who never was there";
  gifts().ReceiveUpdate();
  pass(9 * day);
  // Three visits within minutes must grant a single day, although the daily gift stays unclaimed
  // and the absence still looks long.
  for (int minutes = 0; minutes < 3; minutes++, pass(minute)) {
    gifts().CheckComebackAttendent();
    if (!minutes) {
      EXPECT_EQ(gifts().GetCountCanReceive(), 1);
      gifts().ReceiveComebackReward(0);
    }
    EXPECT_EQ(gifts().GetCountCanReceive(), 0) << "today's gift still waits, and the first day is taken";
  }
  pass(day);
  gifts().CheckComebackAttendent();
  // Two days are granted by now and one is taken, which leaves 1.
  EXPECT_EQ(gifts().GetCountCanReceive(), 1);
  EXPECT_TRUE(gifts().IsReceiveComebackReward(0));
  // This claim moves the limit to seven days from now. Eight days later the last grant lies before
  // it, so the series restarts and its claims are cleared.
  gifts().ReceiveUpdate();
  pass(8 * day);
  gifts().CheckComebackAttendent();
  EXPECT_FALSE(gifts().IsReceiveComebackReward(0)) << "the next absence begins anew";
}

TEST_F(Visits, AnEventGoesOnAfterEachStart) {
  events().InitializeAttendEvent();
  EXPECT_EQ(events().GetKeys(), (std::vector<std::string>{"1001", "1002"}))
      << "one with an unreadable date does not begin";
  for (int visit = 1; visit <= 3; visit++, pass(day)) {
    events().AttendanceCheckAll();
    EXPECT_TRUE(events().CanReceive(1001, visit));
    events().AttendThisDay(1001, visit);
    // Loading runs AttendanceCheck as well; on the same day it must not offer another one, however
    // often the game starts.
    for (int starts = 0; starts < 2; starts++) nextStart();
    EXPECT_EQ(events().GetCanReceiveCount("1001"), 0);
    EXPECT_TRUE(events().AlreadyReceived(1001, visit));
  }
  clock(noon + 10 * day);
  events().AttendanceCheckAll();
  EXPECT_EQ(events().GetCount(), 0);
}

TEST_F(Visits, ACalendarDayThatWasMissedIsLost) {
  events().InitializeAttendEvent();
  // Day 1 was offered at the start and stays claimable. The next visit falls on day 3, so day 2
  // had none and is lost.
  pass(2 * day);
  events().AttendanceCheckAll();
  EXPECT_TRUE(events().CanReceive(1002, 1));
  EXPECT_FALSE(events().CanReceive(1002, 2));
  EXPECT_TRUE(events().CanReceive(1002, 3));
}

TEST_F(Visits, AClaimAfterMidnightKeepsTheNewDay) {
  events().InitializeAttendEvent();
  // The day turns before any check has seen it. Claiming day 1 must first offer day 2, or the
  // stamp of the claim would hide the new day.
  pass(12 * hour + 5);
  events().AttendThisDay(1001, 1);
  events().AttendanceCheckAll();
  EXPECT_TRUE(events().CanReceive(1001, 2));
}

}  // namespace
