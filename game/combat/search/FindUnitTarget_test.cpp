/*
 * Checks whom a skill takes as its targets, both when the search runs at once and when it is asked
 * for and answered later. Each test sets up a TestField, describes the skill as a text of
 * Key=value pairs and places units by id and position. The table tests build a new field for every
 * case, so no unit or rule carries over. The last two tests hand in requests with
 * AddFindTargetObj, let ThreadControl::ThreadingThread serve them, and then look at the answers
 * and at whether the units still wait.
 */
#include "game/combat/search/FindUnitTarget.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/combat/TestField.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// The ids of whom the first part of the field's skill means.
std::vector<int> Found(TestField& field, FieldUnit& self) {
  std::vector<int> ids;
  // The skill is read under the key 1. A part has its entry even when nobody is found, so found[0]
  // is there as long as the skill has a part.
  AttackTargets found = FindUnitTarget::FindTargetUnit(self, &(*field.sheets->dic_Active)[1]);
  for (auto& unit : found[0].targetList) ids.push_back(unit->Data().Idx());
  return ids;
}

TEST(FindUnitTarget, TakesOneOrAllOfASide) {
  struct {
    const char *what, *part;
    std::vector<int> found;
  } cases[] = {
      {"the nearest", "Target_Indicator=4", {12}},
      {"no indicator means the same", "", {12}},
      {"everybody in reach, in the order in which they came", "Target_Indicator=5 Detect=6", {11, 12, 14}},
      {"nobody in reach", "Target_Indicator=4 Detect=1", {}},
      {"oneself, out of any reach", "Target_Indicator=1 Detect=0", {1}},
      {"one's own side, oneself included", "Target_Indicator=3", {1, 2}},
      {"whoever struck is not searched for", "Target_Indicator=8", {}},
      {"the weakest; of two the earlier one, though farther away", "Target_Order=1 Target_Rf_Stat=1", {11}},
      {"the strongest", "Target_Order=2 Target_Rf_Stat=2", {13}},
      {"the healthiest", "Target_Order=1 Target_Rf_Stat=100001", {12}},
      {"who has the smallest part of his HP left", "Target_Order=2 Target_Rf_Stat=100001", {11}},
      {"a key that says nothing: the nearest", "Target_Order=1 Target_Rf_Stat=77", {12}},
      {"what a part names is taken last, the exact kind after all", "Target=[101,205,300]", {13}},
      {"of equal kinds the nearest", "Target=[101]", {12}},
  };
  for (auto& [what, part, found] : cases) {
    SCOPED_TRACE(what);
    TestField field;
    field.Skill(part);
    FieldUnit& self = field.Hero(1, {0, 0});
    field.Hero(2, {-3, 0});
    auto monster = [&](int id, float x, int hp, int maxHp, int atk, int type1, int type2) {
      FieldUnit& unit = field.Monster(id, {x, 0});
      unit.NowHP = hp, unit.SetMaxHP(maxHp), unit.record->atk = atk;
      unit.record->kind1 = type1, unit.record->kind2 = type2, unit.record->kind = type1 + type2;
    };
    // 11 and 14 tie for the weakest, with 100 HP and an attack of 1 each. 14 is nearer, 4 against
    // 5, but 11 came first and wins.
    monster(11, 5, 100, 400, 1, 100, 1);   // the kind 101
    // All of his HP is left, against a quarter for 11 and half for 13 and 14. Ascending by 100001
    // takes 12 and descending takes 11, so that key grows with the part that is lost.
    monster(12, 3, 200, 200, 2, 200, 5);   // the kind 205
    // With Target=[101,205,300] the other three match, 11 and 12 by the whole kind and 14 by its
    // first half. That leaves 13, although he is the farthest.
    monster(13, 8, 300, 600, 9, 400, 2);   // nothing that is named
    monster(14, -4, 100, 200, 1, 300, 3);  // half of the kind 300
    EXPECT_EQ(Found(field, self), found);
  }
}

