/*
 * Checks the stat formulas with rows and bonuses given by each test, then far levels and the
 * errors for missing table rows. The fixture publishes tables in which it sets only the grade
 * constant; a test that needs characters, monsters or buffs makes its own rows. Tables, kept
 * powers and game mode are global, so the fixture's destructor resets them for the next test.
 */
#include <gtest/gtest.h>

#include "game/combat/stats/TestUnit.h"
#include "game/core/GameManager.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/Monsters.h"

namespace {

using App::Enum::STATS;

struct StatusUnit : testing::Test {
  std::shared_ptr<Excel::SheetList> tables = std::make_shared<Excel::SheetList>();

  StatusUnit() {
    tables->dic_CONST = std::make_shared<Excel::CONSTDic>();
    // Grade 2 thus multiplies HP, attack and defence by 1.21.
    tables->dic_CONST->CHAR_GRADEUP_INC_PAR1 = 1.1f;
    Excel::SheetList::Publish(tables);
  }
  ~StatusUnit() override {
    Excel::SheetList::Publish(nullptr);
    Status_Unit::ClearPow();
    GameManager::Mode = SceneList::Logo;
  }
};

// The three main stats have different rows, growths and bonuses, so a mix-up between them shows in
// the result. Defence has no flat bonus of its own and shows that ADDBONUS_ADH works alone.
TEST_F(StatusUnit, EveryFinalValue) {
  TestUnit unit({.HP = 100,
                 .ATK = 10,
                 .DEF = 50,
                 .CRIT = 0.1f,
                 .CPOW = 1.5f,
                 .HIT = 0.9f,
                 .DOD = 0.05f,
                 .ATTSPEED = 1,
                 .MOVSPD = 2,
                 .HP_inc = 1.1f,
                 .ATT_inc = 1.2f,
                 .DEF_inc = 1.5f,
                 .grade = 2},
                {{STATS::BASE_HP, 20},
                 {STATS::HP, 0.5},
                 {STATS::ADDBONUS_HP, 0.1},
                 {STATS::BASE_ATK, 5},
                 {STATS::ATK, 1},
                 {STATS::ADDBONUS_ADK, 0.2},
                 {STATS::BASE_DEF, 10},
                 {STATS::DEF, 0.25},
                 {STATS::ADDBONUS_ADH, 0.05},
                 {STATS::LEVEL_UP, 1},
                 {STATS::CRIT, 0.2},
                 {STATS::TRANSCENDENCE_LV_UP, 1},
                 {STATS::EVD_CRIT, 0.03},
                 {STATS::CPOW, 0.5},
                 {STATS::CPOW_DEF, 0.4},
                 {STATS::HIT, 0.05},
                 {STATS::DOD, 0.1},
                 {STATS::ATTSPEED, 0.5},
                 {STATS::MOVSPD, 0.25}});
  unit.Now(2);  // with both bonuses it is level 4: three steps of growth

  // 120 * 1.21 * 1.331 = 193.2612, and of that 0.5, and then 0.15 more; each product is cut to four digits.
  EXPECT_EQ(unit.Final_MaxHp(), "318.8809");
  EXPECT_EQ(unit.Final_ATK(), "70.5672");   // 15 * 1.21 * 1.728 = 31.3632; 1 and 0.25 more
  EXPECT_EQ(unit.Final_Def(), "318.5324");  // 60 * 1.21 * 3.375 = 245.025; 0.25 and 0.05 more
  struct {
    const char* name;
    float value, expected;
  } rates[] = {{"CRIT", unit.Final_Crit(), 0.3f},
               {"EVDCRIT", unit.Final_EVDCRIT(), 0.03f},
               {"CPOW", unit.Final_CPOW(), 2},
               {"CPOWDEF", unit.Final_CPOWDEF(), 0.4f},
               {"HIT", unit.Final_HIT(), 0.95f},
               {"DOD", unit.Final_DOD(), 0.15f},
               {"ATTSPEED", unit.Final_ATTSPEED(), 1.5f},
               {"MOVSPD", unit.Final_MOVSPD(), 2.5f}};
  for (auto& rate : rates) EXPECT_FLOAT_EQ(rate.value, rate.expected) << rate.name;

  // The Calc_ methods take the level with its bonuses, so 4 is passed where Now got 2. 193.2612 *
  // 0.15 is 28.98918, cut to 28.9891, which makes 222.2503.
  EXPECT_EQ(unit.Calc_MaxHp(4, 2, true), "222.2503");  // without the 0.5, but with the 0.15
  EXPECT_EQ(unit.Calc_LvGradeMaxHp(4, 2), "193.2612");
}

// Tells apart three kinds of floor: CRIT has the row's value before the buffs, HIT has 0 before
// them, and CPOW has 0 behind them.
TEST_F(StatusUnit, FloorsStandBeforeOrBehindTheBuffs) {
  auto buffs = TestTable<Excel::BuffDic>({"Index=1 Type=1 Stat_Type=6 Apply_Calc=2 Apply_Value=-0.25 Apply_Time=9",
                                          "Index=2 Type=1 Stat_Type=5 Apply_Calc=2 Apply_Value=-0.75 Apply_Time=9"});
  TestUnit unit({.CRIT = 0.1f, .CPOW = 1.5f, .HIT = 0.2f},
                {{STATS::CRIT, -0.5}, {STATS::CPOW, -1}, {STATS::HIT, -0.5}});
  unit.Now();
  // 0.1 - 0.5 would be -0.4, so the row's value is taken.
  EXPECT_FLOAT_EQ(unit.Final_Crit(), 0.1f);  // never below the row's
  EXPECT_FLOAT_EQ(unit.Final_CPOW(), 0.5f);
  // 0.2 - 0.5 is -0.3, which is raised to 0 even without a buff.
  EXPECT_FLOAT_EQ(unit.Final_HIT(), 0);
  for (auto& buff : buffs->Values()) unit.Buffs.AddBuf(buff, 1, nullptr, nullptr);
  // Adding a buff leaves the stored final values as they are; they have to be worked out again.
  unit.Now();
  // 0.5 - 0.75 is -0.25, and the floor behind the buffs lifts it to 0.
  EXPECT_FLOAT_EQ(unit.Final_CPOW(), 0);
  // The floor has already made this 0 when the buff takes 0.25 away, so the result stays negative.
  EXPECT_FLOAT_EQ(unit.Final_HIT(), -0.25f);
}

// An attack speed of 2.5 is cut to 2 in Scenario_Loop but stays in Scenario_Run, where the bound
// is 3. The bounds of the movement speed are the same in both modes.
TEST_F(StatusUnit, OnlyHeroesAreClamped) {
  auto heroes = TestTable<Excel::CharacterDic>(
      {"ID=1 Min_ATTSPEED=0.5 Max_ATTSPEED=2 Max_ATTSPEED_S2=3 Min_MOVSPD=1 Max_MOVSPD=4"});
  struct {
    SceneList mode;
    bool hero;
    float attack, move, finalAttack, finalMove;
  } cases[] = {
      {SceneList::Scenario_Loop, true, 2.5f, 5, 2, 4}, {SceneList::Scenario_Run, true, 2.5f, 5, 2.5f, 4},
      {SceneList::Scenario_Run, true, 3.5f, 2, 3, 2},  {SceneList::Scenario_Loop, true, 0.1f, 0.1f, 0.5f, 1},
      {SceneList::Scenario_Loop, false, 9, 9, 9, 9},
  };
  for (auto& one : cases) {
    GameManager::Mode = one.mode;
    TestUnit unit({.ATTSPEED = one.attack, .MOVSPD = one.move});
    // The row pointer alone makes the unit a hero for the clamping; its speeds still come from the
    // test's own row.
    if (one.hero) unit.PlayerSheet = &(*heroes)[1];
    unit.Now();
    EXPECT_FLOAT_EQ(unit.Final_ATTSPEED(), one.finalAttack);
    EXPECT_FLOAT_EQ(unit.Final_MOVSPD(), one.finalMove);
  }
}

TEST_F(StatusUnit, FarLevelsAndOtherStats) {
  TestUnit unit({.HP_inc = 1.01f});
  BigIntegerExtend block = Status_Unit::GetPow(1.01f, 20000), rest = Status_Unit::GetPow(1.01f, 5000);
  // 45000 steps are two blocks of 20000 and a rest of 5000. The factors stand in the order in
  // which the code multiplies, since products are cut and another order could end in other digits.
  EXPECT_EQ(Status_Unit::calculateByLevel(3, 45000, unit, STATS::HP), BigIntegerExtend(3) * block * block * rest);
  EXPECT_EQ(Status_Unit::calculateByLevel(3, 5, unit, STATS::CRIT), 0);
}

TEST_F(StatusUnit, SaysWhatIsMissing) {
  // The fixture has published the tables already, but the constructor reads them through
  // SheetList::Inst when a record is made, so rows set here are still found.
  tables->dic_Monster = TestTable<Excel::MonsterDic>({"ID=7 Ani=70"});
  tables->dic_Character = TestTable<Excel::CharacterDic>({});
  tables->dic_Ani = TestTable<Excel::AniDic>({});
  struct {
    int idx;
    // The constructor looks for the row before the animations. Monster 7 has a row, so its message
    // names the missing animation 70 and not the monster.
    bool isMonster;
    const char* text;
  } cases[] = {{8, true, "idx:8. 존재하지 않는 몬스터 인덱스 입니다"},
               {8, false, "idx:8. 존재하지 않는 케릭터 인덱스 입니다"},
               {7, true, "idx:70. 애니메이션 인덱스를 찾을 수 없습니다"}};
  // The try block is the body of the loop, so an expected exception ends one case and the next
  // still runs.
  for (auto& one : cases) try {
      TestUnit unit(one.idx, one.isMonster);
      // Reached only when the constructor did not throw.
      ADD_FAILURE() << one.text;
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), one.text);
    }
}

}  // namespace
