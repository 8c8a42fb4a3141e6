/*
 * Sends a LeapingHero off with PC_UNIT_USE_SKILL and follows the x of his puppet's node, which
 * leaves 0 while he flies. One case runs the whole way there and back, one kills the monster
 * before he takes off, and one breaks the flight off with UNIT_TOUCHATTACK_IS_DIE. The first two
 * then wait for ATTACK_ING, which shows that the skill has let go of him.
 */
#include "game/battle/party/LeapingHero.h"

#include <gtest/gtest.h>

#include "game/battle/party/TestParty.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/tables/Looks.h"

namespace {

/// He has the clips of an archer, and dashes with them.
struct DashingHero : testing::Test, TestParty {
  std::vector<std::string>* clips = nullptr;
  std::vector<std::string> before;
  LeapingHero<EventHandlePcUnit>* hero = nullptr;

  DashingHero() : TestParty({.lostWithout = ::Anchor::never}) {
    hero = &Stand<LeapingHero<EventHandlePcUnit>>(1002);
    clips = const_cast<std::vector<std::string>*>(&hero->unit->Ani->Skills);
    *clips = {"attack1", "attack2", "skill_cast", "skill_end", "skill_hit", "skill_idle"};
  }
  Vec3 Puppet() const { return hero->goUnit->position(); }
};

TEST_F(DashingHero, FliesThereStrikesAndIsBack) {
  auto& monster = Monster(10101, {5, -2});
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL, 1002, false);
  ASSERT_TRUE(Within(5, [&] { return Puppet().x > 5; }));
  // Read only now, so that damage from before the puppet got past 5 does not count as the blow.
  BigIntegerExtend hp = monster.NowHP;
  EXPECT_TRUE(Within(3, [&] { return monster.NowHP < hp; }));
  EXPECT_TRUE(Within(3, [&] { return Puppet().x == 0; }));
  hp = monster.NowHP;
  EXPECT_TRUE(Within(10, [&] { return hero->State() == UNIT_STATE::ATTACK_ING; })) << "he fights on";
}

TEST_F(DashingHero, StaysWhenNobodyIsLeftToHit) {
  auto& monster = Monster(10101, {5, -2});
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL, 1002, false);
  // Six frames: the skill has begun, but the puppet has not left yet.
  Pass(0.1);
  monster.SetUnitDieStatus();
  // Three seconds at 60 frames each, checked frame by frame, so that even a short hop fails.
  for (int i = 0; i < 180; i++) {
    frames();
    ASSERT_EQ(Puppet().x, 0);
  }
  Monster(10101, {5, -2});
  EXPECT_TRUE(Within(10, [&] { return hero->State() == UNIT_STATE::ATTACK_ING; })) << "he fights on";
}

TEST_F(DashingHero, IsBackBeforeHeRunsFromTheField) {
  Monster(10101, {5, -2});
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL, 1002, false);
  ASSERT_TRUE(Within(5, [&] { return Puppet().x > 1; }));
  GameEventSubject::SendGameEvent(GameEventType::UNIT_TOUCHATTACK_IS_DIE);
  // No frame runs between the event and this check: the handler itself must bring the puppet home.
  EXPECT_EQ(Puppet().x, 0);
  float before = hero->TargetPosition.x;
  EXPECT_TRUE(Within(1, [&] { return hero->TargetPosition.x < before - 1; }));
}

}  // namespace
