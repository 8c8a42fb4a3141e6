/*
 * Checks replays and boss tries by playing them through: where the player lands, what progress he
 * keeps and what he pays. The fixtures place him on a wave, the clock or the panel sends him
 * elsewhere, battles are ended by hand, and ArrivesAt waits for the wave that must follow. Some
 * cases work on the manager directly, others click through the panel to cover its labels, its
 * buttons and the question before paying.
 */
#include <gmock/gmock.h>

#include "game/core/GameManager.h"
#include "game/run/TestRun.h"
#include "game/shop/TestPurse.h"
#include "game/stage/battle/TestRoad.h"
#include "game/stage/replays/QX_TimePanel.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/ui/UICtrl.h"

namespace {

struct BossTries : testing::Test, TestPurse {};

TEST_F(BossTries, SomeAreFreeThenTheyCostMoreAndMore) {
  tables->dic_CONST->BossChallengeS1Count = 2;
  tables->dic_CONST->BossChallengeS1Cost = 100;
  SandClockManager& clock = *live().sandClock;
  clock.UpdateBossTryDay();
  // The first two tries use up the free ones. The third costs (0 + 1) * 100, and each further one
  // 100 more.
  for (int i = 0; i < 2; i++) {
    EXPECT_TRUE(clock.IsBossTryFree());
    clock.UpdateBossTryPay();
  }
  for (int price : {100, 200, 300}) {
    EXPECT_FALSE(clock.IsBossTryFree());
    EXPECT_EQ(clock.BossTryPrice(), price);
    clock.UpdateBossTryPay();
  }
  // The count goes back to zero on a new day, so both free tries return and the price starts over.
  pass(day);
  clock.UpdateBossTryDay();
  EXPECT_EQ(clock.BossTryRemain(), 2);
}

struct Replays : testing::Test, TestRoad {
  SandClockManager& clock() { return *Account::Inst->sandClock; }
  bool ArrivesAt(int wave) {
    return Within(20, [&] {
      // The wave alone is not enough: the scene must have finished switching and monsters must
      // stand there, or EndBattle would hit a fight that has not begun.
      return !GameManager::isSwitching && MainBattle::isOnInst() && battle().pDesc && battle().pDesc->Stage == wave &&
             Monsters() > 0;
    });
  }
};

TEST_F(Replays, AStageRepeatsAndTheWayStaysAsItIs) {
  StandAt(53);
  clock().ActivateSandClock(3, false);
  ASSERT_TRUE(ArrivesAt(11));
  // Stage 3 has the waves 11 to 15. Winning the last leads back to 11 instead of on to 16.
  for (int wave : {12, 13, 14, 15, 11, 12}) {
    battle().EndBattle(true);
    ASSERT_TRUE(ArrivesAt(wave)) << wave;
  }
  EXPECT_EQ(way().MaxClearStage, 53);
  // What the old fight still wins behind the fade must not count at the front.
  clock().DeactiveateSandClock();
  Pass(0.1);
  battle().EndBattle(true);
  // He comes back to the first wave of his highest stage, 51 for wave 53, and not to 53 itself.
  ASSERT_TRUE(ArrivesAt(51));
  EXPECT_EQ(way().MaxClearStage, 53);
  EXPECT_FALSE(clock().isActivate);
}

TEST_F(Replays, ABossTryLeadsAheadOrBack) {
  for (bool won : {false, true}) {
    StandAt(1300);  // stage 139
    clock().ActivateSandClock(200, true);
    ASSERT_TRUE(ArrivesAt(1920));
    // The question is left open on purpose: the end of the fight must close it, whether won or
    // lost.
    run("open QX_DeactivateTimePanel");
    battle().EndBattle(won);
    EXPECT_FALSE(clock().isActivate);
    // Wave 1920 is the last of stage 200. A victory carries him on to 1921; a defeat takes him to
    // 1291, the first wave of the stage he came from, with 1300 still his highest.
    ASSERT_TRUE(ArrivesAt(won ? 1921 : 1291));
    EXPECT_EQ(way().MaxClearStage, won ? 1921 : 1300);
    run("expect-none QX_DeactivateTimePanel");
  }
}

/// The panel may have closed in the run mode, where it offered the way out of a replay.
TEST_F(Replays, WithoutOneTheClockOffersTheStagesBehind) {
  StandAt(53);
  // Asks for the return view, which gives way to the normal one because no replay is going on in
  // the run mode.
  run("open QX_TimePanel 1");
  run("expect-visible PrevMoveBtn");
  run("expect-none ReturnOkBtn");
}

TEST_F(Replays, TheOpenClockFollowsTheRoadAndKeepsTheChoice) {
  StandAt(50);  // the last wave of stage 10
  run("open QX_TimePanel 0");
  // From stage 10 the choice begins at 9, and one click makes it 8. That must survive the move of
  // the front to stage 11.
  run("click QX_TimePanel/downButton");
  battle().EndBattle(true);
  ASSERT_TRUE(ArrivesAt(51));
  run("expect QX_TimePanel/currentLevelLb 11");
  run("expect QX_TimePanel/gotoLevelLb 8");
}

/// A defeat leads back to the first wave of his stage.
TEST_F(Replays, WhoHasWonWavesIsToldWhatAGreatBossMayCostHim) {
  for (auto [wave, isWarned] : {std::pair(1291, false), {1295, true}}) {
    StandAt(wave);
    run("open QX_TimePanel 0");
    EXPECT_EQ(run("text QX_TimePanel/bossHint").find("138") != std::string::npos, isWarned) << wave;
    run("close QX_TimePanel");
  }
}

/// The road may end before the next great boss: then nothing is charged.
TEST_F(Replays, ABossBehindTheEndOfTheRoadCannotBeTried) {
  StandAt(11915);
  run("give DIAMOND 1000");
  auto before = Owned(REWARD_TYPE::DIAMOND);
  run("open QX_TimePanel 0");
  // Called directly, because the panel hides the button when no boss is left; the handler has to
  // refuse by itself.
  UICtrl::Inst->GetComponetPanel<QX_TimePanel>(UI_PANEL::QX_TimePanel)->OnClick_BossStage();
  Pass(1);
  EXPECT_FALSE(clock().isActivate);
  EXPECT_EQ(Owned(REWARD_TYPE::DIAMOND), before);
}

TEST_F(Replays, AFurtherTryAtAGreatBossIsPaidOnlyWhenThePlayerSaysSo) {
  StandAt(1295);
  run("give DIAMOND 1000");
  clock().UpdateBossTryDay();
  while (clock().IsBossTryFree()) clock().UpdateBossTryPay();
  run("open QX_TimePanel 0");
  driver->frames(20);
  run("click QX_TimePanel/BossConfirm");
  driver->frames(30);
  // Opening the question costs nothing. Only the confirmation takes the 100 for the first paid
  // try, leaving 900.
  EXPECT_EQ(Owned(REWARD_TYPE::DIAMOND), 1000);
  EXPECT_FALSE(clock().isActivate);
  run("click Btn_Confirm");
  driver->frames(3);
  EXPECT_EQ(Owned(REWARD_TYPE::DIAMOND), 900);
  EXPECT_TRUE(clock().isActivate);
}

struct RunReplays : testing::Test, TestRun {};

TEST_F(RunReplays, ABossWhoIsBeingFoughtIsNotPaidForAgain) {
  // Two coins, so that one is left after the first fight: the button must then be grey because of
  // the fight, not for want of a coin.
  run("give S2_BOSS_COIN 2");
  ASSERT_TRUE(ArrivesAt(1));
  run("open QX_TimePanel 0");
  driver->frames(20);
  run("click QX_TimePanel/BossConfirm");
  ASSERT_TRUE(ArrivesAt(10));
  run("open QX_TimePanel 1");
  EXPECT_THAT(run("tree BossConfirm"), testing::HasSubstr("(disabled)"));
}

}  // namespace
