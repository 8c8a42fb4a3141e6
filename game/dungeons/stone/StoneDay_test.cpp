/*
 * Moves the game's clock by hand on a test account and checks what the dungeon's day makes of it:
 * draws, bans, prices, borrowed lands, the double and the closed hour. A test that needs heroes
 * gives them to the account first, as bans and places are made from them, then opens the day with
 * BeginDay() or asks for new places directly. The clock is shared by the whole program, so the
 * fixture sets it anew for each test.
 */
#include "game/dungeons/stone/StoneDay.h"

#include <gmock/gmock.h>

#include <set>

#include "game/characters/collections/TestBelongings.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/stone/StoneTables.h"

using testing::Each;
using testing::SizeIs;

namespace {

// Nine hours before 00:00 UTC of that date (1767571200), so the days here turn at midnight of
// UTC+9. The other moments below are counted from this one.
constexpr std::int64_t monday = 1767538800;  // 5 January 2026, 00:00 on the game's calendar
constexpr std::int64_t day = 86400;

struct StoneDayTest : testing::Test, TestBelongings {
  // Noon lies outside the closed first hour of a Monday and twelve hours from the next turn of the
  // day.
  StoneDayTest() { at(monday + 12 * 3600); }
  RouletteDungeon& stone() { return *live().rouletteDungeon; }
  void at(std::int64_t moment) { TimeControl::CurTime = double(moment); }
  void own(std::initializer_list<int> heroes) {
    for (int id : heroes) live().characters->AddPC(id, nullptr, false);
  }
  int diamonds() { return int(purse(REWARD_TYPE::DIAMOND).Value().ToFloat()); }
};

// 500000 and 500001 lie on either side of a border: the first sum, 500000, still meets the one,
// while the other needs the second sum, 800000.
TEST(StoneDungeonData, DrawsCountsByTheirWeights) {
  Excel::StoneDungeonData row;
  row.RewardRatio = {500000, 300000, 200000};
  struct {
    int drawn, count;
  } cases[] = {{0, 1}, {500000, 1}, {500001, 2}, {800000, 2}, {999999, 3}};
  for (auto& [drawn, count] : cases) {
    int found = 0;
    EXPECT_TRUE(row.CountOf(drawn, found)) << drawn;
    EXPECT_EQ(found, count) << drawn;
  }
  row.RewardRatio = {300000};
  int found = 0;
  EXPECT_FALSE(row.CountOf(300001, found));
}

/// Whoever has one hero only still has somebody to fight.
TEST_F(StoneDayTest, SomebodyAlwaysFights) {
  // The rows must ascend in heroes, because the loop only adds to the account and never takes one
  // away.
  struct {
    std::size_t heroes, atHome, fight;
  } cases[] = {{1, 0, 1}, {2, 1, 1}, {3, 2, 1}, {6, 2, 4}, {10, 2, 8}, {12, 4, 8}};
  const int all[] = {1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009, 1010, 1011, 1013};
  std::size_t owned = 0;
  for (auto& c : cases) {
    while (owned < c.heroes) own({all[owned++]});
    stone().ResetRouletteDungeonTeamData();
    EXPECT_THAT(stone().BanList, SizeIs(c.atHome)) << c.heroes;
    EXPECT_THAT(stone().spawnList, SizeIs(StoneDay::Places)) << c.heroes;
    // Fighters and those at home together must be exactly the owned heroes: with 12 of them 8
    // fight and 4 stay. The 0 of an empty place is no hero and is taken out before comparing.
    std::set<int> those(stone().spawnList.begin(), stone().spawnList.end());
    those.insert(stone().BanList.begin(), stone().BanList.end());
    those.erase(0);
    EXPECT_EQ(those, std::set<int>(all, all + owned)) << c.heroes;
    EXPECT_EQ(std::size_t(std::ranges::count_if(stone().spawnList, [](int id) { return id != 0; })), c.fight);
  }
}

TEST_F(StoneDayTest, WhatWasBoughtYesterdayCostsNothingToday) {
  own({1001, 1002, 1003});
  purse(REWARD_TYPE::DIAMOND).AddCost(1000, true);
  int before = diamonds();
  stone().BeginDay();
  EXPECT_TRUE(stone().BuyRoll());
  EXPECT_TRUE(stone().BuyRoll());
  EXPECT_EQ(before - diamonds(), 30 + 50);
  at(monday + day + 60);
  EXPECT_EQ(stone().PriceBuyCount(), 0);
  stone().ClearStoneDungeon();  // a battle over midnight stamps the new day before anybody looks
  EXPECT_EQ(stone().PriceBuyCount(), 0);
  EXPECT_TRUE(stone().BuyRoll());
  EXPECT_EQ(before - diamonds(), 30 + 50 + 30);
  // The count for the double runs on over midnight: two draws from Monday and one from Tuesday.
  // The battle in between has left it alone, since 2 is below DoubleFrom.
  EXPECT_EQ(stone().doubleCount, 3);
}

/// The button's look is no guard.
TEST_F(StoneDayTest, NoDrawIsSoldThatTheDayOrThePurseForbids) {
  own({1001, 1002, 1003});
  stone().BeginDay();
  purse(REWARD_TYPE::DIAMOND).Calculator(purse(REWARD_TYPE::DIAMOND).Value());
  EXPECT_FALSE(stone().BuyRoll());
  // A refused draw must not bring the double nearer.
  EXPECT_EQ(stone().doubleCount, 0);
  purse(REWARD_TYPE::DIAMOND).AddCost(100000, true);
  for (int i = 0; i < 5; i++) EXPECT_TRUE(stone().BuyRoll()) << i;
  // Five draws are sold on one day. The sixth is refused although the purse is still full, so here
  // it is the day that forbids it, and nothing may be taken.
  int left = diamonds();
  EXPECT_FALSE(stone().BuyRoll());
  EXPECT_EQ(diamonds(), left);
}

TEST_F(StoneDayTest, TheLandOfTheLobbyHoldsOverMidnight) {
  own({1001, 1002, 1003});
  at(monday + 5 * day - 30);  // Friday, 23:59:30
  stone().BeginDay();
  // Saturday, 00:00:40. BeginDay() is not called again, so Land() must still answer with the land
  // of Friday's call.
  at(monday + 5 * day + 40);
  ASSERT_TRUE(stone().Land());
  EXPECT_EQ(stone().Land()->Area, 5);
}

TEST_F(StoneDayTest, AWeekendBorrowsItsLandsAndHidesSunday) {
  own({1001, 1002, 1003});
  stone().BeginDay();
  EXPECT_EQ(stone().TodayKey(), 1);
  EXPECT_EQ(stone().TryGetWeekendArea(6), -1);
  at(monday + 5 * day);
  stone().BeginDay();
  int saturday = stone().TryGetWeekendArea(6);
  EXPECT_GE(saturday, 1);
  EXPECT_LE(saturday, 5);
  EXPECT_EQ(stone().TryGetWeekendArea(0), -1);
  EXPECT_EQ(stone().Today()->Day, saturday);
  // Sunday's land is drawn together with Saturday's, though TryGetWeekendArea(0) still answers -1.
  // The map is read directly to compare it a day later.
  int sunday = stone().WeekendRanomArea["Sunday"];
  at(monday + 6 * day);
  stone().BeginDay();
  EXPECT_EQ(stone().TodayKey(), sunday);
  at(monday + 12 * day);  // without a visit in between the next weekend is the same
  stone().BeginDay();
  EXPECT_EQ(stone().TodayKey(), saturday);
}

TEST_F(StoneDayTest, ABattleUsesUpTheRollAndAnArmedDouble) {
  own({1001, 1002, 1003});
  stone().BeginDay();
  // Nine stays nine, as the double isn't armed yet. From ten on the count goes back to 0, and the
  // two that 12 has over are not carried along.
  struct {
    int before, after;
  } cases[] = {{9, 9}, {10, 0}, {12, 0}};
  for (auto& [before, after] : cases) {
    stone().StoneRouletteResult = 152;
    EXPECT_EQ(stone().GetStoneRewardCount(0), 2);
    EXPECT_EQ(stone().GetStoneRewardCount(1), 5);
    EXPECT_EQ(stone().GetStoneRewardCount(2), 1);
    stone().doubleCount = before;
    stone().ClearStoneDungeon();
    EXPECT_EQ(stone().doubleCount, after);
    EXPECT_EQ(stone().StoneRouletteResult, 0);
  }
}

TEST_F(StoneDayTest, IsClosedWhileTheWeekIsSettled) {
  // The closed hour includes its first second and ends before second 3600. The last row shows that
  // midnight of a Tuesday closes nothing.
  struct {
    std::int64_t moment;
    bool isOpen;
  } cases[] = {
      {monday - 1, true}, {monday, false}, {monday + 3599, false}, {monday + 3600, true}, {monday + day, true}};
  for (auto& [moment, isOpen] : cases) {
    at(moment);
    EXPECT_EQ(StoneDay::isOpenSeason(), isOpen) << moment - monday;
  }
}

}  // namespace
