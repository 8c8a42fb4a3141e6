/*
 * Checks the values, prices, chances and stored form of accessories, memorials and party passives.
 * Each test puts small tables of its own in place, works on the live account through
 * AccessoryControl or AccountSkill, and compares levels, purses and JSON with fixed numbers. The
 * steps of a test build on one another, because levels and purses carry over from one expectation
 * to the next. Two of the tests end by reading a stored document with misfits in it.
 */
#include <gtest/gtest.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/sheets/TestTable.h"

namespace {

using App::Enum::STATS;

struct Bonuses : testing::Test, TestBelongings {};

TEST_F(Bonuses, AccessoriesGrowInBands) {
  AccessoryControl& all = *live().Accessory;
  auto rows = TestTable<Excel::AccessoryListDic>(
      {"ID=1 StatBase_Value=10 StatUpgrade_Count=[5,10] StatUpgrade_Value=[2,3] ReinforceRatioGroupID=7",
       "ID=2 StatBase_Value=1 StatUpgrade_Count=[10] StatUpgrade_Value=[1.1] contains=1"});
  shipped.tables->dic_AccessoryReinforceRatio = TestTable<Excel::AccessoryReinforceRatioDic>(
      {"ID=1 ReinforceRatioGroupID=7 ReinforceRatioMinusMinValue=0 ReinforceRatioMinusMaxValue=5 contains=0.8",
       "ID=2 ReinforceRatioGroupID=7 ReinforceRatioMinusMinValue=5 ReinforceRatioMinusMaxValue=10 contains=0.5"});
  // Row 1 adds: 10 at level 1, 2 more a level up to level 5 and 3 more from there, so level 8
  // gives 10 + 4*2 + 3*3 = 27, and level 12 goes on in the last band to 39. Row 2, with
  // contains=1, multiplies: 1.1^2 = 1.21 at level 3. For the chance, level 5 belongs to the band
  // that begins with 5, and level 12, beyond both bands, gets 0.05.
  struct {
    int id, level;
    const char* value;
    float chance;
  } cases[] = {{1, 0, "0", 0.8f},    {1, 3, "14", 0.8f}, {1, 5, "18", 0.5f},    {1, 8, "27", 0.5f},
               {1, 12, "39", 0.05f}, {2, 1, "1", 0.05f}, {2, 3, "1.21", 0.05f}, {2, 12, "2.8531", 0.05f}};
  for (auto& at : cases) {
    // UpgradeLevel takes steps and not a target, hence the difference.
    all.UpgradeLevel(at.id, at.level - all.GetLevel(at.id));
    EXPECT_NEAR(all.GetBuffValue((*rows)[at.id]).ToFloat(), BigIntegerExtend(at.value).ToFloat(), 0.0002) << at.level;
    if (at.id == 1) EXPECT_FLOAT_EQ(all.GetUpgradeRate((*rows)[1]), at.chance) << at.level;
  }
  all.AddMoney(7, 30);
  all.AddMoney(7, -10);
  EXPECT_EQ(toJson(all.GetAllData()), R"({"_a":{"1":12,"2":12},"_h":{"7":20}})");
  // What is no number counts as 0.
  AccessoryControl read("Accessory", fromJson(R"({"_a":{"1":"4","2":"x"},"_h":7})").map(), false);
  EXPECT_EQ(toJson(read.GetAllData()), R"({"_a":{"1":4,"2":0},"_h":{}})");
}

TEST_F(Bonuses, AMemorialRisesOnlyForItsPrice) {
  AccountSkill& skills = *live().accountSkill;
  shipped.tables->dic_RelicLvUp = TestTable<Excel::RelicLvUpDic>(
      {"LvupID=1 Type=4 StartValue=100 AddValue=50", "LvupID=2 Type=4 StartValue=100 AddValue=2 contains=1"});
  shipped.tables->dic_Relic = TestTable<Excel::RelicDic>(
      {"ID=1 Order=2 MaxLevel=10 RelicPriceGroupID=1", "ID=2 Order=1 MaxLevel=99 RelicPriceGroupID=2"});
  shipped.tables->dic_Relic->DataParsing(*shipped.tables);
  const Excel::Relic* next = skills.GetCurrentOpen_MemorialIndex();
  // Order decides and not the ID: relic 2 has Order=1 and comes first.
  ASSERT_EQ(next->ID, 2);
  skills.OpenNewSkillMemorial(*next);
  skills.OpenNewSkillMemorial(*skills.GetCurrentOpen_MemorialIndex());
  EXPECT_EQ(skills.GetCurrentOpen_MemorialIndex(), nullptr);

  MemorialItem &added = *skills.TryGetValueMemorial(1), &multiplied = *skills.TryGetValueMemorial(2);
  EXPECT_EQ(added.level, -1);
  skills.OpenMemorialEffect(1);
  // At level 1 the adding price is 100 + 1*50 = 150. The multiplying one below is 100 * 2^3 = 800
  // at level 4, and a decrease of 0.1 makes 720 of it.
  EXPECT_EQ(added.GetPassiveUpCost(), 150);
  multiplied.level = 4;
  EXPECT_EQ(multiplied.GetPassiveUpCost(), 800);
  live().AccountState.Set(STATS::AC_MemorialUP_DECREASE, 0.1);
  EXPECT_EQ(multiplied.GetPassiveUpCost(), 720);

  skills.UpdateMemorial(1);  // 135 that nobody has
  EXPECT_EQ(added.level, 1);
  purse(REWARD_TYPE::DIAMOND).AddCost(200, true);
  skills.UpdateMemorial(1);
  EXPECT_EQ(added.level, 2);
  EXPECT_EQ(purse(REWARD_TYPE::DIAMOND).Value(), 65);
  // 10 is the MaxLevel of relic 1, so neither level nor purse may move.
  added.level = 10;
  skills.UpdateMemorial(1);  // costs -1: there is no such level
  EXPECT_EQ(added.level, 10);
  EXPECT_EQ(purse(REWARD_TYPE::DIAMOND).Value(), 65);
}

TEST_F(Bonuses, APartyPassiveTakesShardsAndPointsOrNeither) {
  AccountSkill& skills = *live().accountSkill;
  shipped.tables->dic_PartyPassiveLvUp =
      TestTable<Excel::PartyPassiveLvUpDic>({"ID=1 GroupID=1 SkillLvUp=1 SkillShardCount=5 DrinkCount=3"});
  shipped.tables->dic_PartyPassive = TestTable<Excel::PartyPassiveDic>(
      {"ID=31 OpenGrade=1 MaxLevel=5 LevelUpGroup=1", "ID=32 OpenGrade=4 MaxLevel=5 LevelUpGroup=1"});
  shipped.tables->dic_PartyPassive->DataParsing(*shipped.tables);
  give(REWARD_TYPE::PartyPassive_Piece, 31, 4);
  skills.OpenNewSkillPartyPassive();
  EXPECT_EQ(skills.TryGetValuePartyPassive(32), nullptr);
  skills.OpenPartyPassiveEffect(31);
  PartyPassiveItem& one = *skills.TryGetValuePartyPassive(31);
  EXPECT_EQ(one.level, 0);

  give(REWARD_TYPE::ACCOUNT_LEVEL_POINT, 0, 3);
  skills.UpdatePartyPassive(31);  // a shard is missing
  give(REWARD_TYPE::PartyPassive_Piece, 31, 3);
  // Takes one of the 3 points. The 4 + 3 = 7 shards would now do for the price of 5, but 2 points
  // are not 3.
  purse(REWARD_TYPE::ACCOUNT_LEVEL_POINT).Calculator(1);
  skills.UpdatePartyPassive(31);  // a point is missing: no shards are taken either
  EXPECT_EQ(one.level, 0);
  EXPECT_EQ(*skills.TryGetValue(31), 7);
  purse(REWARD_TYPE::ACCOUNT_LEVEL_POINT).AddCost(1, true);
  skills.UpdatePartyPassive(31);
  EXPECT_EQ(one.level, 1);
  EXPECT_EQ(purse(REWARD_TYPE::ACCOUNT_LEVEL_POINT).Value(), 0);
  skills.UpdatePartyPassive(31);  // there is no second level
  EXPECT_EQ(toJson(skills.GetAllData()), R"({"me":{},"pp":{"31":"1"},"pc":{"31":"2"}})");

  AccountSkill read("accountSkill", fromJson(R"({"me":{"77":"3"},"pp":{"31":1},"pc":{"99":"8"}})").map(), false);
  // Levels come back as texts even when they were stored as numbers. The memorial 77 is dropped,
  // while the shards of 99 are kept without a passive of that id.
  EXPECT_EQ(toJson(read.GetAllData()), R"({"me":{},"pp":{"31":"1"},"pc":{"99":"8"}})");
}

}  // namespace
