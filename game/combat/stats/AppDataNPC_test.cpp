/*
 * Makes monster records for given levels and compares their final values with expected figures.
 * Each test first puts rows into the sheets or bonuses into the account, then makes the monster,
 * then runs CalcFinalStatus through Now, and reads the Final_ values after that. The first test
 * leaves the shipped rows in place, while the others swap the monster sheet for a single row with
 * ID 7.
 */
#include "game/combat/stats/AppDataNPC.h"

#include <gtest/gtest.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/stages/StageData.h"

namespace {

using App::Enum::STATS;

struct MonsterRecords : testing::Test, TestBelongings {
  MonsterRecords() { live().AccountState = {}; }
  /// Row by row: HP 100, attack 10, defence 4; growing by nothing.
  void Sheet(std::string_view more = "") {
    // Growth is a factor, so an inc of 1 keeps 100, 10 and 4 at any level. The text in more joins
    // this same row and adds columns to it.
    shipped.tables->dic_Monster = TestTable<Excel::MonsterDic>({fmt::format(
        "ID=7 Ani=10101 HP=100 ATK=10 DEF=4 HIT=1 DOD=0.5 ATTSPEED=2 MOVSPD=3 HP_inc=1 ATT_inc=1 DEF_inc=1{}", more)});
  }
  static void Now(AppDataNPC& monster) { monster.CalcFinalStatus(0, 0); }
};

TEST_F(MonsterRecords, OfTheShippedSheets) {
  Status_Unit::ClearPow();
  for (auto [level, hp] : {std::pair(1, "42"), {10, "69.762"}, {50, "665.343"}}) {
    // The level comes in with a fraction, such as 10.9, and must still give the HP of level 10.
    AppDataNPC monster(10101, float(level) + 0.9f);
    Now(monster);
    EXPECT_EQ(monster.Final_MaxHp(), hp) << level;
  }
}

TEST_F(MonsterRecords, HitAndDodgeGrowFromALevelOn) {
  Sheet(" HIT_inc_start_Lv=5 HIT_inc=0.1 DOD_inc=0.2");
  // Growth counts from level 5, which itself adds nothing. At 7, two steps give hit 1 + 2 * 0.1 =
  // 1.2 and dodge 0.5 + 2 * 0.2 = 0.9.
  for (auto [level, hit, dodge] : {std::tuple(4, 1.f, 0.5f), {5, 1.f, 0.5f}, {7, 1.2f, 0.9f}}) {
    AppDataNPC monster(7, float(level));
    Now(monster);
    EXPECT_FLOAT_EQ(monster.Final_HIT(), hit) << level;
    EXPECT_FLOAT_EQ(monster.Final_DOD(), dodge) << level;
  }
}

TEST_F(MonsterRecords, TheStageStrengthensAllAndTheAccountWeakensThoseOfTheMainStages) {
  Sheet(" isBoss=2");
  live().loopStageNum->CurrentStage = 12;
  // Stage 12 takes the row of stage 10, the last one begun. A multiplier or divisor of 0 leaves
  // the value as it is: HP 100 * 3 / 2 = 150, attack 10 * 5 = 50, defence 4 / 4 = 1.
  shipped.tables->dic_StageData_StatBonus = TestTable<Excel::StageData_StatBonusDic>(
      {"Stage=10 HP_Multi=3 HP_Div=2 ATK_Multi=5 ATK_Div=0.0 DEF_Multi=0 DEF_Div=4", "Stage=13 HP_Multi=9"});
  // Of these, the second is expected to count: it has Type 1 and comes before the other of its
  // kind. Its 2 takes the attack from 50 to 100, and HP stays at 150.
  shipped.tables->dic_StageBossBuffData = TestTable<Excel::StageBossBuffDataDic>(
      {"idx=1 Type=3 StageID=12 BossHP_Multi=7", "idx=2 Type=1 StageID=12 BossHP_Multi=2",
       "idx=3 Type=1 StageID=12 BossHP_Multi=9"});
  StatusDetail& account = live().AccountState;
  account.Set(STATS::AC_STAGE_MONSTER_HP_MINUS, 0.1), account.Set(STATS::AC_STAGE_MONSTER_ATK_MINUS, 0.2);
  account.Set(STATS::AC_STAGE_MONSTER_DOD_DECREASE, 0.1), account.Set(STATS::AC_STAGE_MONSTER_ATTSPEED_DECREASE, 0.25);
  account.Set(STATS::AC_STAGE_MONSTER_MOVESPD_MINUS, 0.5);

  AppDataNPC ofStage(7, 1), ofKingdom(AppDataNPC::Rates{.HIT = 0.5f, .CRIT = 0.25f, .CPOW = 2, .DOD = 0.1f}, 7, 1);
  // For ofStage the account's cuts follow: HP 150 * 0.9 = 135, attack 100 * 0.8 = 80, dodge 0.5 -
  // 0.1 = 0.4, pace 2 * 0.75 = 1.5. For ofKingdom the Rates are added instead: hit 1 + 0.5, dodge
  // 0.5 + 0.1.
  struct {
    AppDataNPC& monster;
    BigIntegerExtend hp, atk, def;
    float hit, dodge, pace;
  } cases[] = {{ofStage, 135, 80, 1, 1, 0.4f, 1.5f}, {ofKingdom, 150, 100, 1, 1.5f, 0.6f, 2}};
  for (auto& one : cases) {
    Now(one.monster);
    EXPECT_EQ(one.monster.Final_MaxHp(), one.hp);
    EXPECT_EQ(one.monster.Final_ATK(), one.atk);  // the boss strikes twice as hard
    EXPECT_EQ(one.monster.Final_Def(), one.def);
    EXPECT_FLOAT_EQ(one.monster.Final_HIT(), one.hit);
    EXPECT_FLOAT_EQ(one.monster.Final_DOD(), one.dodge);
    EXPECT_FLOAT_EQ(one.monster.Final_ATTSPEED(), one.pace);
    EXPECT_FLOAT_EQ(one.monster.Final_MOVSPD(), 3);
    // Run twice because the cut must start from 3 each time. Cutting the last result again would
    // give 0.75.
    for (int i = 0; i < 2; i++) one.monster.RecalcMoveSpd();
    EXPECT_FLOAT_EQ(one.monster.Final_MOVSPD(), 1.5f);
  }
}

}  // namespace
