/*
 * Sets up a test battle by the main stage's rules and checks the damage share and the tap limit.
 */
#include "game/stage/LoopParty.h"

#include <gtest/gtest.h>

#include "game/battle/party/TestParty.h"
#include "game/combat/stats/Status_Unit.h"

namespace {

struct LoopParty : testing::Test, TestParty {
  LoopParty() : TestParty(BattleRules::Of(SceneList::Scenario_Loop)) {}
};

TEST_F(LoopParty, TheAccountLessensBlowsOnTheBarricadeOnly) {
  auto& wall = Place<LoopBarricadeUnit>(2000);
  auto& hero = Stand<LoopTouchAttack>(1000);
  // 100 * (1 - 0.25) leaves 75 for the wall; the hero's class does not override Lessened and takes
  // the full 100.
  Account::Inst->AccountState.Set(App::Enum::STATS::AC_BARRICADE_DMG_DECREASE, 0.25);
  auto taken = [&](GameUnit& unit) {
    BigIntegerExtend before = unit.NowHP;
    unit.DisplayOnDamaged(100, false, false, unit, {}, true);
    return before - unit.NowHP;
  };
  EXPECT_EQ(taken(wall), 75);
  EXPECT_EQ(taken(hero), 100);
}

TEST_F(LoopParty, OnWideScreensTheTouchHeroStaysNearTheBarricade) {
  auto& hero = Stand<LoopTouchAttack>(1000);
  battle->cameraWidth = 20;
  Monster(10101, {battle->BarricadePosition + 1, -2});
  // The same tap is accepted first and refused once isCustomCameraScale caps the limit at
  // BarricadePosition.
  EXPECT_TRUE(hero.TouchAttackCall({9, -2, 0}, true, false, true));
  battle->isCustomCameraScale = true;
  EXPECT_FALSE(hero.TouchAttackCall({9, -2, 0}, true, false, true));
}

}  // namespace
