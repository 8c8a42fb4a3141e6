/*
 * Checks the multipliers of types and factions with units that carry just the numbers in question,
 * and then the bounds of buff values. The tables come from short rows or stay empty where the
 * sheet plays no part.
 */
#include "game/tables/stages/AttackTypes.h"

#include <gtest/gtest.h>

#include "game/combat/stats/TestUnit.h"
#include "game/tables/Buffs.h"
#include "game/tables/sheets/TestTable.h"

namespace Excel {
namespace {

using App::Enum::STATS;

struct Unit : TestUnit {
  Unit(int attack, int defence, int area, std::initializer_list<std::pair<STATS, double>> stats = {})
      : TestUnit(Row(), stats) {
    AtkType = attack, DefType = defence, AreaType = area;
  }
};

TEST(AttackTypes, ABonusRaisesOnlyFavourablePairs) {
  // Rows 1 and 2 name the same pair; the first must win.
  auto types = TestTable<AttackTypeMatchingDic>(
      {"Idx=1 AttackType=1 AttackedType=21 DamageRatio=1.5", "Idx=2 AttackType=1 AttackedType=21 DamageRatio=9",
       "Idx=3 AttackType=1 AttackedType=22 DamageRatio=0.8", "Idx=4 AttackType=1 AttackedType=23 DamageRatio=1"});
  // The bonus is 0.5 throughout: 1.5 * 1.5 = 2.25, and ratios of 1 or less stay. The last four
  // cases lack the pair, the attack type in the sheet, the attacker's type and the defender's
  // type.
  struct {
    int attack, defence;
    float ratio;
  } cases[] = {{1, 21, 2.25f}, {1, 22, 0.8f}, {1, 23, 1}, {1, 24, 1}, {2, 21, 1}, {0, 21, 1}, {1, 0, 1}};
  for (auto& one : cases)
    EXPECT_EQ(types->GetDamageRatio(Unit(one.attack, 0, 0, {{STATS::AtkTypeBonus, 0.5}}), Unit(0, one.defence, 0)),
              one.ratio)
        << one.attack << " against " << one.defence;
}

TEST(AttackTypes, FactionsCompareTheStatsOfBothSides) {
  // An empty table will do, as both ratios come from the units' stats.
  AttackTypeMatching_AreaDic factions;
  struct {
    Unit sender, receiver;
    double ratio, defence;
  } cases[] = {
      {{0, 0, 1, {{STATS::AtkToSasin, 1.2}}}, {0, 0, 3, {{STATS::DefByKill, 1.1}}}, 1.08, 0.9},
      {{0, 0, 1}, {0, 0, 3, {{STATS::DefByKill, 2.5}}}, 0, 0},
      {{0, 0, 1}, {0, 0, 3, {{STATS::DefByKill, 0}}}, 1, 2},  // held, though it is 0
      {{0, 0, 1}, {0, 0, 3}, 1, 1},
      {{0, 0, -1, {{STATS::AtkToSasin, 1.2}}}, {0, 0, 3}, 1, 1},
      {{0, 0, 7, {{STATS::AtkToSasin, 1.2}}}, {0, 0, 3}, 1.2, 1},
  };
  for (auto& one : cases) {
    EXPECT_EQ(factions.GetDamageRatio(one.sender, one.receiver), one.ratio);
    EXPECT_EQ(factions.GetDefDamageRatio(one.sender, one.receiver), one.defence);
  }
}

TEST(Buffs, KeepTheirBounds) {
  // The first index is the largest that 64 bits hold, so reading it as a signed number would fail.
  auto buffs = TestTable<BuffDic>({"Index=18446744073709551615 Apply_Value=5 Apply_Value_Max=3",
                                   "Index=2 Apply_Value=-2 Apply_Value_Min=-1", "Index=3 Apply_Value=-2"});
  struct {
    std::uint64_t index;
    float alone, additional, stacked;
  } cases[] = {{18446744073709551615u, 3, -3, 2}, {2, -1, 0.5, -1}, {3, -2, 7, 5}};
  for (auto& one : cases) {
    EXPECT_EQ((*buffs)[one.index].GetTotalValueWithoutOverlap(), one.alone);
    EXPECT_EQ((*buffs)[one.index].GetOverlapValue(one.additional), one.stacked);
  }
}

}  // namespace
}  // namespace Excel
