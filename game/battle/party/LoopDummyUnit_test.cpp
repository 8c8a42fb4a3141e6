/*
 * Follows a decoy made from a hero's data through its short life by the names of its clips. It
 * also checks that the decoy is not taken for the hero, neither by the cooldown event nor by
 * GetPC, and that one on the opponent's side hurts the hero.
 */
#include "game/battle/party/LoopDummyUnit.h"

#include <gtest/gtest.h>

#include "game/battle/party/EventHandlePcUnit.h"
#include "game/battle/party/TestParty.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/tables/heroes/Actives.h"

namespace {

/// A hero, and the decoy that copies him.
struct Decoy : testing::Test, TestParty {
  // The base TestParty is built before these members, so `battle` exists when they use it; the
  // hero comes first because the decoy copies his data.
  EventHandlePcUnit& hero = Stand<EventHandlePcUnit>(1007);
  LoopDummyUnit& decoy = *BaseUnit::CreateObject<LoopDummyUnit>(1007, *battle);
  Excel::Active skill;

  Decoy() : TestParty({.lostWithout = ::Anchor::never}) {
    skill.SecondarySkillBaseStat = 3;
    decoy.Init(std::make_shared<AppDataPcDummy>(*hero.character), *battle, true);
    decoy.SetSkillIdx(skill, 0);
  }
};

TEST_F(Decoy, AppearsStandsAndIsGone) {
  auto clip = [&] { return decoy.aniMgr ? decoy.aniMgr->current()->name : ""; };
  Pass(0.1);
  EXPECT_EQ(clip(), "appear");
  Pass(1.5);
  EXPECT_EQ(clip(), "idle");
  // Now 3.2 seconds have passed, just more than the 3 it was given.
  Pass(1.6);
  EXPECT_EQ(clip(), "disppear");
  Ref<LoopDummyUnit> itself(decoy);
  EXPECT_TRUE(Within(2, [&] { return !itself; }));
}

TEST_F(Decoy, IsNotTheHero) {
  Character& character = *hero.character;
  auto left = [&] { return character.isSkillCoolTime() ? character.CoolTimeLeft() : 0; };
  GameManager::Mode = SceneList::Scenario_Loop;
  character.UpdateSkillCoolTime(GameManager::Mode, 100);
  double before = left();
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_COOLTIME_DECREASE, 1013, 0.25f, true, 0);
  // If the decoy answered the event too, 0.5625 of the time would be left instead of 0.75.
  EXPECT_NEAR(left(), before * 0.75, 0.5) << "shortened once";
  GameManager::Mode = SceneList::Logo;
  battle->DelUnit(hero);
  EXPECT_EQ(battle->ctrlList.GetPC(1007), nullptr) << "his place is free for him";
}

TEST_F(Decoy, OfAnOpponentFiresAtTheHeroes) {
  hero.SetPosition({2, -2, 0});
  Pass(0.1);
  BigIntegerExtend before = hero.NowHP;
  GameUnit* foe = battle->CreateNpcDummy(1007);
  ASSERT_TRUE(foe);
  foe->Init(std::make_shared<AppDataPcDummy>(*hero.character), *battle, true);
  foe->SetPosition({4, -2, 0});
  // Longer than the five seconds of waiting below, so the foe does not vanish before it has hit.
  skill.SecondarySkillBaseStat = 10;
  dynamic_cast<SkillPuppet&>(*foe).SetSkillIdx(skill, 107007);
  // Without his own decoy beside him, the shots have only the hero to go to.
  battle->DelUnit(decoy);
  EXPECT_TRUE(Within(5, [&] { return hero.NowHP < before; }));
}

}  // namespace
