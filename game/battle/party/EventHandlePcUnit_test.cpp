#include "game/battle/party/EventHandlePcUnit.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/puppets/Puppet.h"
#include "game/battle/party/SkillMoments.h"
#include "game/battle/party/TestParty.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/quests/TestQuests.h"
#include "game/tables/Buffs.h"
#include "game/tables/heroes/Actives.h"

namespace {

using Type = GameEventType;
constexpr int star = 1002, marksman = 1003;

struct PartyHeroes : testing::Test, TestParty {
  PartyHeroes() : TestParty({.lostWithout = ::Anchor::never}) {}
  void Ask(int id) { GameEventSubject::SendGameEvent(Type::PC_UNIT_USE_SKILL, id, false); }
  /// Until he stands in the middle of his skill: everybody else is slow.
  EventHandlePcUnit& InTheMoment(int id = star) {
    auto& hero = Stand<EventHandlePcUnit>(id);
    Monster(10101, {2, -2});
    Ask(id);
    EXPECT_TRUE(Within(1, [&] { return battle->TimeScale() < 1; }));
    EXPECT_FLOAT_EQ(hero.TimeScale(), 1);
    return hero;
  }
};

TEST_F(PartyHeroes, WalkInToTheirPlaces) {
  auto& hero = Place<EventHandlePcUnit>(star);
  EXPECT_LT(hero.MainTF().position().x, -battle->cameraWidth);
  ASSERT_TRUE(Within(10, [&] { return hero.State() != UNIT_STATE::SPAWN_MOVE; }));
  Vec3 place = battle->GetSpawnPC(1)->SpawnMove;
  EXPECT_NEAR(hero.MainTF().position().x, place.x, 0.01);
  hero.SetState(UNIT_STATE::MOVE);
  EXPECT_NE(hero.State(), UNIT_STATE::MOVE) << "he fights from there";
}

TEST_F(PartyHeroes, WalkInBeforeTheBattleWhereTheRulesSaySo) {
  auto& hero = Place<EventHandlePcUnit>(star);
  battle->SetBattleStatus(STAGE_STATE::IDLE);
  Vec3 before = hero.MainTF().position();
  Pass(1);
  EXPECT_EQ(hero.MainTF().position().x, before.x);
  rules.walksInBefore = true;
  ASSERT_TRUE(Within(10, [&] { return hero.State() == UNIT_STATE::IDLE; }));
  Monster(10101, {2, -2});
  Pass(1);
  EXPECT_NEAR(hero.MainTF().position().x, battle->GetSpawnPC(1)->SpawnMove.x, 0.01);
  EXPECT_EQ(hero.aniNow, UNIT_ANI::IDLE) << "he waits there";
}

TEST_F(PartyHeroes, LookWhereTheyWalk) {
  CharacterSpawn& point = battle->CharacterSpawns[CharacterSpawn::State::Pc].at(1);
  point.Spawn.x = 9;
  point.SpawnMove.x = 5;
  auto& hero = Place<EventHandlePcUnit>(star);
  Pass(0.1);
  EXPECT_FALSE(hero.LastLookAt);
  EXPECT_LT(hero.MainTF().scale().x, 0);
}

TEST_F(PartyHeroes, WearTheirCostumes) {
  auto& hero = Stand<EventHandlePcUnit>(star);
  auto colour = [&] { return hero.node().find<engine::Puppet>()->skin()->name(); };
  std::string usual = colour();
  hero.character->ChangeCostume(10022);
  hero.setUnitSkinData();
  EXPECT_NE(colour(), usual);
}

// Whatever becomes of him meanwhile, the field is bright again, has its speed, and the skill has cost its cooldown.
TEST_F(PartyHeroes, ASkillEndsWithWhoeverFiredIt) {
  struct Case {
    const char* name;
    void (*happens)(EventHandlePcUnit&);
  } cases[] = {
      {"killed", [](auto& hero) { hero.SetUnitDieStatus(); }},
      {"stunned", [](auto& hero) { hero.Data().Buffs.isStun = true; }},
      {"reset", [](auto& hero) { hero.ResetPC(); }},
      {"removed", [](auto& hero) { hero.manager->DelUnit(hero); }},
  };
  int id = 1002;
  for (auto& one : cases) {
    SCOPED_TRACE(one.name);
    auto& hero = InTheMoment(id);
    auto character = hero.character;
    EXPECT_FALSE(character->isSkillCoolTime());
    heard.clear();
    one.happens(hero);
    Pass(0.1);
    EXPECT_FLOAT_EQ(battle->TimeScale(), 1);
    EXPECT_EQ(Times(Type::PC_UNIT_USE_SKILL_DARK_APPEAR), 1);
    EXPECT_TRUE(character->isSkillCoolTime());
    id++;
  }
}

// He strikes the nearest, who stands all the time: only a dagger that jumps on reaches the others.
TEST_F(PartyHeroes, ADaggerJumpsOnToTheNext) {
  auto& hero = Stand<EventHandlePcUnit>(1006);
  hero.character->active["103006"] = 10;
  Monster(10101, {0, -2});
  auto &second = Monster(10101, {1, -2}), &third = Monster(10101, {2, -2});
  BigIntegerExtend before = second.NowHP + third.NowHP;
  EXPECT_TRUE(Within(60, [&] { return second.NowHP + third.NowHP < before; }));
}

TEST_F(PartyHeroes, EachSkillIsSlowToItsEndWhateverEndsMeanwhile) {
  auto &first = Stand<EventHandlePcUnit>(star), &second = Stand<EventHandlePcUnit>(marksman);
  SkillMoments& moments = SkillMoments::Of(*battle);
  auto isSlowFor = [&](int count) {
    for (int i = 0; i < count; i++) {
      frames();
      if (battle->TimeScale() >= 1) return false;
    }
    return true;
  };
  for (int apart : {-20, 0, 3, 14, 40}) {  // frames between the end of one and the beginning of the other
    SCOPED_TRACE(apart);
    moments.Begin(first, star, true, {});
    ASSERT_TRUE(isSlowFor(40));
    if (apart >= 0) moments.End(first);
    Pass(std::max(apart, 0) / 60.0);
    moments.Begin(second, marksman, true, {});
    if (apart < 0) {
      EXPECT_TRUE(isSlowFor(-apart));
      moments.End(first);
    }
    EXPECT_TRUE(isSlowFor(60));
    battle->SetTimeScale(0.2f);  // a boss falls
    moments.End(second);
    Pass(1);
    EXPECT_FLOAT_EQ(battle->TimeScale(), 0.2f);
    battle->SetTimeScale();
    EXPECT_FLOAT_EQ(battle->TimeScale(), 1);
  }
}

TEST_F(PartyHeroes, AnOpponentsMomentEndsWithHimToo) {
  auto& boss = Monster(10103, {3, -2});  // the fall of a real one would slow the battle by itself
  Pass(0.1);
  int over = 0;
  SkillMoments::Of(*battle).Begin(boss, SkillMoments::ofBoss, true, [&] { over++; });
  EXPECT_LT(battle->TimeScale(), 1);
  boss.SetUnitDieStatus();
  Pass(0.1);
  EXPECT_FLOAT_EQ(battle->TimeScale(), 1);
  EXPECT_EQ(over, 1);
}

TEST_F(PartyHeroes, APauseOutlastsTheSkillInIt) {
  auto& hero = InTheMoment();
  battle->StopTimeScale(battle->node());
  hero.SetUnitDieStatus();
  Pass(2);
  EXPECT_EQ(battle->TimeScale(), 0);
  battle->ResetTimeScale(battle->node());
  EXPECT_FLOAT_EQ(battle->TimeScale(), 1);
}

TEST_F(PartyHeroes, ASkillInVainLeavesTheBlowUnderWayAlone) {
  auto& hero = Stand<EventHandlePcUnit>(marksman);
  auto& monster = Monster(10101, {2, -2});
  ASSERT_TRUE(Within(3, [&] { return hero.State() == UNIT_STATE::ATTACK_ING && hero.aniNow == UNIT_ANI::SKILL; }));
  const Excel::Active* blow = hero.pSkill;
  monster.MainTF().setPosition({200, -2, -2});
  monster.TargetPosition = {200, -2, -2};
  heard.clear();
  Ask(marksman);
  EXPECT_EQ(hero.pSkill, blow);
  EXPECT_EQ(hero.State(), UNIT_STATE::ATTACK_ING);
  monster.MainTF().setPosition({2, -2, -2});
  BigIntegerExtend before = monster.NowHP;
  EXPECT_TRUE(Within(2, [&] { return monster.NowHP < before; })) << "it still lands";
  EXPECT_EQ(Times(Type::PC_UNIT_USE_SKILL_FAIL), 1);
  EXPECT_FALSE(hero.character->isSkillCoolTime());
}

TEST_F(PartyHeroes, RunOffOnceAndOnlyWhoLives) {
  auto &hero = Stand<EventHandlePcUnit>(star), &dead = Stand<EventHandlePcUnit>(marksman);
  dead.SetUnitDieStatus();
  for (int i = 0; i < 2; i++) GameEventSubject::SendGameEvent(Type::UNIT_TOUCHATTACK_IS_DIE);
  EXPECT_FLOAT_EQ(hero.TimeScale(), 2);
  EXPECT_EQ(hero.State(), UNIT_STATE::HIDE_MOVE);
  EXPECT_EQ(dead.State(), UNIT_STATE::DEAD);
  float x = hero.MainTF().position().x;
  Pass(0.5);
  EXPECT_LT(hero.MainTF().position().x, x - 2);
}

// The same character may stand on both sides.
TEST_F(PartyHeroes, AnOpponentIsNobodyOfThePlayers) {
  struct Opponent : EventHandlePcUnit {
    UNIT_GENERIC GENERIC() const override { return UNIT_GENERIC::NPC_UNIT; }
  };
  auto& steps = TestSteps::Listen();
  auto& opponent = Stand<Opponent>(star);
  Stand<EventHandlePcUnit>(marksman);
  Ask(star);
  EXPECT_FALSE(opponent.pSkill && opponent.pSkill->IsSkill) << "only the player's heroes hear him";
  opponent.CallSkillAttack();
  heard.clear();
  Pass(0.5);
  EXPECT_TRUE(SkillMoments::Of(*battle).Has(opponent));
  EXPECT_EQ(Times(Type::PC_UNIT_USE_SKILL_SUCESS), 0);
  EXPECT_EQ(steps.LastAdd.count, 0);
}

TEST_F(PartyHeroes, APassiveCountsOnWhenItsLevelChanges) {
  struct Third : EventHandlePcUnit {
    bool IsPassive3(const Excel::Active& skill) const override { return skill.ID == 103002; }
    void SetPassive3Param(const Excel::ActiveinPassive&) override { passiveNCount = 3; }
    void Blow() { GameEventSubject::SendGameEvent(Type::PC_UNIT_USE_DEFAULT_ATTCK, unit->Idx()); }
  };
  auto& hero = Stand<Third>(star);
  hero.character->active["103002"] = 1;
  auto chance = Excel::SheetList::Inst->dic_ActiveinPassive->GetPassive3Sheet(1002, 1)->ActiveRate;
  ASSERT_LT(chance, 1);
  int fired = 0, blows = 3000;
  for (int i = 0; i < blows; i++) {
    if (i % 2) hero.character->active["103002"] = 1 + i / 2 % 2;
    hero.Blow();
    fired += hero.setPassive3NextAttack;
  }
  EXPECT_GT(fired, 100) << "a count that began anew with each level would never reach three";
  EXPECT_LT(fired, blows / 3);
}

}  // namespace
