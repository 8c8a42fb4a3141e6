/*
 * Steps a battle clock by hand with a fixed frame length, so that no real time passes, and checks
 * when it ends its battle. A last test adds up damage by hero.
 */
#include "game/battle/BattleClock.h"

#include <gtest/gtest.h>

#include "game/battle/DamageByHero.h"
#include "game/battle/TestBattle.h"
#include "game/core/TestGame.h"
#include "game/core/time/TimeControl.h"

namespace {

struct Clock : testing::Test, TestGame {
  struct Counting : TestBattle {
    int ends = 0;
    // A defeat adds 1 and a victory 100, so a total of 1 proves exactly one defeat and no victory.
    void OnBattleEnd(bool pcWin) override { ends += pcWin ? 100 : 1, TestBattle::OnBattleEnd(pcWin); }
  };
  Counting& battle = node("battle").add<Counting>();
  BattleClock clock;

  Clock() {
    battle.SetBattleStatus(STAGE_STATE::BATTLE);
    TimeControl::CurrentDeltaTime = 1 / 60.f;
  }
  int Run(int frames) {
    int told = 0;
    for (int i = 0; i < frames; i++) told += clock.Step(battle);
    return told;
  }
};

TEST_F(Clock, EndsTheBattleOnceAndCountsItsTimeOnly) {
  clock.Set(2);
  clock.Add(1);
  battle.SetTimeScale(2.f);
  // 60 frames of 1/60 second at double speed take 2 of the 3 seconds.
  EXPECT_EQ(Run(60), 0);
  EXPECT_NEAR(clock.RemainTime(), 1, 1e-3);
  EXPECT_EQ(clock.TotalRemainTime(), 3);
  battle.StopTimeScale(battle.node());
  EXPECT_EQ(Run(600), 0);
  EXPECT_NEAR(clock.RemainTime(), 1, 1e-3) << "a pause";
  battle.ResetTimeScale(battle.node());
  // The last second is used up after about 30 frames; the others must not report the end again.
  EXPECT_EQ(Run(600), 1);
  EXPECT_EQ(battle.ends, 1);
  EXPECT_TRUE(battle.isNpcWin && clock.isTimeout());
  EXPECT_EQ(clock.RemainTime(), 0);
}

TEST_F(Clock, WithoutALimitItEndsNothing) {
  // Without Set the total is 0, and Step returns before it counts.
  EXPECT_EQ(Run(600), 0);
  EXPECT_EQ(battle.ends, 0);
}

TEST_F(Clock, BlowsCountForWhoseTheyAre) {
  auto fighter = [&](int id, UNIT_GENERIC side) -> TestFighter& {
    struct Record : TestUnit {
      int id = 0;
      int Idx() const override { return id; }
    };
    auto record = std::make_shared<Record>();
    record->id = id;
    auto& one = battle.Add<TestFighter>(id);
    one.side = side;
    one.unit = record;
    return one;
  };
  DamageByHero damage;
  damage.Await(1001);
  damage.Await(1002);
  // Both have the number 1002, so their 40 and 2 are added up under it.
  auto &hero = fighter(1002, UNIT_GENERIC::PC_UNIT), &decoy = fighter(1002, UNIT_GENERIC::PC_UNIT);
  damage.Add(hero, 40);
  damage.Add(decoy, 2);
  damage.Add(fighter(10101, UNIT_GENERIC::NPC_UNIT), 500);
  EXPECT_EQ(damage.Of(1002), 42);
  EXPECT_EQ(damage.Total(), 42);
  EXPECT_EQ(damage.All().size(), 2u) << "who hit nobody is listed as well";
}

}  // namespace
