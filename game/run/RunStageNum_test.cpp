/*
 * Checks the run mode's progress against the shipped tables: laps, boss victories old and new, the
 * end of the road, loading, and rewards. Each test puts the player on a wave, lets a battle end or
 * a reward be paid, and compares the waves, the hourglass or the purse. The steps within a test
 * build on each other, so their order matters.
 */
#include "game/run/RunStageNum.h"

#include <gtest/gtest.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

namespace {

// Area 2 is chosen both in the account and in way(), so every test but the loading one looks at
// this track alone.
struct RunWay : testing::Test, TestBelongings {
  RunWay() {
    live().accountLV->isRun = true;
    live().accountLV->runAreaStageType = 2;
  }
  RunStageNum& way() { return *live().runStageNum2; }
  SandClockManager& clock() { return *live().sandClock; }
  void StandAt(int wave, int highest) {
    way().ChangeStage(wave);
    way().MaxClearStage = highest;
    // Comes last, because the way back is derived from the wave set above.
    way().SetDieRollBackStageId();
  }
  /// As the hourglass begins one.
  void TryBoss(int stage) {
    // Won asks only for isBossTryActive; isActivate is set so that a test can see whether the
    // hourglass was switched off.
    clock().isActivate = clock().isBossTryActive = true;
    way().SetBossStage(stage);
    way().SetDieRollBackStageId();
  }
};

TEST_F(RunWay, NineWavesAreALap) {
  // Ten victories from wave 1: the ninth leads back to 1 instead of on to 10, and the tenth to 2.
  for (int next : {2, 3, 4, 5, 6, 7, 8, 9, 1, 2}) {
    way().UpdateMaxStage(true);
    EXPECT_EQ(way().CurrentStage, next);
  }
  EXPECT_EQ(way().MaxClearStage, 9);
  StandAt(27, 27);
  way().UpdateMaxStage(false);
  EXPECT_EQ(way().CurrentStage, 21);
  EXPECT_EQ(way().StageTry, 1);
}

TEST_F(RunWay, ANewBossOpensTheNextStageAndAnOldOneNothing) {
  StandAt(29, 29);
  way().StageTry = 4;
  // The boss of stage 3 is wave 30. The four defeats set above must be gone once wave 31 opens a
  // new stage.
  TryBoss(3);
  EXPECT_EQ(way().CurrentStage, 30);
  way().UpdateMaxStage(true);
  EXPECT_EQ(way().CurrentStage, 31);
  EXPECT_EQ(way().MaxClearStage, 31);
  EXPECT_EQ(way().ifDieRollBackStageId, 31);
  EXPECT_EQ(way().StageTry, 0);
  EXPECT_FALSE(clock().isActivate);

  // Boss 20 lies below the highest wave 31, so the player returns to 11, the start of stage 2.
  TryBoss(2);
  way().UpdateMaxStage(true);
  EXPECT_EQ(way().CurrentStage, 11);
  EXPECT_EQ(way().MaxClearStage, 31);
  EXPECT_TRUE(clock().isActivate) << "the stage goes on to repeat";
  EXPECT_FALSE(clock().isBossTryActive);

  StandAt(27, 27);
  way().SetBossStage(0);
  EXPECT_EQ(way().CurrentStage, 30);
}

TEST_F(RunWay, TheRoadEnds) {
  int last = int(shipped.tables->dic_CONST->Stage_Max), stage = last / 10;
  // The highest wave is one short of the last, so the final boss still counts as unbeaten.
  StandAt(last - 9, last - 1);
  EXPECT_FALSE(way().HasBeatenBossOf(stage));
  StandAt(last, last);
  // No wave follows the last: the highest one stays, and the stage starts over.
  way().UpdateMaxStage(true);
  EXPECT_TRUE(way().HasBeatenBossOf(stage));
  EXPECT_EQ(way().CurrentStage, last - 9);
  EXPECT_EQ(way().MaxClearStage, last);
}

TEST_F(RunWay, IsKeptAndRepaired) {
  StandAt(45, 51);
  way().LastRewardGetStage = 4;
  loadAnew();
  EXPECT_EQ(way().CurrentStage, 45);
  EXPECT_EQ(way().MaxClearStage, 51);
  EXPECT_EQ(way().LastRewardGetStage, 4);
  // Not stored, but worked out anew: wave 45 belongs to stage 5, which begins at 41.
  EXPECT_EQ(way().ifDieRollBackStageId, 41);
  EXPECT_EQ(live().runStageNum1->CurrentStage, 1);
  EXPECT_EQ(RunStageNum("runStageNum3", engine::Map{{"_C", "987654"}}).CurrentStage, 1) << "there is no such wave";
}

TEST_F(RunWay, ABossPaysHisFirstVictoryOnce) {
  auto coins = [&] { return purse(REWARD_TYPE::S2_BOSS_COIN).Value().ToInt(); };
  auto stones = [&] { return purse(REWARD_TYPE::STONE).Value().ToInt(); };
  int before = coins(), stonesBefore = stones();
  StandAt(19, 19);
  way().AddNewStageReward(2);
  EXPECT_EQ(coins(), before) << "no boss";
  StandAt(20, 20);
  way().AddNewStageReward(2);
  EXPECT_EQ(coins(), before + 1);
  // The second payment for the same boss leaves out the lines for a first victory, so the coins
  // stay the same.
  way().AddNewStageReward(2);
  EXPECT_EQ(coins(), before + 1);
  EXPECT_GT(stones(), stonesBefore);
  StandAt(10, 20);
  way().AddNewStageReward(2);
  EXPECT_EQ(coins(), before + 1) << "below the highest one that was paid";
}

TEST_F(RunWay, WhoComesLateBeginsFurtherOnAndIsPaidForTheWay) {
  auto stones = [&] { return purse(REWARD_TYPE::STONE).Value().ToInt(); };
  EXPECT_EQ(way().StageOfBoss(), 1) << "a newcomer on the road";
  live().loopStageNum->MaxClearStage = 2911;  // stage 300
  // The bounds are wide, so the share in StageOfBoss can be tuned without touching this test.
  int ahead = way().StageOfBoss();
  EXPECT_GT(ahead, 50);
  EXPECT_LT(ahead, 150);
  TryBoss(ahead);
  int before = stones();
  // Paid before UpdateMaxStage, which moves CurrentStage off the boss's wave.
  way().AddNewStageReward(2);
  // 30 stones for each stage from 1 up to and including the one just beaten.
  EXPECT_EQ(stones() - before, 30 * ahead) << "as much as for each of them";
  way().UpdateMaxStage(true);
  EXPECT_EQ(way().MaxClearStage, 10 * ahead + 1);
  EXPECT_EQ(way().StageOfBoss(), ahead + 1);

  live().loopStageNum->MaxClearStage = 4911;
  // One defeat is enough to turn off the jump ahead, however far the road has been travelled.
  way().StageTry = 1;
  EXPECT_EQ(way().StageOfBoss(), ahead + 1) << "after a defeat his own";
}

}  // namespace