TEST(FindUnitTarget, ByChanceOnlyWhoIsNearEnoughForIt) {
  TestField field;
  field.Skill("Target_Order=3 Distance=6");
  FieldUnit& self = field.Hero(1, {0, 0});
  // They stand 3, 4 and 5 away, inside Distance=6; 14 at 7 is outside and must not be drawn.
  for (int id : {11, 12, 13}) field.Monster(id, {float(id - 8), 0});
  field.Monster(14, {7, 0});
  std::set<int> drawn;
  // If the three are drawn evenly, the chance that one is missing after 100 draws is about 3 *
  // (2/3)^100, which is negligible. at(0) throws when a search finds nobody.
  for (int i = 0; i < 100; i++) drawn.insert(Found(field, self).at(0));
  EXPECT_THAT(drawn, ElementsAre(11, 12, 13));
}

TEST(FindUnitTarget, WhoCannotBeFound) {
  struct {
    const char* what;
    std::function<void(TestField&, FieldUnit&)> change;
    BattleRules rules = {};
    bool found = false;
  } cases[] = {
      {"it stands there", [](auto&, auto&) {}, {}, true},
      {"dead", [](auto&, FieldUnit& unit) { unit.isDieUnit = true; }},
      {"without HP as yet", [](auto&, FieldUnit& unit) { unit.FirstCallHpSet = false; }},
      {"still falling", [](auto&, FieldUnit& unit) { unit.SetUnitState(UNIT_STATE::FALL); }},
      {"walking in", [](auto&, FieldUnit& unit) { unit.SetUnitState(UNIT_STATE::SPAWN_MOVE); }},
      {"falling, where that does not matter",
       [](auto&, FieldUnit& unit) { unit.SetUnitState(UNIT_STATE::FALL); },
       {.findsArriving = true},
       true},
      {"behind the barricade", [](TestField& field, auto&) { field.battle->BarricadePosition = 2; }},
      {"behind it, where that does not matter",
       [](TestField& field, auto&) { field.battle->BarricadePosition = 2; },
       {.beyondBarricade = true},
       true},
      {"flying", [](auto&, FieldUnit& unit) { unit.record->flies = true; }, {}, true},
      {"flying above who cannot hit it",
       [](auto&, FieldUnit& unit) { unit.record->flies = true; },
       {.flyers = FlyersHiddenFrom::whoCannotHitThem}},
      {"too high, by the full distance", [](auto&, FieldUnit& unit) { unit.TargetPosition.y = 9; }},
      {"high, where only x counts",
       [](auto&, FieldUnit& unit) { unit.TargetPosition.y = 9; },
       {.distance = Distance::sideways},
       true},
  };
  for (auto& [what, change, rules, found] : cases) {
    SCOPED_TRACE(what);
    TestField field(rules);
    field.Skill("Target_Indicator=4 Detect=8");
    // The monster is 3 away. Lifted to y = 9 it is about 9.5 away by the full distance, beyond
    // Detect=8, but sideways it is still 3.
    FieldUnit &self = field.Hero(1, {0, 0}), &monster = field.Monster(2, {3, 0});
    // Set for every case: a flyer is found even by a hero who cannot hit it, unless the rules hide
    // it from him.
    self.record->hitsAir = false;
    change(field, monster);
    EXPECT_EQ(Found(field, self).size(), found);
  }
}

