/*
 * Sends the player away for chosen lengths of time and checks whether an offline reward is
 * offered, how much it pays and that it pays once. BeAway takes the focus from the game, lets time
 * pass and gives it back; Restart saves and enters the game anew, so that a test sees what the
 * save has kept. Payments are measured in waves: the gold gained is divided by what the highest
 * cleared wave drops, and compared with the time away divided by the base time of the table. Two
 * tests set the fields of the stage record themselves and call UpdateOfflineReward directly.
 */
#include "game/stage/away/QX_OfflineReward.h"

#include <gtest/gtest.h>

#include "game/core/time/TimeControl.h"
#include "game/stage/battle/TestRoad.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageIncome.h"
#include "game/ui/UICtrl.h"

namespace {

struct TimeAway : testing::Test, TestRoad {
  static constexpr int hour = 3600;

  void BeAway(double seconds) {
    run("focus off");
    Pass(seconds);
    run("focus on");
    Pass(1);
  }
  bool IsOffered() { return UICtrl::Inst->IsActivePanel(UI_PANEL::QX_OfflineReward); }
  BigIntegerExtend WaveGold() { return Excel::SheetList::Inst->dic_StageData_Gold->GetDropGold(way().MaxClearStage); }
  /// The battle goes on meanwhile, so that a little more than the reward comes in.
  int GoldIn(const BigIntegerExtend& before) { return ((Owned(REWARD_TYPE::GOLD) - before) / WaveGold()).ToInt(); }
  // Cut down to whole waves, as GoldIn is too; hence the tolerance of one wave where the two are
  // compared.
  static int WavesOf(int seconds) {
    return int(float(seconds) / Excel::SheetList::Inst->dic_CONST->OFFLINE_REWARD_BASETIME);
  }
  /// As the next start finds the player.
  void Restart() {
    run("save");
    run("restart");
    run("enter");
    Pass(1);
  }
};

TEST_F(TimeAway, IsWorthTheWavesOfItsTimeAndPaidOnce) {
  StandAt(30);
  Restart();
  EXPECT_FALSE(IsOffered()) << "he was away for seconds";
  BeAway(240);
  EXPECT_FALSE(IsOffered());
  BeAway(3 * hour);
  ASSERT_TRUE(IsOffered());
  BigIntegerExtend before = Owned(REWARD_TYPE::GOLD);
  Restart();  // before he has taken it
  ASSERT_TRUE(IsOffered());
  run("click QX_OfflineReward/EndPanel");
  EXPECT_NEAR(GoldIn(before), WavesOf(3 * hour), 1);
  run("close QX_RewardGetPanel");
  before = Owned(REWARD_TYPE::GOLD);
  Restart();
  Pass(60);
  EXPECT_FALSE(IsOffered());
  BeAway(24 * hour);  // as much as it can be
  ASSERT_TRUE(IsOffered());
  before = Owned(REWARD_TYPE::GOLD);
  run("click QX_OfflineReward/EndPanel");
  // Payment stops at eight hours, though he was away for twenty-four.
  EXPECT_NEAR(GoldIn(before), WavesOf(8 * hour), 1);
}

TEST_F(TimeAway, NobodyStartsAgainForBetterBoxes) {
  StandAt(200);
  BeAway(24 * hour);
  // The panel is compared as text, so that rewards rolled anew at a restart would show as a
  // difference.
  const std::string offered = run("tree QX_OfflineReward");
  for (int i = 0; i < 3; i++) {
    Restart();
    EXPECT_EQ(run("tree QX_OfflineReward"), offered);
  }
}

/// Who has never been there cannot have been away since 1970.
TEST_F(TimeAway, ANewPlayerGetsNothing) {
  way().LastCallNetworkTime = 0;
  way().SetReward(false);
  way().MaxClearStage = 30;
  way().UpdateOfflineReward();
  EXPECT_FALSE(IsOffered());
  EXPECT_TRUE(way().isRewardGet);
  EXPECT_EQ(way().LastCallNetworkTime, TimeControl::Secs());
}

/// Nobody was away, but the clock has leapt.
TEST_F(TimeAway, ALeapOfTheClockIsReportedAndPaysNothing) {
  StandAt(30);
  way().LastGapWorkTime = 12 * hour;
  way().UpdateOfflineReward();
  Pass(1);
  EXPECT_FALSE(IsOffered());
  EXPECT_EQ(way().LastGapWorkTime, 0);
}

TEST_F(TimeAway, AnAdDoublesItEvenWhenTheSceneChangesMeanwhile) {
  StandAt(30);
  run("advert late");
  BeAway(3 * hour);
  BigIntegerExtend before = Owned(REWARD_TYPE::GOLD);
  run("click QX_OfflineReward/DoubleReward");
  // The scene goes while the advert is still running, so the doubled reward must not depend on the
  // battle in which it was asked for.
  battle().ResetCurrentStageInitialized();
  Pass(40);
  EXPECT_FALSE(IsOffered());
  EXPECT_NEAR(GoldIn(before), 2 * WavesOf(3 * hour), 2);
}

}  // namespace
