/*
 * Checks records that are told more than an id: a hero with a place, and a monster with separate
 * levels for HP, attack and defence. They are compared with a plain record, or with growth worked
 * out directly.
 */
#include "game/combat/stats/AppDataPlacedPc.h"

#include <gtest/gtest.h>

#include "game/battle/party/TestParty.h"
#include "game/combat/stats/AppDataLevelNPC.h"
#include "game/tables/heroes/Characters.h"

namespace {

struct Records : testing::Test, TestParty {
  Records() : TestParty({}) {}
};

TEST_F(Records, APlaceGivesReachAndTheSkillsOfAFighter) {
  Character& hero = *(*account)->characters->AddPC(1002, nullptr, false);
  AppDataPlacedPc front(hero, {true, -11}), back(hero, {false, -6});
  EXPECT_FLOAT_EQ(front.addDistance(), AppDataPc(hero).addDistance() - 11);
  EXPECT_TRUE(front.isMelee() && !front.canAtkAirground());
  EXPECT_TRUE(!back.isMelee() && back.canAtkAirground());
  EXPECT_EQ(back.SkillSeq.SkillSeq(), AppDataPc(hero).SkillSeq.SkillSeq());
}

TEST_F(Records, AMonsterHasALevelForEachStat) {
  // HP grows as at level 30, attack as at 3 and defence as at 7. Lower(2) brings the defence down
  // to level 5.
  AppDataLevelNPC::Levels levels{30, 3, 7};
  AppDataLevelNPC monster(10101, levels), weaker(10101, levels.Lower(2));
  // The 500 must not count: HP is still expected as at level 30.
  monster.CalcFinalStatus(500, 0);
  weaker.CalcFinalStatus(0, 0);
  auto grown = [&](const BigIntegerExtend& value, float by, int level) {
    // Level 1 is the row's own value, so level 30 means 29 steps.
    return Status_Unit::calculateByLevel(value, by, level - 1);
  };
  EXPECT_EQ(monster.Final_MaxHp(), grown(monster.HP(), monster.HP_inc(), 30));
  EXPECT_EQ(monster.Final_ATK(), grown(monster.ATK(), monster.ATT_inc(), 3));
  EXPECT_EQ(monster.Final_Def(), grown(monster.DEF(), monster.DEF_inc(), 7));
  EXPECT_EQ(weaker.Final_Def(), grown(monster.DEF(), monster.DEF_inc(), 5));
}

}  // namespace
