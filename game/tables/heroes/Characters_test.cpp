/*
 * Tests the static indices that a parsed character sheet leaves behind, the limits that hold a
 * hero back while another lags, and the values an account level gives. The limit tests build small
 * step tables and change the heroes of one test account between checks, so each check rests on the
 * levels and grades set just before it.
 */
#include "game/tables/heroes/Characters.h"

#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/TestGame.h"
#include "game/tables/sheets/TestTable.h"

namespace Excel {
namespace {

struct Characters : testing::Test, TestGame {};

TEST_F(Characters, TheTouchHeroAndTheBarricadeAreKnownToAll) {
  // CharType 2 marks the rows for the touch hero, CharType 3 the one for the barricade.
  auto characters = TestTable<CharacterDic>({"ID=1000 CharType=2 UnitType=7", "ID=1001 CharType=1 UnitType=1",
                                             "ID=1002 CharType=1 UnitType=1", "ID=1003 CharType=2 UnitType=3",
                                             "ID=2000 CharType=3 UnitType=1000"});
  EXPECT_EQ(CharacterDic::TouchAttackIdx, 1003);  // the last one counts
  EXPECT_EQ(CharacterDic::TouchAttackUnitType, 3);
  EXPECT_EQ(CharacterDic::BarricadeIndex, 2000);
  EXPECT_EQ(CharacterDic::BarricadeUnitType, 1000);
  // The argument is a unit type and the answer a row's ID: 1001 and 1002 share type 1, and type 2
  // has no row, which gives 0.
  EXPECT_EQ(characters->GetUnitType(1), 1001);  // the first one counts
  EXPECT_EQ(characters->GetUnitType(2), 0);

  // A sheet without a touch hero leaves the static value of the sheet before it.
  TestTable<CharacterDic>({"ID=1001 CharType=1"});
  EXPECT_EQ(CharacterDic::TouchAttackIdx, 1003);
}

struct Limits : Characters {
  // Declared before the account, so that the tables outlive it when the fixture is destroyed.
  TestSheets sheets;
  std::unique_ptr<TestAccount> account;

  Limits() {
    sheets.tables->dic_CONST->nCharacter_LevelGaugeValue = 10;
    CharacterDic::BarricadeIndex = 2000;
    account = std::make_unique<TestAccount>();
  }
  void Own(int id, int shownLevel, int grade) {
    ::Character& character = account->Own(id);
    // With a gauge of 10 the stored level is ten times the shown one: shown level 9 is stored as
    // 90.
    character.Level = shownLevel * 10, character.OriginGrade = grade;
  }
};

TEST_F(Limits, NobodyPassesAStepAlone) {
  // The steps do not ascend on purpose. At level 35 the step 30 counts, though the row with 20
  // comes last, so another hero at 29 still locks.
  auto steps =
      TestTable<LvUpLimitDic>({"idx=1 LvLimit_Char=10 LvLimit_CharGrade=4", "idx=2 LvLimit_Char=30 LvLimit_CharGrade=8",
                               "idx=3 LvLimit_Char=20 LvLimit_CharGrade=6"});
  Own(2000, 1, 1);  // the barricade never counts
  struct {
    int level, other;
    bool locked;
  } cases[] = {{5, 1, false},   {9, 1, false},  {10, 9, true},  {10, 10, false}, {25, 19, true},
               {25, 20, false}, {30, 30, true}, {35, 29, true}, {35, 30, false}};
  for (auto& one : cases) {
    Own(1001, one.level, 1);
    Own(1002, one.other, 1);
    EXPECT_EQ(steps->IsLockLevel(account->Own(1001)), one.locked) << one.level << " and " << one.other;
  }
  EXPECT_FALSE(steps->IsLockLevel(90));  // still shown as 9
  // Level 91 is already shown as 10 and reaches the first step, while this hero stays at 9.
  Own(1002, 9, 1);
  EXPECT_TRUE(steps->IsLockLevel(91));

  for (auto& [grade, other, locked] : std::vector<std::tuple<int, int, bool>>{
           {3, 1, false}, {5, 3, true}, {5, 4, false}, {8, 8, true}, {9, 8, false}}) {
    Own(1001, 1, grade);
    Own(1002, 1, other);
    EXPECT_EQ(steps->IsLockGrade(account->Own(1001)), locked) << grade << " and " << other;
  }
  // Without steps there is nothing to wait for.
  EXPECT_FALSE(TestTable<LvUpLimitDic>({})->IsLockLevel(1));
}

TEST_F(Limits, LevelsNobodyUsesYetCountAsTheHighestInUse) {
  auto levels = TestTable<AccountLvDic>({"AccountLevel=1 Use=1 Armsbox_Lv=2 Char_Lv_Max=10",
                                         "AccountLevel=2 Use=1 Armsbox_Lv=3 Char_Lv_Max=20",
                                         "AccountLevel=3 Use=0 Armsbox_Lv=9 Char_Lv_Max=90"});
  (*account)->accountLV->CurrentLV = 3;
  // Level 3 has Use=0, so the row of level 2 answers: a maximum of 20, not 90.
  EXPECT_EQ(levels->PartyLv(), 2);
  EXPECT_EQ(levels->ArmBoxLv(), 3);
  EXPECT_EQ(levels->CharLvMax(), 20);
  (*account)->accountLV->CurrentLV = 0;
  // No row fits level 0; the box then falls back to 1 and the hero maximum to 0.
  EXPECT_EQ(levels->ArmBoxLv(), 1);
  EXPECT_EQ(levels->CharLvMax(), 0);
}

}  // namespace
}  // namespace Excel
