/*
 * Strikes units on a small test field and checks what they record: damage, misses, knock-back,
 * healing and who was hit. Tests of a single blow use Duel, whose Strike writes one shot row and
 * one skill row and goes through Projectile::HitAtOnce, so no flight stands between a changed
 * record and the number it leads to. The area tests set up their own field and either do the same
 * or call Blow directly. Expected numbers rest on an attack of 100 and 1000 HP, and damages are
 * compared as text.
 */
#include "game/combat/shots/Blow.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/Account.h"
#include "game/combat/TestField.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Projectile.h"

namespace {

using enum PROJECTILE_PARAM;
using testing::ElementsAre;
using testing::IsEmpty;

/// Lets a hero strike one monster, without any flight.
struct Duel : TestField {
  FieldUnit &hero, &monster;
  // The units belong to the TestField base, which is built before these references are bound. The
  // monster stands 3 to the right of the hero.
  explicit Duel(const BattleRules& of = {}) : TestField(of), hero(Hero(1, {0, 0})), monster(Monster(2, {3, 0})) {}

  void Strike(std::string_view shot, std::string_view skill = "", ProjectileParam* param = nullptr) {
    Shot(shot);
    const Excel::Active& active = Skill("", skill);
    // The shot row is found through the KeyEvent of the skill's first group. A null param is a
    // strike without a passive.
    Projectile::HitAtOnce(hero, active, {monster}, *active.Group()[0], param);
  }
};

TEST(Blow, Damage) {
  // With an attack of 100, the first cases give 100 x 1.3 - 30 = 100 and 100 x 1.3 x 1.5 - 30 =
  // 165: critical power multiplies before defence is taken off. 130 - 200 would be negative and
  // ends at 1. The last is 100 x 2 x 3, as Value_Level adds nothing at level 1.
  struct {
    const char *what, *shot, *skill;
    std::function<void(FieldRecord& hero, FieldRecord& monster)> change;
    const char* damage;
  } cases[] = {
      {"attack times rate less defence", "AtkRate=1.3", "", [](auto&, auto& m) { m.def = 30; }, "100"},
      {"critical", "AtkRate=1.3", "", [](auto& h, auto& m) { h.crit = 1, m.def = 30; }, "165"},
      {"at least 1", "AtkRate=1.3", "", [](auto&, auto& m) { m.def = 200; }, "1"},
      {"critical blows can be parried, but not below the least power", "", "",
       [](auto& h, auto& m) { h.crit = 1, m.cpowDef = 1; }, "120"},
      {"the chance of a critical one, too", "", "", [](auto& h, auto& m) { h.crit = 1, m.evdCrit = 1.5f; }, "100"},
      {"the skill's own rate", "AtkRate=2", "SkillBasePercent=3 Value_Level=1", [](auto&, auto&) {}, "600"},
  };
  for (auto& [what, shot, skill, change, damage] : cases) {
    SCOPED_TRACE(what);
    Duel duel;
    // Parrying takes 1 from a critical power of 1.5, and the 0.5 that remains is raised to this
    // least power: 100 x 1.2 = 120.
    duel.sheets->dic_CONST->MinCritPow = 1.2f;
    change(*duel.hero.record, *duel.monster.record);
    duel.Strike(shot, skill);
    EXPECT_THAT(duel.monster.Damages(), ElementsAre(damage));
  }
}

TEST(Blow, KindsThatHitInTheirOwnWay) {
  // A defence of 50 shows which kinds heed it: Type 14 gives 100 x 2 - 50 = 150, while 99, 995 and
  // 996 take their rate straight from the 1000 HP, as in 1000 x 0.25 = 250.
  struct {
    const char *what, *shot;
    std::vector<std::string> damages;
    bool ignoresProtect = false, critical = false;
  } cases[] = {
      {"a part of the target's HP, beside its defence", "Type=99 AtkRate=0.1", {"100"}, false, true},
      {"with the luck that its row states", "Type=991 AtkRate=0.1 Parameter=[0.2,0.2]", {"300"}, false, true},
      {"a part of its HP by the skill", "Type=995 AtkRate=0.5", {"500"}},
      {"and by the row alone", "Type=996 AtkRate=0.25", {"250"}, false, true},
      {"execution of the strong: a usual blow", "Type=14 AtkRate=2", {"150"}},
      {"a push does no harm", "Type=16 AtkRate=2", {"0"}},
  };
  for (auto& [what, shot, damages, ignoresProtect, critical] : cases) {
    SCOPED_TRACE(what);
    Duel duel;
    duel.monster.record->def = 50;
    duel.Strike(shot);
    // An ASSERT, because the next checks read blows[0] and need at least one blow.
    ASSERT_EQ(duel.monster.Damages(), damages);
    EXPECT_EQ(duel.monster.blows[0].ignoresProtect, ignoresProtect);
    EXPECT_EQ(duel.monster.blows[0].critical, critical);
  }
  Duel duel;
  duel.hero.record->atk = 1001;  // more than the monster's highest HP
  // The execution takes just the 400 HP that are left, not the full 1001 of the attack.
  duel.monster.NowHP = 400;
  duel.Strike("Type=14 AtkRate=1");
  EXPECT_THAT(duel.monster.Damages(), ElementsAre("400"));
  EXPECT_TRUE(duel.monster.blows[0].ignoresProtect);
  duel.Strike("Type=11 AtkRate=0.5");
  duel.Strike("Type=111 AtkRate=0.5");
  // Type 11 heals by half the attack, 1001 x 0.5, and Type 111 by half of the highest HP, 1000 x
  // 0.5, not of what is left.
  EXPECT_EQ(duel.monster.healed, 500.5 + 500);
}

TEST(Blow, TheAccountLessensPercentDamageOfMonstersWhereTheRulesSaySo) {
  for (bool lessens : {true, false}) {
    Duel duel({.monsterAtkMinus = lessens});
    Account::Inst = std::make_shared<Account>();
    Account::Inst->AccountState.Set(App::Enum::STATS::AC_STAGE_MONSTER_ATK_MINUS, 0.2);
    // The sides are swapped, so that the one who strikes counts as a monster. 1000 x 0.1 = 100,
    // and a fifth less is 80.
    duel.hero.side = UNIT_GENERIC::NPC_UNIT, duel.monster.side = UNIT_GENERIC::PC_UNIT;
    duel.Strike("Type=99 AtkRate=0.1");
    EXPECT_THAT(duel.monster.Damages(), ElementsAre(lessens ? "80" : "100"));
    // The account is shared by the whole program, so it must be gone before the next round and the
    // next test.
    Account::Inst.reset();
  }
}

TEST(Blow, AMiss) {
  Duel duel;
  // 0.5 - 0.8 lies below zero, so the least chance applies, and 1000 strikes land about 10 times.
  duel.hero.record->hit = 0.5f, duel.monster.record->dod = 0.8f;
  for (int i = 0; i < 1000; i++) duel.Strike("");
  EXPECT_NEAR(double(duel.monster.blows.size()), 10, 8) << "the least chance is 1 in 100";
  // A strike ends either as a blow or as a miss, so the two add up to the number of strikes.
  EXPECT_EQ(duel.monster.blows.size() + std::size_t(duel.monster.misses), 1000u);
  duel.monster.blows.clear();
  duel.Strike("Type=16");
  EXPECT_EQ(duel.monster.blows.size(), 1u) << "a push never misses";
}

TEST(Blow, AShotThatOnlyCarriesABuffShowsNoNumber) {
  Duel duel;
  // With a buff taken, a rate of 0 leaves no blow at all. Without one, the same shot falls back to
  // the least damage of 1.
  duel.monster.takesBuffs = true;
  duel.Strike("AtkRate=0");
  EXPECT_THAT(duel.monster.blows, IsEmpty());
  duel.monster.takesBuffs = false;
  duel.Strike("AtkRate=0");
  EXPECT_THAT(duel.monster.Damages(), ElementsAre("1"));
}

TEST(Blow, WhoCannotBeHit) {
  struct {
    const char* what;
    std::function<void(Duel&)> change;
  } cases[] = {
      {"the dead", [](Duel& duel) { duel.monster.isDieUnit = true; }},
      {"a newcomer without HP", [](Duel& duel) { duel.monster.FirstCallHpSet = false; }},
      {"after the battle", [](Duel& duel) { duel.battle->State = STAGE_STATE::END; }},
      {"a flyer, by who cannot reach it",
       [](Duel& duel) { duel.monster.record->flies = true, duel.hero.record->hitsAir = false; }},
  };
  for (auto& [what, change] : cases) {
    SCOPED_TRACE(what);
    Duel duel;
    change(duel);
    duel.Strike("");
    EXPECT_THAT(duel.monster.blows, IsEmpty());
    // Such a unit is passed over before hit or miss is decided, so no miss is counted either.
    EXPECT_EQ(duel.monster.misses, 0);
  }
}

TEST(Blow, WhatAPassiveAddsToIt) {
  Duel duel;
  duel.hero.record->crit = 1;
  ProjectileParam param{{EXTRA_ATK_RATE, 1},   {S2_CRIT_DMG_INC, 2},  {MOONGLAIVE_DMG_MUL, 0.5},
                        {S2_KNOCKBACK_MIN, 1}, {S2_KNOCKBACK_MAX, 2}, {TARGET_HP_PERCENT_EXTRA_DMG, 0.1}};
  // The share of the target's HP lands first, as a blow of its own: 1000 x 0.1 = 100. The
  // knock-back belongs to the main blow after it.
  duel.Strike("", "", &param);
  EXPECT_THAT(duel.monster.Damages(), ElementsAre("100", "300"));  // 100 x (1 + 1) x 1.5 x 2 x 0.5
  EXPECT_EQ(duel.monster.blows[1].effect.knockBackMin, 1);
  EXPECT_EQ(duel.monster.blows[1].effect.knockBackMax, 2);
}

TEST(Blow, ASecondShotFollowsEachHitUntilTheyAreUsedUp) {
  Duel duel;
  // The strike lands at once and sends one shot after it, whose hit sends the next: 1 + 2 = 3
  // blows.
  ProjectileParam param{{S2_SECOND_ATK, 2}};
  duel.Strike("Type=3", "", &param);
  EXPECT_EQ(duel.Shots(), 1u);
  duel.Work(120);
  EXPECT_EQ(duel.monster.blows.size(), 3u);
  EXPECT_EQ(duel.Shots(), 0u);
}

TEST(Blow, ACriticalOneMayLetGoAnotherSkill) {
  Duel duel;
  // A chance of 1 makes the blow critical, which sets off the second skill. The Type of its shot
  // flies, so the shots can be counted right after the strike.
  duel.hero.record->crit = 1;
  duel.sheets->dic_Projectile =
      TestTable<Excel::ProjectileDic>({"Idx=1 RangeType=1 AtkRate=1 IfCrit=2 Velocity=1 Scale=1",
                                       "Idx=2 Type=3 RangeType=1 AtkRate=1 Velocity=1 Scale=1"});
  duel.sheets->dic_ActiveDataGroup = TestTable<Excel::ActiveDataGroupDic>(
      {"ID=1 KeyEvent=1 Detect=99", "ID=2 KeyEvent=2 Detect=99 Distance=3 Target_Indicator=5"});
  duel.sheets->dic_Active = TestTable<Excel::ActiveDic>(
      {"ID=1 ActiveDataGroup=[1] SkillBasePercent=1", "ID=2 ActiveDataGroup=[2] SkillBasePercent=1"});
  const Excel::Active& skill = (*duel.sheets->dic_Active)[1];
  // The struck monster stands at 3, so those at 4 and 5 lie within Distance=3, and those at 8 and
  // 9 do not.
  for (float x : {4.f, 8.f, 5.f, 9.f}) duel.Monster(int(x), {x, 0});
  Projectile::HitAtOnce(duel.hero, skill, {duel.monster}, *skill.Group()[0], nullptr);
  EXPECT_EQ(duel.Shots(), 3u) << "at the one that was struck, and at those 1 and 2 beside him";
}

// --- areas -----------------------------------------------------------------------------------------------------------

TEST(BlowArea, WhoStandsInIt) {
  // Places are measured from monster 1 at x = 5: [-2,2] spans 3 to 7 and leaves out 5, who stands
  // at 8. The box [-0.5,2] begins at 4.5 and leaves out 3. The strip starts at the shot, x = 3,
  // and just reaches 8, but 4 stands too high for it.
  struct {
    const char *what, *shot;
    std::vector<int> hit;  // of the monsters below
    ProjectileParam param = {};
    const char* splash = "100";  // what the last of them takes
  } cases[] = {
      // 1 is struck, at (5, 0), from the left.
      {"only who was struck", "RangeType=1", {1}},
      {"and those beside him, with a part of it",
       "RangeType=2 RangeValue=[-2,2] Parameter=[0.5]",
       {1, 2, 3, 4},
       {},
       "50"},
      {"but no more than so many", "RangeType=2 RangeValue=[-2,2,2] Parameter=[0.5]", {1, 2, 3}, {}, "50"},
      {"1 is no limit", "RangeType=2 RangeValue=[-2,2,1] Parameter=[0.5]", {1, 2, 3, 4}, {}, "50"},
      {"a box behind him", "RangeType=3 RangeValue=[-0.5,2]", {1, 2, 4}},
      {"a ring with its middle left out", "RangeType=4 RangeValue=[2,0.4]", {4}},
      {"a wider ring", "RangeType=4 RangeValue=[2]", {1, 2, 3, 4, 5}, {{ATK_RANGE_0, 2}}},
      {"a ring in which nobody stands: who was struck", "RangeType=4 RangeValue=[0.4,0.3]", {1}},
      {"what falls into its middle hits twice there", "RangeType=4 RangeValue=[0.4,0.3] Type=10", {1, 1}},
      {"a strip in front of the shot", "RangeType=5 RangeValue=[5,1]", {1, 2, 3, 5}},
      {"nobody", "RangeType=9", {}},
  };
  for (auto& [what, shot, hit, param, splash] : cases) {
    SCOPED_TRACE(what);
    TestField field;
    std::vector<int> order;
    FieldUnit* monsters[] = {&field.Monster(1, {5, 0}), &field.Monster(2, {6, 0}), &field.Monster(3, {3.5f, 0}),
                             &field.Monster(4, {5.5f, 1}), &field.Monster(5, {8, 0})};
    // One list for all of them, as the blows kept by each monster would not tell who was hit
    // first.
    for (FieldUnit* unit : monsters) unit->onBlow = [&order, unit] { order.push_back(unit->Data().Idx()); };
    FieldUnit& hero = field.Hero(9, {3, 0});
    hero.LastLookAt = true;
    field.Shot(shot);
    const Excel::Active& skill = field.Skill();
    Blow blow{*field.battle, hero, (*field.sheets->dic_Projectile)[1], skill, 1, TARGET_INDICATOR::NONE, &param};
    bool taken = blow.ApplySendTargetDamage(monsters[0], {5, 0, 0}, {3, 0, 0}, SidesNow(), true);
    EXPECT_EQ(order, hit);
    EXPECT_EQ(taken, !hit.empty());
    if (!hit.empty()) EXPECT_THAT(monsters[hit.back() - 1]->Damages().back(), splash);
  }
}

TEST(BlowArea, MonstersHitWhomTheRulesGiveThem) {
  for (bool barricadeOnly : {true, false}) {
    TestField field({.barricadeIsTheAim = barricadeOnly});
    // The box around the barricade reaches from -7 to 3 and holds the hero too, so only the rule
    // can spare him.
    FieldUnit &hero = field.Hero(1, {-3, 0}), &barricade = field.Hero(2000, {-2, 0}),
              &monster = field.Monster(3, {0, 0});
    field.Shot("RangeType=3 RangeValue=[-5,5]");
    const Excel::Active& skill = field.Skill();
    Projectile::HitAtOnce(monster, skill, {barricade}, *skill.Group()[0], nullptr);
    EXPECT_EQ(barricade.blows.size(), 1u);
    EXPECT_EQ(hero.blows.size(), barricadeOnly ? 0u : 1u);
  }
}

TEST(BlowArea, OnlyTheFirstWhoIsHitShowsTheEffect) {
  TestField field;
  // All three share one place, and the dead one is aimed at. He fixes where the box lies but takes
  // no blow, so the effect is left for the next in order.
  FieldUnit &dead = field.Monster(1, {1, 0}), &first = field.Monster(2, {1, 0}), &second = field.Monster(3, {1, 0});
  dead.isDieUnit = true;
  field.Shot("RangeType=3 RangeValue=[-5,5]");
  const Excel::Active& skill = field.Skill();
  Projectile::HitAtOnce(field.Hero(4, {0, 0}), skill, {dead}, *skill.Group()[0], nullptr);
  EXPECT_TRUE(first.blows.at(0).effect.bApplyEffect);
  EXPECT_FALSE(second.blows.at(0).effect.bApplyEffect);
}

}  // namespace
