/*
 * Checks how passives, party passives and relics are linked to the rows they refer to, and how an
 * effect grows with its level. The tests put small tables into the fixture's sheet list and hand
 * it to DataParsing, which looks up references there. Some IDs are missing on purpose, to show
 * which gaps are skipped and which one stops the load.
 */
#include "game/tables/heroes/Passives.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/core/TestGame.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TestTable.h"

namespace Excel {
namespace {

using testing::ElementsAre;
using testing::Field;

struct Linked : testing::Test, TestGame {
  SheetList sheets;
};

TEST_F(Linked, PassivesByTheirHero) {
  sheets.dic_Character = TestTable<CharacterDic>({"ID=1001", "ID=1002"});
  // Row 6 names no OpenGrade and comes first. The others share grade 2, so 3 leads with the
  // smaller MaxLevel, and 4 and 5 differ only by ID.
  auto passives =
      TestTable<PassiveDic>({"ID=5 charIdx=1001 OpenGrade=2 MaxLevel=9", "ID=4 charIdx=1001 OpenGrade=2 MaxLevel=9",
                             "ID=3 charIdx=1001 OpenGrade=2 MaxLevel=8", "ID=6 charIdx=1001", "ID=7 charIdx=9"});
  passives->DataParsing(sheets);
  EXPECT_THAT(passives->PassiveList[1001], ElementsAre(Field(&Passive::ID, 6), Field(&Passive::ID, 3),
                                                       Field(&Passive::ID, 4), Field(&Passive::ID, 5)));
  // Hero 1002 has no passive and hero 9 is unknown, so neither gets an entry; the row of hero 9
  // still stays in the table.
  EXPECT_EQ(passives->PassiveList.size(), 1u);
  EXPECT_TRUE(passives->ContainsKey(7));
}

TEST_F(Linked, PartyPassivesWithEffectsAndPrices) {
  sheets.dic_PartyPassiveData = TestTable<PartyPassiveDataDic>({"ID=1", "ID=2"});
  sheets.dic_PartyPassiveLvUp =
      TestTable<PartyPassiveLvUpDic>({"ID=1 GroupID=5 SkillLvUp=2", "ID=2 GroupID=5 SkillLvUp=1",
                                      "ID=3 GroupID=6 SkillLvUp=3", "ID=4 GroupID=5 SkillLvUp=3"});
  auto passives = TestTable<PartyPassiveDic>(
      {"ID=9 Sorting=1 OpenGrade=4", "ID=8 Sorting=2 MaxLevel=3 LevelUpGroup=5 PassiveDataIndex=[2,7,1]",
       "ID=7 Sorting=3 OpenGrade=9", "ID=6 Sorting=3 OpenGrade=1", "ID=5 Sorting=1 OpenGrade=4"});
  passives->DataParsing(sheets);
  // Sorting 3 comes first, with 6 opening before 7, then 8 with Sorting 2. 5 and 9 share Sorting
  // and grade, so the ID decides.
  EXPECT_THAT(passives->AllKeyList, ElementsAre(6, 7, 8, 5, 9));
  EXPECT_THAT(passives->TopKeyList, ElementsAre(9, 5));  // in the order of the sheet
  EXPECT_THAT(passives->ScrollKeyList, ElementsAre(6, 7, 8));

  const PartyPassive& linked = (*passives)[8];
  // Effect 7 does not exist and is skipped; the rest keep the order of PassiveDataIndex.
  EXPECT_THAT(linked.PassiveData, ElementsAre(Field(&PartyPassiveData::ID, 2), Field(&PartyPassiveData::ID, 1)));
  // The step up from level 0 is priced by the row for level 1, which is not the first in the
  // sheet.
  EXPECT_EQ(linked.GetCost(0)->ID, 2);
  EXPECT_EQ(linked.GetCost(2)->ID, 4);
  EXPECT_EQ(linked.GetCost(3), nullptr);
}

TEST_F(Linked, AnEffectGrowsInSegments) {
  auto effects =
      TestTable<PartyPassiveDataDic>({"ID=1 ParameterBase=10 ParameterValue=[3,2] ParameterAdd=[1.5,2]",
                                      "ID=2 ParameterBase=5 ParameterValue=[3] ParameterAdd=[2] contains=1"});
  // Two steps of 1.5 lead from 10 to 13, one of 2 to 15, and then the growth is used up.
  for (int level = 0; float expected : {10.f, 11.5f, 13.f, 15.f, 15.f, 15.f})
    EXPECT_EQ((*effects)[1].GetParameter(level++), expected) << level;
  // With contains set the steps multiply: 5 doubles twice to 20 and stays there.
  for (int level = 0; float expected : {5.f, 10.f, 20.f, 20.f})
    EXPECT_EQ((*effects)[2].GetParameter(level++), expected) << level;
}

TEST_F(Linked, RelicsNeedAPrice) {
  sheets.dic_RelicData = TestTable<RelicDataDic>({"Idx=5", "Idx=7"});
  sheets.dic_RelicLvUp = TestTable<RelicLvUpDic>({"LvupID=1"});
  auto relics = TestTable<RelicDic>({"ID=30 Order=2 RelicPriceGroupID=1 DataIdx=[5,6,7]",
                                     "ID=20 Order=1 RelicPriceGroupID=1", "ID=10 Order=1 RelicPriceGroupID=1"});
  relics->DataParsing(sheets);
  EXPECT_THAT(relics->AllKeyList, ElementsAre(10, 20, 30));
  // Step follows the sheet, not the shown order: 30 is the first row, though it is shown last.
  EXPECT_EQ((*relics)[30].Step, 0);
  EXPECT_EQ((*relics)[10].Step, 2);
  EXPECT_EQ((*relics)[10].relicLvUp->LvupID, 1);
  EXPECT_THAT((*relics)[30].relicDatas, ElementsAre(Field(&RelicData::Idx, 5), Field(&RelicData::Idx, 7)));

  try {
    TestTable<RelicDic>({"ID=1 RelicPriceGroupID=1", "ID=2 RelicPriceGroupID=8"})->DataParsing(sheets);
    FAIL();
  } catch (const SheetError& error) {
    // The message ends with the relic's ID and the missing price group; the row counts from 1.
    EXPECT_EQ(error.problem, "렐릭 레벨업 정보가 존재하지 않습니다: 2 - 8");
    EXPECT_EQ(error.row, 2u);
  }
}

}  // namespace
}  // namespace Excel