TEST(FindUnitTarget, WhomMonstersAimAt) {
  enum { touchHero = 1000, barricade = 2000, hero = 7, decoy = 8 };
  struct {
    const char* what;
    BattleRules rules;
    bool taunted;
    std::vector<int> found;
  } cases[] = {
      {"everybody", {}, false, {touchHero, hero, barricade}},
      {"the barricade only", {.barricadeIsTheAim = true}, false, {barricade}},
      {"not the touch hero", {.touchHeroIsNoTarget = true}, false, {hero, barricade}},
      {"a decoy, once they are taunted", {.barricadeIsTheAim = true}, true, {decoy, barricade}},
  };
  for (auto& [what, rules, taunted, found] : cases) {
    SCOPED_TRACE(what);
    TestField field(rules);
    field.Skill("Target_Indicator=5 Detect=20");
    FieldUnit& self = field.Monster(1, {10, 0});
    self.record->Buffs.isTaunt = taunted;
    field.Hero(touchHero, {0, 0});
    field.Hero(hero, {9, 0});
    // 109 away from the monster and far beyond Detect=20, so the last case also shows that a
    // taunted monster finds a decoy out of its reach.
    field.Hero(decoy, {-99, 0}).dummy = UNIT_DUMMY_TYPE::PC;
    field.Hero(barricade, {1, 0});
    EXPECT_EQ(Found(field, self), found);
    field.Skill("Target_Indicator=4");
    // Among several the hero wins: he is 1 away from the monster at 10, the barricade 9 and the
    // touch hero 10. A decoy goes before the much nearer barricade.
    EXPECT_EQ(Found(field, self)[0], taunted ? decoy : found.size() > 1 ? hero : barricade);
  }
}

TEST(FindUnitTarget, AnswersAtTheEndOfTheFrame) {
  TestField field;
  const Excel::Active& skill = field.Skill();
  FieldUnit &first = field.Hero(1, {0, 0}), &dead = field.Hero(2, {0, 0}), &gone = field.Hero(3, {0, 0});
  field.Monster(4, {1, 0});
  // The answer is already listed when onAnswer runs, so only the first one asks again and the
  // second ends the chain.
  first.onAnswer = [&] {
    if (first.answers.size() == 1) FindUnitTarget::AddFindTargetObj(first, nullptr);
  };
  for (FieldUnit* unit : {&first, &dead, &gone}) FindUnitTarget::AddFindTargetObj(*unit, &skill);
  // Both change after asking, since the state at the time of serving is what counts. The dead unit
  // still gets an answer, an empty one; the destroyed one gets none.
  dead.isDieUnit = true;
  gone.node().destroy();
  ThreadControl::ThreadingThread();
  ASSERT_EQ(first.answers.size(), 1u) << "what is asked meanwhile waits";
  EXPECT_EQ(first.answers[0].skill, &skill);
  EXPECT_EQ(first.attackTargets[0].targetList.size(), 1u);
  ASSERT_EQ(dead.answers.size(), 1u);
  EXPECT_FALSE(dead.answers[0].skill || dead.answers[0].parts);
  EXPECT_THAT(gone.answers, IsEmpty());
  ThreadControl::ThreadingThread();
  EXPECT_EQ(first.answers.size(), 2u);
}

TEST(FindUnitTarget, WhoeverIsNotAnsweredMayAskAgain) {
  TestField field;
  const Excel::Active& skill = field.Skill();
  FieldUnit &failing = field.Hero(1, {0, 0}), &clearing = field.Hero(2, {0, 0}), &last = field.Hero(3, {0, 0});
  auto ask = [&] {
    for (FieldUnit* unit : {&failing, &clearing, &last}) {
      unit->isCallThread = true;
      FindUnitTarget::AddFindTargetObj(*unit, &skill);
    }
  };
  // Raises the flag again before throwing, so the lowered flag checked below must come from the
  // handling of the fault.
  failing.onAnswer = [&] {
    failing.isCallThread = true;
    throw std::runtime_error("a fault");
  };
  // Drops the requests while they are being served: `last` is next in line and gets no answer, yet
  // his flag must go down too.
  clearing.onAnswer = [] { ThreadControl::ClearPool(); };
  ask();
  ThreadControl::ThreadingThread();
  EXPECT_THAT(last.answers, IsEmpty());
  for (FieldUnit* unit : {&failing, &clearing, &last}) EXPECT_FALSE(unit->isCallThread) << unit->Data().Idx();
  // `failing` still throws in the second round. That `last` is answered now shows that a fault in
  // one answer does not hold up those behind it.
  clearing.onAnswer = {};
  ask();
  ThreadControl::ThreadingThread();
  EXPECT_EQ(last.answers.size(), 1u);
}

}  // namespace
