/*
 * Checks that the kept answers follow the sheets: events are grouped by key, unknown effects are
 * dropped, and after ClearList the answers come from the tables then in place.
 */
#include "game/tables/sheets/TableExtension.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/core/TestGame.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/Monsters.h"

namespace {

using testing::ElementsAre;
using testing::Pointee;

struct Lookups : testing::Test, TestGame {
  TestSheets sheets;
};

TEST_F(Lookups, SoundsOfAKeyStandInTheOrderOfTheSheet) {
  // The second name is empty, so its event is dropped; the fifth has no event beside it, so "end"
  // is not found.
  auto looks = TestTable<Excel::AniDic>({"Idx=1 KeyName=[hit,,step,hit,end] KeyEvent=[Slash,Nothing,Boot,Thump]"});
  auto& row = (*looks)[1];
  EXPECT_THAT(TableExtension::TryGetValue(row, "hit"), Pointee(ElementsAre("Slash", "Thump")));
  EXPECT_THAT(TableExtension::TryGetValue(row, "step"), Pointee(ElementsAre("Boot")));
  EXPECT_EQ(TableExtension::TryGetValue(row, ""), nullptr);
  EXPECT_EQ(TableExtension::TryGetValue(row, "end"), nullptr);
}

TEST_F(Lookups, EffectsOfBlowsComeFromThePresentTables) {
  // Effect 10 does not exist, so monster 1000 has one effect left and the draw is certain, while
  // monster 1001 has none.
  sheets.tables->dic_Effects = TestTable<Excel::EffectsDic>({"Idx=11 Prefab=Straw"});
  auto monsters = TestTable<Excel::MonsterDic>({"ID=1000 DamagedEffect=[10,11]", "ID=1001 DamagedEffect=[10]"});
  auto heroes = TestTable<Excel::CharacterDic>({"ID=1000 DamagedEffect=[12]"});
  EXPECT_EQ(TableExtension::TryGetValue((*monsters)[1000])->Prefab, "Straw");
  EXPECT_EQ(TableExtension::TryGetValue((*monsters)[1001]), nullptr);
  EXPECT_EQ(TableExtension::TryGetValue((*heroes)[1000]), nullptr);  // a hero and a monster may share their number

  sheets.tables->dic_Effects = TestTable<Excel::EffectsDic>({"Idx=12 Prefab=Sparks"});
  // Without this the monster's entry would still point into the replaced table, and the hero's
  // empty entry would hide effect 12.
  TableExtension::ClearList();
  EXPECT_EQ(TableExtension::TryGetValue((*monsters)[1000]), nullptr);
  EXPECT_EQ(TableExtension::TryGetValue((*heroes)[1000])->Prefab, "Sparks");
}

}  // namespace
