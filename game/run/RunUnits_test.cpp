// Who runs, and whom they meet: what they are worth, and what becomes of a blow.
#include <gtest/gtest.h>

#include "game/battle/party/LeapingHero.h"
#include "game/battle/party/TestParty.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/run/AppDataRun.h"
#include "game/run/RunNpcUnit.h"
#include "game/run/RunPcUnit.h"
#include "game/run/RunTouchAttackUnit.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/RunStages.h"

namespace {

using App::Enum::STATS;

// The id under which the tests add the touch hero to the account and look up his status and Tag.
constexpr int himself = 1000;

// The rules are those of the run scene, so that units made here act as they do in that mode.
struct Runners : testing::Test, TestParty {
  Runners() : TestParty(BattleRules::Of(SceneList::Scenario_Run)) {}

  // Adds him to the account first, because his stats are built from that Character. The frames at
  // the end let the battle take him in before a test goes on.
  RunTouchAttackUnit& Leader() {
    Character& he = *(*account)->characters->AddPC(himself, nullptr, false);
    auto& unit = *BaseUnit::CreateObject<RunTouchAttackUnit>(himself, *battle);
    unit.Init(std::make_shared<AppDataTouchAttack>(he), *battle, true);
    unit.setBaseState(UNIT_STATE::IDLE);
    unit.SetPosition({0, -2.7f, 0});
    frames();
    return unit;
  }
  template <class T = RunNpcUnit>
  T& Monster(float x) {
    // The null stands where an area's row would be, so this monster has plain stats.
    auto& monster = *BaseUnit::CreateObject<T>(10103, *battle);
    monster.Init(std::make_shared<AppDataRunNPC>(nullptr, 10103, 1.f), *battle, true);
    monster.SetPosition({x, -2, 0});
    frames();
    return monster;
  }
  // Writes into the loaded table itself, so it has to come before the heroes whose stats are built
  // from that row.
  void Row(int id, float attack) {
    auto& row = const_cast<Excel::Character&>((*sheets.tables->dic_Character)[id]);
    row.ATKAmount = attack;
  }
};

// The area has rows for stages 1 and 4, and stage 7 must get the one of stage 4: the extra 0.2 of
// DOD shows it. Atk=0 must leave the attack as it is, and 96.9 must give the same attack as 96.
TEST_F(Runners, AMonsterHasTheTemperOfItsArea) {
  sheets.tables->dic_StageData_AreaStat_S2 = TestTable<Excel::StageData_AreaStat_S2Dic>(
      {"idx=1 Area=3 Stage=1 HP=9", "idx=2 Area=3 Stage=4 HP=1.5 Atk=0 DOD=0.2"});
  (*account)->AccountState = {};
  (*account)->AccountState.Set(STATS::AC_STAGE_MONSTER_HP_MINUS, 0.1);
  auto& tempers = *sheets.tables->dic_StageData_AreaStat_S2;
  // An area without rows gives null, which AppDataRunNPC takes as no temper.
  EXPECT_EQ(tempers.Of(2, 9), nullptr);
  Status_Unit::ClearPow();
  AppDataRunNPC monster(tempers.Of(3, 7), 10103, 96.9f), plain(nullptr, 10103, 96);
  monster.CalcFinalStatus(0, 0), plain.CalcFinalStatus(0, 0);
  EXPECT_EQ(monster.Final_MaxHp(), "32039.8242");
  EXPECT_EQ(monster.Final_ATK(), plain.Final_ATK());
  EXPECT_FLOAT_EQ(monster.Final_DOD(), plain.Final_DOD() + 0.2f);
}

// Alone he has 1000.5 * 1.2 = 1200.6, so the 0.15 counts for nothing without a lender. With one,
// the share is 0.1 + 0.15 + 0.07, the last from the passive at level 3 (0.05 + 2 * 0.01). That
// makes (1000.5 + 2345.6 * 0.32) * 1.2 = 2101.3104.
TEST_F(Runners, FiveWhoStayBehindMakeTheTouchHeroStrong) {
  Row(himself, 1000.5f), Row(1001, 2345.6f);
  sheets.tables->dic_Passive = TestTable<Excel::PassiveDic>({"ID=10011 Type=219 Parameter=[0.05,0.01]"});
  (*account)->AccountState = {};
  (*account)->AccountState.Set(STATS::AC_TOUCHATTACK_ADDBONUS_ADK, 0.2);
  RunTouchAttackUnit& hero = Leader();
  (*account)->characters->TryGetValue(himself)->OriginGrade = 0;
  (*account)->charStatus[himself] = {};
  (*account)->charStatus[himself].Set(STATS::TouchAttack_IncreaseAtk, 0.15);
  // Changes to the account reach him only when his stats are applied again, hence the same call
  // after each step below.
  hero.ApplyGameStats();
  EXPECT_NEAR(hero.Data().Final_ATK().ToFloat(), 1200.6, 0.01);
  BigIntegerExtend alone = hero.MaxHP();
  EXPECT_EQ(hero.NowHP, alone);

  Character& lender = *(*account)->characters->AddPC(1001, nullptr, false);
  (*account)->charStatus[1001] = {};
  lender.OriginGrade = 0;
  lender.passive["10011"] = 3;
  lender.SetPos_S2_Ability(0);
  // The lender's own figures have to be worked out before a share of them is taken.
  lender.Tag->CalcFinalStatus(0, 0);
  hero.ApplyGameStats();
  EXPECT_NEAR(hero.Data().Final_ATK().ToFloat(), 2101.3104, 0.01);
  auto& shown = *(*account)->characters->TryGetValue(himself)->Tag;
  shown.CalcFinalStatus(0, 0);
  EXPECT_EQ(shown.Final_ATK(), hero.Data().Final_ATK()) << "screens show what he strikes with";

  // Of his health a plain tenth is lent: neither the 0.15 nor the passive raises it.
  lender.SetPos_S2_Ability(2);  // his health instead
  hero.ApplyGameStats();
  EXPECT_EQ(hero.MaxHP(), alone + lender.Tag->Final_MaxHp() * 0.1f);
  EXPECT_EQ(hero.NowHP, alone) << "a higher one fills nothing";
  lender.SetPos_S2_Ability(-1);
  // Filled up to the higher maximum first, so that losing the lender has something to cut: current
  // health must come down with the maximum.
  hero.setNowHp(hero.MaxHP());
  hero.ApplyGameStats();
  EXPECT_EQ(hero.NowHP, alone);
}

// The push starts late: nothing has moved after 0.05 s, about 1.42 of 3 is done after 0.2 s, and
// all of it after 0.6 s. In the second round the monster dies before the push has begun, and must
// still travel the same way.
TEST_F(Runners, AHeavyBlowThrowsBackAlsoTheDead) {
  struct Still : RunNpcUnit {
    bool CheckDelayTime() override { return true; }
  };
  RunTouchAttackUnit& hero = Leader();
  hero.SetPosition({-60, -2, 0});
  for (bool dies : {false, true}) {
    auto& monster = Monster<Still>(10);
    EffectTarget push;
    // Equal bounds leave nothing to chance, so the distance can be checked exactly.
    push.knockBackMin = push.knockBackMax = 3;
    monster.DisplayOnDamaged(1, false, false, hero, push, false);
    auto way = [&] { return monster.MainTF().position().x - 10; };
    Pass(0.05);
    EXPECT_NEAR(way(), 0, 1e-3);
    if (dies) monster.SetUnitDieStatus();
    Pass(0.15);
    EXPECT_NEAR(way(), 1.42, 0.02) << dies;
    Pass(0.4);
    EXPECT_FLOAT_EQ(way(), 3) << dies;
    // Taken out, so that the next round has only its own monster in the field.
    battle->DelUnit(monster);
  }
}

TEST_F(Runners, NothingHurtsAPartyHero) {
  Leader();
  auto& hero = Stand<RunPcUnit>(1002);
  BigIntegerExtend hp = hero.NowHP;
  // Ten times his health in one blow, so that even a small part of it getting through would show.
  hero.DisplayOnDamaged(hp * 10, false, false, Monster(40), {}, false);
  EXPECT_EQ(hero.NowHP, hp);
  EXPECT_FALSE(hero.isDieUnit);
}

/// The touch hero waits for the answer: without it the passive would take no effect.
TEST_F(Runners, APassiveIsAnsweredOnceHoweverItEnds) {
  // The counts add up over the test, so a second answer to one call would break the next check.
  // The three ends are: carried out, broken off by distance, and terminated in the middle.
  Leader();
  auto& hero = Stand<RunPcUnit>(1002);
  constexpr auto called = GameEventType::S2_ActivateSkill, answered = GameEventType::S2_ActivateSkill_Callback;
  auto call = [&] { GameEventSubject::SendGameEvent(called, 1002); };
  call();
  Pass(2);
  EXPECT_EQ(Times(answered), 1);
  call();
  Pass(0.1);
  hero.SetPosition({-200, -2, 0});  // out of the picture: he lets go, and runs
  Pass(0.2);
  EXPECT_EQ(Times(answered), 2);
  call();
  hero.SetTerminated();
  // No time passes before this check: the answer has to be sent within SetTerminated itself.
  EXPECT_EQ(Times(answered), 3);
}

/// One of them heals the touch hero, another makes his skills come sooner.
TEST_F(Runners, ABlowBecomesAnother) {
  RunTouchAttackUnit& leader = Leader();
  // At half health there is room to heal, and the later check wants at least 0.04 of the maximum
  // given back.
  leader.setNowHp(leader.MaxHP() * 0.5f);
  auto& monster = Monster(6);
  // With so much health it outlives both waits, and there is somebody to hit all the time.
  monster.SetMaxHP(1e9), monster.setNowHp(1e9);
  for (int id : {1001, 1011}) {
    // The row is changed in the table, to a rate of 1, so that the test need not wait for luck.
    // The skill set below is 105001 for hero 1001 and 105011 for 1011.
    const_cast<Excel::ActiveinPassive*>(sheets.tables->dic_ActiveinPassive->GetPassive3Sheet(id + 200, 1))->ActiveRate =
        1;
    (*account)->characters->AddPC(id, nullptr, false)->active[std::to_string(id + 104000)] = 1;
    Stand<RunPcUnit>(id);
  }
  EXPECT_TRUE(Within(8, [&] { return leader.HpShare() > 0.54; }));
  EXPECT_TRUE(Within(8, [&] { return Times(GameEventType::TOUCHATTACK_DECREASE_SKILL_COOLTIME) > 0; }));
}

/// Only scripts have him leap here.
TEST_F(Runners, WhoeverLeapsIsBackWhenHeDies) {
  Leader();
  auto& hero = Stand<LeapingHero<RunPcUnit>>(1008);
  Monster(6);
  Pass(0.5);  // whoever has just come is spared
  Vec3 place = hero.TargetPosition;
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL, 1008, false);
  // The checks after this mean nothing unless he has really left, so the test stops here if he has
  // not.
  ASSERT_TRUE(Within(5, [&] { return hero.goUnit->position().x > 3; }));
  // His place in the party stays where it was while his figure is away. That is what brings him
  // back.
  EXPECT_EQ(hero.TargetPosition, place);
  hero.SetUnitDieStatus();
  Pass(0.1);
  EXPECT_EQ(hero.goUnit->position().x, 0);
  // Dying must also end the skill, once, for those who wait for its end.
  EXPECT_EQ(Times(GameEventType::PC_UNIT_USE_SKILL_ATTACK_END), 1);
}

// The time is the third entry of Value. Without a sheet, or with only two entries, it is 60; with
// {1, 2, 15} it is 15.
TEST_F(Runners, APassiveWithoutACoolTimeHasTheUsualOne) {
  RunPcUnit::Passive4th passive;
  EXPECT_FLOAT_EQ(passive.cooldownTime(), 60);
  Excel::ActiveinPassive row{};
  row.Value = {1, 2};
  passive.sheet = &row;
  EXPECT_FLOAT_EQ(passive.cooldownTime(), 60);
  row.Value.push_back(15);
  EXPECT_FLOAT_EQ(passive.cooldownTime(), 15);
}

}  // namespace
