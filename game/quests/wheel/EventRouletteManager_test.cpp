/*
 * Checks the wheel by moving the server's clock and loading the account again. The Wheel tests
 * play with a live account: they follow a run through its days, look at the letters it sends, and
 * compare what is left after a reload with what was saved. They cover the payment of days nobody
 * took, a spin together with its price, and records that no longer fit the sheets. The last two
 * test the draw alone, without and with weights.
 */
#include "game/quests/wheel/EventRouletteManager.h"

#include <gtest/gtest.h>

#include <set>

#include "game/characters/collections/TestBelongings.h"
#include "game/services/mail/MailBoxManager.h"

namespace {

using enum REWARD_TYPE;

struct Wheel : testing::Test, TestBelongings {
  static constexpr std::int64_t day = 86400;
  EventRouletteManager& wheel() { return *live().EventRoulette; }
  // Steps add up, as each starts from the present time. The frame lets the game run once at the
  // new time.
  void pass(std::int64_t seconds) {
    TimeControl::SetServerTime(TimeControl::toSecs() + double(seconds) - TimeControl::GapTime);
    frames(1);
  }
};

TEST_F(Wheel, HoldsOneDayAfterTheOther) {
  RouletteStatus* first = wheel().TryGetValue();
  ASSERT_TRUE(first);
  EXPECT_EQ(first->TotalEventCount, 7);
  pass(first->EndDate - TimeControl::Secs());
  EXPECT_EQ(wheel().TryGetValue(), first) << "the second at which it ends belongs to it";
  pass(1);
  EXPECT_EQ(wheel().TryGetValue()->Day, 1);
  // One second into day 1, five days more lead to day 6, the last of the seven.
  pass(5 * day);
  EXPECT_TRUE(wheel().TryGetValue()->isLastData);
  pass(day);
  EXPECT_FALSE(wheel().TryGetValue());
  EXPECT_EQ(letters().size(), 0u) << "nobody has looked at it";
}

/// Also when the game starts long after the last day.
TEST_F(Wheel, SendsThePrizeOfADayThatWasNotTaken) {
  wheel().TryGetValue();
  pass(6 * day);
  RouletteStatus* last = wheel().TryGetValue();
  ASSERT_TRUE(last->isLastData);
  last->Spin(View_Ad, 1);
  int won = last->GroupSheet[std::size_t(last->IndexOf(last->SpinData[0].ViewReward))]->EventRouletteCount;
  save();
  pass(2 * day);
  // The first start pays the day that has passed. The second must find it marked as received, so
  // there is still one letter.
  for (int start = 0; start < 2; start++) {
    loadAnew();
    EXPECT_FALSE(wheel().TryGetValue());
    auto sent = letters();
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].fields["items"][0]["count"].text(), std::to_string(won));
  }
}

TEST_F(Wheel, IsStoredWithThePriceOfASpin) {
  RouletteStatus* day = wheel().TryGetValue();
  save();
  purse(DIAMOND).AddCost(100, true);
  save();
  EXPECT_EQ(day->SpinPrice(), 30);
  purse(DIAMOND).Calculator(30);
  day->Spin(DIAMOND, 30);
  EXPECT_EQ(day->SpinPrice(), 50);
  int won = day->SpinData[0].ViewReward;
  // Price and spin are dropped together: the purse is back at 100 and the day has no spins.
  manager().ResetData();  // it is never saved
  wait(manager().GetUserDB());
  EXPECT_EQ(purse(DIAMOND).Value(), 100);
  day = wheel().TryGetValue();
  EXPECT_TRUE(day->SpinData.empty());
  purse(DIAMOND).Calculator(30);
  day->Spin(DIAMOND, 30);
  won = day->SpinData[0].ViewReward;
  loadAnew();
  EXPECT_EQ(purse(DIAMOND).Value(), 70);
  day = wheel().TryGetValue();
  ASSERT_EQ(day->SpinData.size(), 1u);
  EXPECT_EQ(day->SpinData[0].ViewReward, won);
  // One of the three diamond spins is used up; the one that was dropped does not count.
  EXPECT_EQ(day->SpinsLeft(DIAMOND), 2);
}

/// Newer sheets lack the prizes of the first day, and the second one was damaged: neither keeps anybody out.
TEST_F(Wheel, LeavesOutADayThatNoLongerFits) {
  // The days lie in order in one vector, so the element behind today's is tomorrow's.
  std::string second = std::to_string((wheel().TryGetValue() + 1)->CurrentGroup);
  std::string first = std::to_string(wheel().TryGetValue()->CurrentGroup);
  save();
  auto& documents = manager().Cloud().documents();
  std::string path = fmt::format("{}/EventRoulette/{}", manager().Origin(), wheel().TryGetValue()->CurrentSheet->idx);
  // No prizes exist for group 999, so the first day is kept but has no wheel. The second has a Day
  // that is no number and is left out when reading. The third stays as it was.
  wait(documents.merge(path, {{first, engine::Map{{"CurrentGroup", 999}}}, {second, engine::Map{{"Day", "?"}}}}));
  loadAnew();
  EXPECT_FALSE(wheel().TryGetValue());
  pass(day);
  EXPECT_FALSE(wheel().TryGetValue());
  pass(day);
  ASSERT_TRUE(wheel().TryGetValue());
  EXPECT_EQ(wheel().TryGetValue()->Day, 2);
}

TEST_F(Wheel, TurnsWithoutAnyWeight) {
  // The ratios are all 0 here, which leads to the draw with equal chances. The vector must keep
  // its size, since the day points into it.
  std::vector<Excel::EventRoulette_Group> prizes(3);  // as a downloaded sheet may have them
  RouletteStatus day;
  for (auto& prize : prizes) day.GroupSheet.push_back(&prize);
  std::set<int> drawn;
  for (int i = 0; i < 100; i++) drawn.insert(day.GetRandomIdx());
  EXPECT_EQ(drawn, (std::set<int>{0, 1, 2}));
}

TEST(WheelDraw, GoesByWeight) {
  std::vector<std::uint64_t> weights{3, 0, 2};
  std::vector<int> drawn(3);
  // The sums are 3, 3 and 5, so 0 to 3 fall on the first place and 4 on the last.
  for (std::uint64_t number = 0; number < 5; number++) drawn[std::size_t(RouletteStatus::PlaceOf(weights, number))]++;
  EXPECT_EQ(drawn, (std::vector<int>{4, 0, 1})) << "the first place has one chance more, the last one less";
}

}  // namespace
