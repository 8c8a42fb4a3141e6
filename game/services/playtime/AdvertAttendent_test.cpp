/*
 * Tests the steps for time played with a table of two rows, 300 and 600 seconds, worth 5 and 7.
 * play() moves the clock and counts the time second by second, and take() answers the amount of
 * the step taken, or 0 if none was due.
 */
#include "game/services/playtime/AdvertAttendent.h"

#include <gtest/gtest.h>

#include "game/services/playtime/ConnectedEvent.h"
#include "game/shop/TestPurse.h"

namespace {

struct PlayTime : testing::Test, TestPurse {
  PlayTime() {
    tables->dic_ConnectedEvent = TestTable<Excel::ConnectedEventDic>(
        {"Idx=1 ConnectedTime=300 RewardType=4 RewardCount=5", "Idx=2 ConnectedTime=600 RewardType=4 RewardCount=7"});
    // Starts today's steps now, so that the first take() does not find a new day and drop the
    // seconds played before it.
    gifts().isResetCheck();
  }
  AdvertAttendent& gifts() { return *live().advert; }
  void play(int seconds) {
    TimeControl::CurrentDeltaTime = 1;
    for (int i = 0; i < seconds; i++) {
      // The clock moves along with the counted time.
      pass(1);
      gifts().UpdatePassedTime();
    }
  }
  int take() {
    auto* step = gifts().setNextReward();
    return step ? step->RewardCount : 0;
  }
};

TEST_F(PlayTime, IsPaidInStepsAndOnceMoreForAnAd) {
  play(299);
  EXPECT_EQ(take(), 0);
  play(201);
  EXPECT_EQ(take(), 5);
  EXPECT_EQ(take(), 0);
  // 500 seconds less the 300 of the first step leave 200, and with these 399 that makes 599, one
  // short of 600.
  play(399);
  EXPECT_EQ(take(), 0);
  play(1);  // what was played beyond the first step counts for the second
  EXPECT_FALSE(gifts().isAdRewardOn());
  EXPECT_EQ(take(), 7);
  EXPECT_TRUE(gifts().isAdRewardOn());
  ASSERT_TRUE(gifts().SetAdRewardReceive());
  EXPECT_FALSE(gifts().SetAdRewardReceive());
}

TEST_F(PlayTime, BeginsAnewEveryMorning) {
  play(1000);
  pass(day);
  EXPECT_EQ(take(), 0) << "for yesterday's time";
  play(299);
  EXPECT_FALSE(gifts().isNextRewardOn());
  play(1);
  EXPECT_EQ(take(), 5);
}

/// An update may change the times in the middle of a day.
TEST_F(PlayTime, CountsWhatCanBeTakenAndNothingElse) {
  play(1000);
  EXPECT_EQ(gifts().GetCountCanReceive(), 3) << "with the one for an ad";
  // As if the first step had asked for 500 seconds: the 500 left do not reach the 600 of the
  // second.
  gifts().curStepLv = 1;
  gifts().TodayReceivedTime = 500;
  EXPECT_FALSE(gifts().isNextRewardOn());
  EXPECT_EQ(gifts().GetCountCanReceive(), 0);
}

TEST_F(PlayTime, IsStored) {
  play(400);
  take();
  gifts().ResetNextDiamondGetTime();
  AdvertAttendent again("advert", gifts().GetAllData());
  EXPECT_EQ(again.curStepLv, 1);
  EXPECT_EQ(again.Remain(), 500);
  EXPECT_EQ(again.NextDiamondGetTime, gifts().NextDiamondGetTime);
  EXPECT_FALSE(again.isResetCheck());
  Map old = gifts().GetAllData();
  // Data without this key must still get a deadline that is not in the past.
  old.remove("NDG");
  old.set("IsLastADRewardReceived", "true");
  AdvertAttendent before("advert", old);
  EXPECT_TRUE(before.IsLastADRewardReceive);
  EXPECT_GE(before.NextDiamondGetTime, TimeControl::Secs());
}

}  // namespace
