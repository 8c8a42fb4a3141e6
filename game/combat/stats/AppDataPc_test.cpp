/*
 * Checks the records of heroes on a live test account: growth, bonuses, flyers, the choice of a
 * skill, the decoy, and what the touch hero borrows. The fixture adds three heroes and empties the
 * bonuses, so each test starts from bare values and sets what it needs. Final values are stored,
 * so the tests run CalcFinalStatus again after changing a hero's bonuses and before comparing.
 */
#include "game/combat/stats/AppDataPc.h"

#include <gtest/gtest.h>

#include "game/battle/BattleRules.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/tables/heroes/Characters.h"

namespace {

using App::Enum::STATS;

struct HeroRecords : testing::Test, TestBelongings {
  HeroRecords() {
    for (int id : {1001, 1002, 1003}) live().characters->AddPC(id, nullptr, false);
    live().charStatus.clear(), live().AccountState = {};
  }
  // The cast checks nothing: the id must belong to a hero of the account whose Tag is an
  // AppDataPc.
  AppDataPc& record(int id) { return static_cast<AppDataPc&>(*hero(id).Tag); }
  void bonus(int id, STATS stat, double value) { live().charStatus[id].Set(stat, value); }
};

TEST_F(HeroRecords, GradeAndLevelMakeAHero) {
  Status_Unit::ClearPow(), Status_Unit::ClearGradePow();  // powers depend on what was asked for before
  hero(1001).OriginGrade = 5, hero(1001).Level = 101;
  record(1001).CalcFinalStatus(0, 0);
  EXPECT_EQ(record(1001).Final_MaxHp(), "609.8512");
}

TEST_F(HeroRecords, ReadsTheAccountsBonusesAnew) {
  AppDataPc& unit = record(1002);
  unit.CalcFinalStatus(0, 0);
  BigIntegerExtend hp = unit.Final_MaxHp(), def = unit.Final_Def();
  // HP gets (1 + 1) * (1 + 0.5) = 3 times its value, defence 1 + 1 = 2 times.
  bonus(1002, STATS::FINAL_MUL_HP, 1), bonus(1002, STATS::ABILITYPASSIVE_HP, 0.5), bonus(1002, STATS::FINAL_MUL_DEF, 1);
  unit.CalcFinalStatus(0, 0);
  EXPECT_EQ(unit.Final_MaxHp(), hp * 3);
  EXPECT_EQ(unit.Final_Def(), def * 2);
  live().charStatus = {};  // as after an aggregation
  unit.CalcFinalStatus(0, 0);
  EXPECT_EQ(unit.Final_MaxHp(), hp);
  // A replaced defence shows at once, without another calculation.
  unit.ReplaceDef(7);
  EXPECT_EQ(unit.Final_Def(), 7);
}

TEST_F(HeroRecords, TheFirstTwoPlacesCannotHitFlyersInTheMainStages) {
  // 1001 and 1002 stand in places 0 and 1, and 1003 behind them. 1000 has no place, so it is
  // refused as well, while PvP does not have the rule.
  struct {
    SceneList mode;
    int id;
    bool can;
  } cases[] = {{SceneList::Scenario_Loop, 1001, false},
               {SceneList::Scenario_Loop, 1002, false},
               {SceneList::Scenario_Loop, 1003, true},
               {SceneList::Scenario_Loop, 1000, false},
               {SceneList::PvP, 1001, true}};
  for (auto& one : cases) {
    BattleRules::SetNow(&BattleRules::Of(one.mode));
    EXPECT_EQ(record(one.id).canAtkAirground(), one.can) << one.id;
  }
}

TEST_F(HeroRecords, ChooseASkillThatThePlayerCanFire) {
  const Excel::Character& row = *hero(1001).PlayerSheet();
  auto isSkill = [](int id) { return Excel::SheetList::Inst->dic_Active->TryGetValue(id)->IsSkill == 1; };
  // The first in the order of the row, not just any with IsSkill 1.
  EXPECT_EQ(hero(1001).activeSkillID, *std::ranges::find_if(row.skill, isSkill));
  // A choice made beforehand must survive the making of a second record.
  hero(1001).activeSkillID = 5;
  AppDataPc again(hero(1001));
  EXPECT_EQ(again.ActiveSkillIdx(), 5);
  EXPECT_EQ(record(2000).SkillSeq.Current(), nullptr);  // the barricade has none
}

TEST_F(HeroRecords, ADecoyStandsStill) {
  AppDataPcDummy decoy(hero(1001));
  decoy.CalcFinalStatus(0, 0);
  record(1001).CalcFinalStatus(0, 0);
  // Until SetMultiplier is called the part is 1, so both have the same HP.
  EXPECT_EQ(decoy.Final_MaxHp(), record(1001).Final_MaxHp());
  decoy.SetMultiplier(0.5f);
  EXPECT_EQ(decoy.Final_MaxHp(), record(1001).Final_MaxHp() * 0.5f);
  // The decoy's own pace and its cap are both 0, so bonuses cannot move it.
  EXPECT_EQ(decoy.Calc_MOVSPD(), 0);
}

TEST_F(HeroRecords, TheTouchHeroLeansOnTheParty) {
  auto& touch = static_cast<AppDataTouchAttack&>(record(1000));
  touch.CalcFinalStatus(0, 0);
  BigIntegerExtend own = touch.Final_ATK();
  EXPECT_EQ(own, touch.Final_Origin_ATK());
  live().AccountState.Set(STATS::AC_TOUCHATTACK_ADDBONUS_ADK, 0.5);
  EXPECT_EQ(touch.Final_ATK(), own);  // until it is worked out anew
  touch.SetAdditionalATK(10);
  // The extra attack is added before the factor, and setting it also takes in the 0.5 from above.
  // With 100 of his own it would be (100 + 10) * 1.5 = 165, of which 65 is shown as added.
  EXPECT_EQ(touch.Final_ATK(), (own + 10) * 1.5f);
  EXPECT_EQ(touch.CalcAdditionATK(), ((own + 10) * 1.5f - own).ToDisplay());
  touch.ReplaceCrit(0.7f);
  EXPECT_EQ(touch.Final_Crit(), 0.7f);

  // Weapons that give hit: 0.3, 0.3 and 0.1.
  auto hits = TestTable<Excel::ArmsPassiveDic>({"ID=1 armIdx=1001 Type=6 Target=1 Base_Value=[0.3] Upgrade_Value=[0]",
                                                "ID=2 armIdx=2001 Type=6 Target=1 Base_Value=[0.1] Upgrade_Value=[0]",
                                                "ID=3 armIdx=3001 Type=6 Target=1 Base_Value=[0.3] Upgrade_Value=[0]"});
  // Replaces whatever stats these weapons carried, so that their hit is known exactly.
  for (int id : {1001, 2001, 3001})
    live().weaponInven->TryGetValue(id)->List = {WeaponItem::WeaponStats(*hits->TryGetValue(id)->rows[0])};
  // The weapons have hit by now, but without a bonus for borrowing nothing is lent.
  EXPECT_EQ(touch.GetSkillAddVal_BorrowMaxHit(), 0);
  bonus(1000, STATS::TouchAttack_BorrowMaxHIT, 1);
  EXPECT_FLOAT_EQ(touch.GetSkillAddVal_BorrowMaxHit(), 0.3f);
  bonus(1000, STATS::TouchAttack_BorrowMax2HIT, 0.5), bonus(1000, STATS::TouchAttack_BorrowMax3HIT, 2);
  // The hits, best first, are 0.3, 0.3 and 0.1, and the parts 1, 0.5 and 2, which makes 0.65.
  EXPECT_FLOAT_EQ(touch.GetSkillAddVal_BorrowMaxHit(), 0.3f + 0.15f + 0.2f);
}

}  // namespace
