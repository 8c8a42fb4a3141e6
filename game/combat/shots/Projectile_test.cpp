#include "game/combat/shots/Projectile.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/combat/TestField.h"

namespace {

using enum PROJECTILE_PARAM;
using testing::ElementsAre;
using testing::IsEmpty;

struct Range : TestField {
  FieldUnit& hero;
  explicit Range(const BattleRules& of = {}) : TestField(of), hero(Hero(1, {-5, 0})) {}

  void Fire(std::string_view shot, FieldUnit& target, ProjectileParam* param = nullptr, std::string_view part = "") {
    Shot(shot);
    const Excel::Active& skill = Skill(part);
    Projectile::CreateProjectile(hero, skill, {target}, skill.Group()[0], param);
  }
  Projectile* Flying() const {
    for (BaseUnit& unit : battle->ctrlList)
      if (unit.GENERIC() == UNIT_GENERIC::PROJECTILE) return static_cast<Projectile*>(&unit);
    return nullptr;
  }
  /// How many frames of battle work it takes until nothing flies any more.
  int Land() {
    int count = 0;
    while (Shots() && count < 1000) Work(), count++;
    return count;
  }
};

TEST(Projectile, HowLongEachKindFlies) {
  struct {
    const char *what, *shot;
    int frames;
  } cases[] = {
      {"straight, 10 units a second, until it is 1 away", "Type=3", 55},
      {"twice as fast", "Type=3 Velocity=2", 28},
      {"in a curve, a second from end to end", "Type=1 Height=2", 61},
      {"straight all the same when it goes through everybody", "Type=1 Pass=1 Parameter=[12]", 71},
      {"a rocket, from beside its target into his box", "Type=4 PosX=-2 PosY=3", 14},
  };
  for (auto& [what, shot, frames] : cases) {
    SCOPED_TRACE(what);
    Range range;
    FieldUnit& monster = range.Monster(2, {5, 0});
    range.Fire(shot, monster);
    EXPECT_NEAR(range.Land(), frames, 2);
    EXPECT_EQ(monster.blows.size(), 1u);
  }
}

TEST(Projectile, APausedBattleStopsIt) {
  Range range;
  range.Fire("Type=3", range.Monster(2, {5, 0}));
  range.Work(10);
  Vec3 at = range.Flying()->TargetPosition;
  range.battle->StopTimeScale(range.hero);
  range.Work(10);
  EXPECT_EQ(range.Flying()->TargetPosition, at);
}

TEST(Projectile, WhomItMeetsOnItsWay) {
  struct {
    const char *what, *shot;
    std::vector<int> hit;
  } cases[] = {
      {"the first", "Type=3", {3}},
      {"everybody, as far as it flies", "Type=3 Pass=1 Parameter=[9]", {3, 2}},
      {"everybody within its window", "Type=3 Pass=1 Parameter=[12,0,1]", {3, 2}},
      {"nobody but its target", "Type=3 Pass=2", {2}},
  };
  for (auto& [what, shot, hit] : cases) {
    SCOPED_TRACE(what);
    Range range;
    std::vector<int> order;
    FieldUnit &target = range.Monster(2, {3, 0}), &between = range.Monster(3, {0, 0}),
              &behind = range.Monster(4, {6, 1.5f}), &dead = range.Monster(5, {-2, 0});
    dead.isDieUnit = true;
    for (FieldUnit* unit : {&target, &between, &behind, &dead})
      unit->onBlow = [&order, unit] { order.push_back(unit->Data().Idx()); };
    range.Fire(shot, target);
    range.Land();
    EXPECT_EQ(order, hit);
  }
}

TEST(Projectile, MonstersShotsPassHeroesWhereTheRulesSaySo) {
  for (bool pass : {true, false}) {
    Range range({.shotsPassHeroes = pass});
    FieldUnit &barricade = range.Hero(2000, {-8, 0}), &monster = range.Monster(2, {3, 0});
    range.Shot("Type=3");
    const Excel::Active& skill = range.Skill();
    Projectile::CreateProjectile(monster, skill, {barricade}, skill.Group()[0], nullptr);
    range.Land();
    EXPECT_EQ(range.hero.blows.size(), pass ? 0u : 1u);
    EXPECT_EQ(barricade.blows.size(), pass ? 1u : 0u);
  }
}

TEST(Projectile, ItsTargetFalls) {
  struct {
    const char *what, *shot;
    bool someoneElse;
    std::size_t hits;
  } cases[] = {
      {"a curve bends to somebody else", "Type=1 Height=1", true, 1},
      {"or ends without a hit", "Type=1 Height=1", false, 0},
      {"a straight one hits who stands there", "Type=3", true, 1},
      {"or nobody", "Type=3", false, 0},
  };
  for (auto& [what, shot, someoneElse, hits] : cases) {
    SCOPED_TRACE(what);
    Range range;
    FieldUnit &target = range.Monster(2, {5, 0}), &other = range.Monster(3, {5.5f, 0});
    other.isDieUnit = !someoneElse;
    range.Fire(shot, target);
    range.Work(5);
    target.isDieUnit = true;
    range.Land();
    EXPECT_THAT(target.blows, IsEmpty());
    EXPECT_EQ(other.blows.size(), hits);
  }
}

TEST(Projectile, ItOutlivesWhoSentIt) {
  for (const char* shot : {"Type=3", "Type=1 Height=1", "Type=4 PosY=3"}) {
    SCOPED_TRACE(shot);
    Range range;
    FieldUnit& monster = range.Monster(2, {5, 0});
    range.Fire(shot, monster);
    range.Work(3);
    range.battle->DelUnit(range.hero);
    range.Land();
    EXPECT_THAT(monster.Damages(), ElementsAre("100"));
  }
}

TEST(Projectile, AGlaiveFliesOn) {
  struct {
    const char* what;
    double flights;
    std::vector<float> others;
    std::vector<std::string> first, second;
  } cases[] = {
      {"to and fro between two, losing force", 3, {8}, {"100", "60"}, {"80", "40"}},
      {"back to the only one there is", 1, {}, {"100", "40"}, {}},
  };
  for (auto& [what, flights, others, first, second] : cases) {
    SCOPED_TRACE(what);
    Range range;
    FieldUnit &target = range.Monster(2, {5, 0}), *other = others.empty() ? nullptr : &range.Monster(3, {others[0], 0});
    ProjectileParam param{{MOONGLAIVE_COUNT, flights}, {MOONGLAIVE_MIN_DMG, 0.4}};
    range.Fire("Type=1 Height=1", target, &param, "Target_Indicator=5");
    range.Land();
    EXPECT_EQ(target.Damages(), first);
    if (other) EXPECT_EQ(other->Damages(), second);
  }
}

TEST(Projectile, AGlaiveThatIsTakenAwayIsGone) {
  Range range;
  ProjectileParam param{{MOONGLAIVE_COUNT, 5}};
  range.Fire("Type=1 Height=1", range.Monster(2, {5, 0}), &param);
  range.battle->RemoveProjecTile();
  range.Work();
  EXPECT_EQ(range.Shots(), 0u);
}

TEST(Projectile, WhatDoesNotFly) {
  Range range;
  FieldUnit& monster = range.Monster(2, {5, 0});
  range.hero.LastLookAt = true;
  range.Fire("Type=9 RangeType=5 RangeValue=[12,4]", monster);
  EXPECT_EQ(range.Shots(), 0u);
  EXPECT_EQ(monster.blows.size(), 1u);
}

TEST(Projectile, BadRowsAreToldAndLeaveNothing) {
  for (const char* shot : {"Type=77", "Type=13", "Type=8", "Type=8 Prefab=Still"}) {
    SCOPED_TRACE(shot);
    Range range;
    range.addTemplate("Still", "<node/>");
    range.Fire(shot, range.Monster(2, {5, 0}));
    range.Work();
    EXPECT_EQ(range.Shots(), 0u);
    EXPECT_FALSE(range.logged.empty());
  }
}

TEST(Projectile, ADelayedRocketHitsWhenItsClipSaysSo) {
  for (float length : {0.5f, 0.1f}) {
    SCOPED_TRACE(length);
    Range range;
    range.addTemplate("Mine", R"(<puppet file="Mine"/>)");
    std::ofstream(range.folder / "Mine.puppet.xml") << fmt::format(
        R"(<puppet><bone name="root"/><clip name="idle" length="1"/>
           <clip name="hit" length="{}"><key at="0.1" name="hit"/></clip></puppet>)",
        length);
    FieldUnit& monster = range.Monster(2, {5, 0});
    range.Fire("Type=8 Prefab=Mine", monster);
    range.Work(62);
    EXPECT_THAT(monster.blows, IsEmpty()) << "it has only arrived";
    range.Work(8);
    EXPECT_EQ(monster.blows.size(), 1u);
    EXPECT_EQ(range.Shots(), length > 0.2f ? 1u : 0u);
    range.Land();
    EXPECT_EQ(range.Shots(), 0u);
  }
}

}  // namespace
