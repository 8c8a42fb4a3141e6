/*
 * Checks what a wave number leads to: level designs, gold, soul and stat bonuses. Small tables are
 * written as text and put where the lookups expect them, and the results are compared at the waves
 * where a rule changes. The gold of very far waves is tested for steady growth, beyond the range
 * of a double.
 */
#include "game/tables/stages/StageData.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/TestGame.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/StageIncome.h"

namespace Excel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The lookups reach other tables and the player through shared instances, which these members
// provide for each test.
struct Stages : testing::Test, TestGame {
  TestSheets sheets;
  TestAccount account;
};

TEST_F(Stages, LevelDesignsFollowTheSheetAndThenAPattern) {
  std::string waves;
  // Three cells make a row and the same tab parts cells and rows, so only the first row goes
  // without one in front. Ending at 2000 makes 2001 a wave that does not exist.
  for (int wave = 1; wave <= 2000; wave++) waves += fmt::format("{}{}\t0\t0", wave > 1 ? "\t" : "", wave);
  sheets.tables->dic_StageData = TableReader::Read<StageDataDic>(waves);
  // Only wave 950 has a row; the other waves below must come from the pattern.
  auto designs = TestTable<StageData_LevelIDDic>({"Stage=950 LevelID=[7,9]"});

  EXPECT_THAT(designs->GetLevelIdLists(950), ElementsAre(7, 9));
  EXPECT_THAT(designs->GetLevelIdLists(940), ElementsAre(30, 27, 24, 23, 100002));  // the last wave of stage 102
  EXPECT_THAT(designs->GetLevelIdLists(1417), ElementsAre(100050));                 // the seventh of stage 150
  EXPECT_THAT(designs->GetLevelIdLists(893), ElementsAre(13, 14, 15));              // the third of stage 98
  // (93 - 95) / 3 is cut to 0, so this stage has no shift.
  EXPECT_THAT(designs->GetLevelIdLists(841), ElementsAre(1, 2));                    // the first of stage 93
  EXPECT_THAT(designs->GetLevelIdLists(2001), IsEmpty());

  // Wave 27 is the seventh of stage 3: 1300 + 10 + 7 gives 1317, and the boss 1353 follows it.
  // Areas 0 and 9 fall back on the base 1100.
  struct {
    int area, wave;
    std::vector<int> designs;
  } run[] = {{3, 2, {1302}},       {3, 27, {1317, 1353}}, {3, 50, {1356}}, {5, 100, {1557}},
             {1, 7, {1107, 1151}}, {0, 1, {1101}},        {9, 1, {1101}},  {2, 2001, {}}};
  for (auto& one : run) {
    account->accountLV->runAreaStageType = one.area;
    EXPECT_EQ(designs->GetLevelIdListsRun(one.wave), one.designs) << "area " << one.area << ", wave " << one.wave;
  }
}

TEST_F(Stages, GoldGrowsBetweenBreakpoints) {
  sheets.tables->dic_CONST->GoldBaseValue = 1000;
  auto gold = TableReader::Read<StageData_GoldDic>("1\t1.1\t100\t1.05");
  // Wave 100 lies 99 steps after wave 1. The base is a float because the table holds its factors
  // as floats.
  double far = std::pow(1.1f, 99);
  struct {
    int wave;
    double gold;
  } cases[] = {{1, 1000}, {2, 1100}, {100, 1000 * far}, {101, 1000 * far * 1.05}, {102, 1000 * far * 1.05 * 1.05}};
  for (auto& one : cases) EXPECT_NEAR(gold->GetDropGold(one.wave).ToFloat() / one.gold, 1, 1e-4) << one.wave;

  account->AccountState.Set(App::Enum::STATS::BasedGoldPumpByCharacterCount, 0.5);
  EXPECT_EQ(gold->GetDropGold(1), 1500);

  // The run mode begins at a wave of the main stages, and goes on by its own breakpoints.
  sheets.tables->dic_CONST->GoldBaseValue_S2 = 2.5f;  // a half is rounded to the even number
  // Run gold starts from main wave 2: 1500 * 1.1 = 1650. Wave 3 is two doublings later, 6600.
  sheets.tables->dic_StageData_Gold_S2 = TableReader::Read<StageData_Gold_S2Dic>("1\t2");
  EXPECT_EQ(gold->GetDropGoldRun(1), 1650);
  EXPECT_EQ(gold->GetDropGoldRun(3), 6600);

  EXPECT_EQ(TableReader::Read<StageData_GoldDic>("")->GetDropGold(5000), 1500);
}

TEST_F(Stages, GoldOfFarWavesNeverFades) {
  sheets.tables->dic_CONST->GoldBaseValue = 40;
  auto gold = TableReader::Read<StageData_GoldDic>("1\t1.06");
  // A double ends at wave 12,182, and a kept power at 20,000 steps.
  for (int wave : {12180, 12181, 12182, 12183, 20000, 20001, 40001, 60000}) {
    // Without the clearing, a power kept from one wave could serve the next and hide a jump
    // between them.
    Status_Unit::ClearPow();
    BigIntegerExtend here = gold->GetDropGold(wave);
    Status_Unit::ClearPow();
    BigIntegerExtend next = gold->GetDropGold(wave + 1);
    EXPECT_NEAR((next / here).ToFloat(), 1.06, 0.0002) << "after wave " << wave;
  }
  // The count of digits is the whole part of the logarithm plus one; 1.602 is log10 of the base
  // value 40.
  EXPECT_EQ(gold->GetDropGold(60000).ToOriginString(true).size(), std::size_t(std::log10(1.06) * 59999 + 1.602) + 1);
}

TEST_F(Stages, SoulAndBonusesCountFromTheirWaveOn) {
  auto soul = TableReader::Read<StageData_SoulDic>("10\t0.01\t30\t0.02");
  // The later wave stands first on purpose: the bonus lookup must not depend on the order of rows.
  auto bonus = TestTable<StageData_StatBonusDic>({"Stage=30 HP_Multi=2", "Stage=10 HP_Multi=3"});
  struct {
    int wave;
    float soul;
    const char* factor;
  } cases[] = {{9, 0, ""}, {10, 0.01f, "3"}, {29, 0.01f, "3"}, {30, 0.02f, "2"}, {999, 0.02f, "2"}};
  for (auto& one : cases) {
    EXPECT_EQ(soul->GetRatio(one.wave), one.soul) << one.wave;
    auto* row = bonus->GetStatBonus(one.wave);
    EXPECT_EQ(row ? row->HP_Multi : "", one.factor) << one.wave;
  }
}

}  // namespace
}  // namespace Excel
