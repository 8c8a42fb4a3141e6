/*
 * Checks how fighters lose and regain HP, die, choose whom to strike or walk to, and hold on to a
 * state. The fixture stands units in a test battle with rows that each test gives, and sends
 * damage through DisplayOnDamaged. Targets are handed straight to FindThreadTarget, as if a search
 * had just answered, and the tests then read state, HP and goal from the unit.
 */
#include "game/battle/units/GameUnit.h"

#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/battle/TestBattle.h"
#include "game/battle/units/AppUnitNPC.h"
#include "game/core/TestGame.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/TestQuests.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ShippedSheets.h"

namespace {

using STATS = App::Enum::STATS;
constexpr auto anyMonster = UNIT_GENERIC::NPC_UNIT;

/// Fighters without looks, whose rows are what the test says.
struct Field : testing::Test, TestGame {
  ShippedSheets sheets;
  TestAccount account;
  TestBattle& battle = TestBattle::Begin(world);
  BattleRules rules;
  Excel::Ani ani;

  Field() {
    // The rules are handed over by pointer, so a test can switch one midway, as the walking test
    // does with edgeOfViewIsPeace.
    BattleRules::SetNow(&rules);
    battle.cameraWidth = 10;
    ani.Idle = "idle";
  }
  template <class T = TestFighter>
  T& Stand(float x, TestUnit::Row row = {}) {
    auto& unit = battle.Add<T>();
    auto record = std::make_shared<TestUnit>(row);
    record->Ani = &ani;
    record->Now();
    unit.unit = record;
    unit.goUnit = world.make("view", &unit.node());
    unit.SetState(UNIT_STATE::IDLE);
    unit.ApplyGameStats();
    unit.SetPosition({x, 0, 0});
    // Reach and walking are measured from TargetPosition, so it has to agree with the position set
    // above.
    unit.TargetPosition = {x, 0, 0};
    return unit;
  }
  void Blow(GameUnit& on, GameUnit& by, const BigIntegerExtend& damage, bool ignoresProtection = false) {
    on.DisplayOnDamaged(damage, false, false, by, {}, ignoresProtection);
  }
};

TEST_F(Field, WhatABlowTakesFromWhomItMayNotTakeEverything) {
  // The constants are overwritten so that the expected numbers do not hang on the shipped ones.
  auto& constants = const_cast<Excel::CONSTDic&>(*sheets.tables->dic_CONST);
  constants.Damage_Recount_Ratio = constants.Damage_Recount_Ratio_S2 = 2;
  constants.Damage_Recount_Limit = 3;
  constants.Damage_Recount_Limit_S2 = 1;
  struct Case {
    double damage;
    Recount recount;
    double applied;
  };
  // The cap is 1000 * 0.1 = 100: a blow of 50 passes whole, and 1000 without a recount is cut to
  // 100. With a limit of 3 the stage row gets three full shares, the run row with a limit of 1
  // only one.
  for (auto [damage, recount, applied] : {
           Case{50, Recount::stage, 50},
           Case{1000, Recount::none, 100},
           Case{1000, Recount::stage, 300.1},  // 100, 100 of 450, 100 of 175, and a tenth of the rest
           Case{1000, Recount::run, 100.1},
       })
    EXPECT_EQ(GameUnit::CappedDamage(damage, 1000, 0.1f, recount), BigIntegerExtend(applied)) << damage;
}

TEST_F(Field, HpFollowTheHighestAndAreNeverBelowOne) {
  auto& unit = Stand(0, {.HP = 1000});
  // A reference into the unit's own record, so that a new highest value reaches it with the next
  // CalcFinalStatus.
  auto& row = static_cast<TestUnit&>(unit.Data()).row;
  auto become = [&](int highest) {
    row.HP = highest;
    unit.Data().SetChanged();
    unit.Data().CalcFinalStatus(1, 0);
    unit.ApplyGameStats();
    return unit.NowHP;
  };
  // The 500 lost stay lost while the highest changes: 1200 leaves 700, 1000 leaves 500, and 300
  // would leave -200, which is raised to 1. Recovery then stops at the highest, 300.
  Blow(unit, unit, 500);
  EXPECT_EQ(become(1200), 700);
  EXPECT_EQ(become(1000), 500);
  EXPECT_EQ(become(300), 1);
  unit.RecoverHpValue(1000, nullptr);
  EXPECT_EQ(unit.NowHP, 300);
}

TEST_F(Field, FallsOnceAndFuryKeepsItStanding) {
  auto &unit = Stand(0, {.HP = 10}), &furious = Stand(1, {.HP = 10});
  furious.Data().Buffs.IsDeadManFury = true;
  for (auto* one : {&unit, &furious}) Blow(*one, *one, 50);
  EXPECT_EQ(unit.State(), UNIT_STATE::DEAD);
  EXPECT_EQ(furious.NowHP, 1);
  EXPECT_FALSE(furious.isDieUnit);
  // Under fury even a direct change to DEAD must not mark the unit as dead; once the buff is gone,
  // isDieUnitStateSet does.
  furious.SetState(UNIT_STATE::DEAD);
  EXPECT_FALSE(furious.isDieUnit);
  furious.Data().Buffs.IsDeadManFury = false;
  furious.isDieUnitStateSet();
  EXPECT_TRUE(furious.isDieUnit);
}

TEST_F(Field, DecreaseTakesAllButNotFromWhatIgnoresIt) {
  auto& unit = Stand(0, {.HP = 100});
  // A decrease of 1.2 is more than the whole: 40 * (1 - 1.2) would be -8, yet the unit must simply
  // keep its 100. The second blow passes the protection by and takes all 40.
  static_cast<TestUnit&>(unit.Data()).SetBonus(STATS::Final_Damage_Decrease, 1.2f);
  Blow(unit, unit, 40);
  EXPECT_EQ(unit.NowHP, 100);
  Blow(unit, unit, 40, true);
  EXPECT_EQ(unit.NowHP, 60);
}

TEST_F(Field, StrikesWhomItReachesAndWalksToTheNearest) {
  auto& unit = Stand(0);
  const Excel::Active& blow = *sheets.tables->dic_Active->TryGetValue(110101);
  const Excel::ActiveDataGroup& part = *blow.Group()[0];
  float reach = part.Distance + 2;  // both are a unit wide to each side
  auto answer = [&](std::initializer_list<GameUnit*> targets) {
    // State and skill are reset for each answer, so that neither an earlier blow nor a held skill
    // makes the unit refuse this one.
    unit.SetState(UNIT_STATE::IDLE);
    unit.pSkill = nullptr;
    AttackTargets found;
    auto& list = found.Add(part).targetList;
    for (GameUnit* target : targets) list.emplace_back(*target);
    return unit.FindThreadTarget(&blow, found);
  };
  // The distances are reach + 3, reach + 1 and reach - 0.1. The one in reach is listed last, so
  // the unit has to look past the two others.
  auto &far = Stand(reach + 3), &near = Stand(-reach - 1), &inReach = Stand(reach - 0.1f);
  for (auto* one : {&far, &near, &inReach}) one->side = anyMonster;
  EXPECT_TRUE(answer({&far, &near, &inReach}));
  EXPECT_EQ(unit.State(), UNIT_STATE::ATTACK_ING);
  EXPECT_FALSE(answer({&far, &near}));
  EXPECT_EQ(unit.State(), UNIT_STATE::MOVE);
  GameUnit* goal = nullptr;
  unit.CheckUseSkill(false, goal);
  EXPECT_EQ(goal, &near);
  // With the nearer one dead, the goal passes to the farther one and the list shrinks from two to
  // one.
  near.SetUnitDieStatus();
  unit.CheckUseSkill(false, goal);
  EXPECT_EQ(goal, &far);
  EXPECT_EQ(unit.attackTargets[0].targetList.size(), 1u) << "the dead are no targets any more";

  rules.edgeOfViewIsPeace = true;
  // Both stand on the same spot, so distance cannot be what holds the blow back.
  unit.TargetPosition.x = -9;
  inReach.TargetPosition.x = -9;
  EXPECT_FALSE(answer({&inReach})) << "at the edge of the view it does not strike";
}

TEST_F(Field, ALateEndOfABlowDoesNotCutThePauseShort) {
  auto& unit = Stand(0);
  unit.SetState(UNIT_STATE::ATTACK_DELAY);
  unit.SetState(UNIT_STATE::ATTACK_END);
  EXPECT_EQ(unit.State(), UNIT_STATE::ATTACK_DELAY);
}

struct Stumbler : AppUnitNPC {
  void SetSkinSystem() override {}
  using AppUnitNPC::Stagger;
};

TEST_F(Field, AMonsterThatFallsInDiesOnce) {
  auto& steps = TestSteps::Listen();
  auto& unit = Stand<Stumbler>(0, {.HP = 10});
  // The later MOVE and RUN must not break off the fall, but a deadly blow must.
  unit.SetAni(UNIT_ANI::FALL);
  unit.SetState(UNIT_STATE::MOVE);
  unit.SetAni(UNIT_ANI::RUN);
  EXPECT_EQ(unit.State(), UNIT_STATE::FALL);
  Blow(unit, unit, 50);
  EXPECT_EQ(unit.State(), UNIT_STATE::DEAD);
  battle.State = STAGE_STATE::BATTLE;
  frames(2);
  EXPECT_EQ(unit.aniNow, UNIT_ANI::DIE);
  EXPECT_EQ(steps.LastAdd, (TestSteps::Add{GuideQuestControl::GQ_011, 1, 0}));
}

}  // namespace
