// Who fires the touch hero's skills, and when.
#include "game/run/skills/RunSkills.h"

#include <gtest/gtest.h>

#include "game/battle/party/TouchAttack.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/run/TestRun.h"
#include "game/run/skills/Season2SkillCooltimeControl.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"

namespace {

using Status = RunSkills::Status;

struct FiringSkills : testing::Test, TestRun {
  static constexpr int plain = 303401;  // waits for nothing

  // The table hands out const rows, so the cast is what lets a test rewrite one in place. The id
  // has to be in the sheet, because the pointer found is dereferenced at once.
  Excel::Active& Row(int id) {
    return const_cast<Excel::Active&>(*Excel::SheetList::Inst->dic_Active->TryGetValue(id));
  }
  RunSkills::Place Now(int place = 0) { return running().skills.Look(place); }
  // Success is read off the first place alone: its skill has fired once its status turns to
  // SkillCoolTime.
  bool Fires(double seconds) {
    return Within(seconds, [&] { return Now().status == Status::SkillCoolTime; });
  }
  /// One skill of a kind that nobody sells, and somebody to use it on.
  TouchAttack& Meet(int number) {
    // The kind is written into the row before the command gives the hero the skill. Waiting for an
    // enemy in view then leaves the skill's own condition as the thing under test.
    Row(plain).SkillNumber = number;
    run("skills 1 303401");
    EXPECT_TRUE(ArrivesAt(1));
    EXPECT_TRUE(Within(5, [&] { return TouchAttack::Ins->IsEnemyInCamera(true); }));
    return *TouchAttack::Ins;
  }
  // One frame runs after the event, so a test can look at the outcome straight away.
  void Happens(GameEventType what) {
    GameEventSubject::SendGameEvent(what);
    driver->frames(1);
  }
};

TEST_F(FiringSkills, OneWaitsForTheSecondHalfOfABossesTime) {
  Meet(27);
  auto& battle = running();
  battle.skills.Tap(0);
  EXPECT_FALSE(Fires(0.2)) << "there is no boss";
  // With 60 of 100 seconds left the first half still runs; 40 left is past the middle. Number 27
  // is one that CanCallAutoSkill turns away, so no second tap is needed.
  battle.TotalRemainTime = 100, battle.RemainTime = 60;
  EXPECT_FALSE(Fires(0.2));
  battle.RemainTime = 40;
  EXPECT_TRUE(Fires(0.2));
}

TEST_F(FiringSkills, OneWaitsUntilSomebodyIsNear) {
  // So short a reach that nobody stands within it. Nobody taps here either: raising it to 20 is
  // all that changes before the skill fires.
  const_cast<Excel::ActiveDataGroup*>(Row(plain).Group()[0])->Distance = 1e-3f;
  Meet(5);
  EXPECT_FALSE(Fires(0.5));
  const_cast<Excel::ActiveDataGroup*>(Row(plain).Group()[0])->Distance = 20;
  EXPECT_TRUE(Fires(1));
}

TEST_F(FiringSkills, OneAnswersWhateverHappens) {
  TouchAttack& hero = Meet(18);
  running().hasDamagedSomeOne = true;
  running().skills.Tap(0);
  EXPECT_FALSE(Fires(0.1));
  // At full HP he is above the share of 0.5 that the row now asks for, so the same event does
  // nothing until he is down to 0.4.
  Row(plain).SkillCast_HPRate = 0.5f;
  Happens(GameEventType::TOUCHATTACK_SKILL_CONDITION_KILL);
  EXPECT_EQ(Now().status, Status::Condition) << "he is well";
  hero.setNowHp(hero.MaxHP() * 0.4f);
  Happens(GameEventType::TOUCHATTACK_SKILL_CONDITION_KILL);
  EXPECT_TRUE(Fires(0.1));
}

TEST_F(FiringSkills, OneAnswersEverySecondTime) {
  Row(plain).SkillActiveCount_MainChar_Hit = 1;
  Meet(29);
  int fired = 0;
  constexpr int times = 60;
  for (int i = 0; i < times; i++) {
    TouchAttack& hero = *TouchAttack::Ins;
    // Whatever the last pass fired is cleared, rest included, so that each pass begins ready. One
    // blow fills the threshold of 1.
    hero.ClearCurrentSkill();
    Account::Inst->s2CooltimeManager->TryGetTouchSkill(plain)->cooldownTime = 0;
    running().hasDamagedSomeOne = true;
    Happens(GameEventType::TOUCHATTACK_SKILL_CONDITION_BEHIT);
    fired += Now().status == Status::SkillCoolTime;
  }
  // The range runs from 16 to 44. For 60 even chances the usual spread is about 3.9, so 14 is wide
  // enough that luck hardly ever fails the test.
  EXPECT_NEAR(fired, times / 2, 14);
}

TEST_F(FiringSkills, OneNeedsHisOwnWeapon) {
  TouchAttack& hero = Meet(4);
  hero.Data().Buffs.isChangeProjectile = true;
  running().skills.Tap(0);
  EXPECT_FALSE(Fires(0.1));
  hero.Data().Buffs.isChangeProjectile = false;
  running().skills.Tap(0);
  EXPECT_TRUE(Fires(0.1));
}

TEST_F(FiringSkills, ABoostTapsForThePlayer) {
  Meet(13);
  EXPECT_FALSE(Fires(3));
  run("give SHOP_BUFF 600 30");
  EXPECT_TRUE(Fires(10));
}

/// Each skill that he has with him heals him for a kill.
TEST_F(FiringSkills, HeFightsOnPastHisDeath) {
  run("skills 3 303201 303001 304001");
  ASSERT_TRUE(ArrivesAt(1));
  TouchAttack& hero = *TouchAttack::Ins;
  ASSERT_TRUE(Within(5, [&] { return hero.IsEnemyInCamera(true); }));
  auto strike = [&] { hero.DisplayOnDamaged(hero.MaxHP() * 9, false, false, hero, {}, false); };
  strike();
  EXPECT_FALSE(hero.isDieUnit);
  EXPECT_EQ(hero.NowHP, 1);
  GameEventSubject::SendGameEvent(GameEventType::TOUCHATTACK_SKILL_CONDITION_KILL);
  // The one point of HP that he had left is lost in the tolerance: the kill gave him 0.12 of his
  // HP, or 0.04 for each of three skills on average.
  EXPECT_NEAR(hero.HpShare(), 0.12, 1e-3);
  strike();
  EXPECT_FALSE(hero.isDieUnit);
  EXPECT_EQ(running().skills.Look(0).status, RunSkills::Status::SkillCoolTime);
  // The same blow kills him only after the fury has ended and while the skill that saved him still
  // rests.
  EXPECT_TRUE(Within(8, [&] { return !hero.Data().Buffs.IsDeadManFury; }));
  strike();
  EXPECT_TRUE(hero.isDieUnit);
}

/// A tap fires only what waits for nothing else; the game's own pause stops the rest.
TEST_F(FiringSkills, OneSkillWaitsForAFinger) {
  run("skills 1 303401 303001");
  ASSERT_TRUE(ArrivesAt(1));
  auto& skills = running().skills;
  auto now = [&](int place) { return skills.Look(place); };
  ASSERT_TRUE(Within(5, [&] { return TouchAttack::Ins->IsEnemyInCamera(true); }));
  // 303001 counts blows in a row, so a finger cannot hurry it.
  skills.Tap(1);
  EXPECT_EQ(now(1).status, RunSkills::Status::Condition);
  EXPECT_TRUE(Within(5, [&] {
    skills.Tap(0);
    return now(0).status == RunSkills::Status::SkillCoolTime;
  }));
  float rest = now(0).rest;
  run("pause on");
  run("run 2");
  EXPECT_EQ(now(0).rest, rest);
  run("pause off");
  run("speed 3");
  run("run 1");
  // One second at speed 3 takes 1 off the rest and not 3.
  EXPECT_NEAR(now(0).rest, rest - 1, 0.05) << "whatever the speed of the battle";
}

}  // namespace
