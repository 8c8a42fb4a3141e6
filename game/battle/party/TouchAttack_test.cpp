/*
 * Plays the touch hero through small battles and checks what a player would notice: how he drives
 * in and leaves, whom a tap picks, the pace of his blows, his charged skills and the raid gate.
 * Tests put him on the field through the party fixture, let time run with Pass or Within, then
 * look at his state, his place or the events heard. The jump has its own fixture with altered
 * skill rows and a subclass that drives it on.
 */
#include "game/battle/party/TouchAttack.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/battle/party/EventHandlePcUnit.h"
#include "game/battle/party/TestParty.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/tables/heroes/Actives.h"

namespace {

using Type = GameEventType;
constexpr int toucher = 1000, chargedSkill = 301001;

struct TouchHero : testing::Test, TestParty {
  TouchHero() : TestParty({.lostWithout = ::Anchor::never}) {}
  /// A row of the skill table for one test.
  const Excel::Active& Skill(int number) {
    skill = (*Excel::SheetList::Inst->dic_Active)[chargedSkill];
    skill.SkillNumber = number;
    return skill;
  }
  Excel::Active skill;
};

TEST_F(TouchHero, DrivesInAndOpensTheWayOnce) {
  auto& hero = Place<TouchAttack>(toucher);
  EXPECT_TRUE(battle->TouchHeroDrivesIn());
  EXPECT_TRUE(Within(2, [&] { return Times(Type::CHARACTER_CAR_REBATCH_POSITION) > 0; }));
  EXPECT_FALSE(battle->TouchHeroDrivesIn());
  Pass(3);
  EXPECT_EQ(Times(Type::CHARACTER_CAR_REBATCH_POSITION), 1);
  EXPECT_EQ(hero.State(), UNIT_STATE::IDLE);
}

// While he drives, SetState is refused, so IDLE leaves him in SPAWN_MOVE; ForceDie gets through
// all the same. Once he is gone, nobody is left to drive in.
TEST_F(TouchHero, KilledWhileHeDrivesHeLeaves) {
  auto& hero = Place<TouchAttack>(toucher);
  Pass(0.3);
  hero.SetState(UNIT_STATE::IDLE);
  EXPECT_EQ(hero.State(), UNIT_STATE::SPAWN_MOVE) << "nothing else stops him";
  hero.ForceDie();
  EXPECT_EQ(hero.State(), UNIT_STATE::DEAD);
  EXPECT_TRUE(Within(2, [] { return !TouchAttack::Ins; }));
  EXPECT_FALSE(battle->TouchHeroDrivesIn());
}

TEST_F(TouchHero, WhoLeavesDoesNotTakeTheNextAlong) {
  auto& first = Stand<TouchAttack>(toucher);
  auto& second = Stand<TouchAttack>(toucher);
  battle->DelUnit(first);
  EXPECT_EQ(TouchAttack::Ins.get(), &second);
}

/// Whom the player can still choose keeps him where he is, wherever the field has moved to.
TEST_F(TouchHero, GoesBackWhenNobodyIsInTheView) {
  rules.beyondBarricade = true;
  auto& hero = Stand<TouchAttack>(toucher);
  auto& first = Monster(10101, {2, -2});
  Pass(0.1);
  hero.TouchAttackCall(first.TargetPosition, false, false, true);
  Pass(0.1);
  first.SetUnitDieStatus();
  battle->cameraPosition.x = 50;
  hero.SetPosition({50, -2, 0});
  // Alive and 5 from the camera's middle, this one holds him for all five seconds, though no tap
  // has chosen it. At 75 it is 25 away and out of view, so he turns back and his x falls below 50.
  auto& monster = Monster(10101, {55, -2});
  Pass(5);
  EXPECT_EQ(hero.MainTF().position().x, 50);
  monster.SetPosition({75, -2, 0});
  EXPECT_TRUE(Within(5, [&] { return hero.MainTF().position().x < 50; }));
}

TEST_F(TouchHero, ATapChoosesTheNearestThatHeCanStrike) {
  auto& hero = Stand<TouchAttack>(toucher);
  auto &near = Monster(10101, {0, -2}), &far = Monster(10101, {4, -2});
  Monster(10104, {2, 0.4f});                         // flies
  Monster(10101, {battle->cameraWidth - 0.5f, -2});  // beyond the limit
  auto choice = [&](Vec2 tap) {
    hero.TouchAttackCall({tap.x, tap.y, 0}, true, false, true);
    return hero.TouchAttackTarget.get();
  };
  // The tap at 1 is 1 from the monster at 0 and 3 from the one at 4. At {3, 0.4} the flyer is
  // nearest, but he cannot strike it. The last tap lies beyond the screen, and the monster at its
  // edge is over the limit, so the one at 4 is chosen again.
  EXPECT_EQ(choice({1, -2}), &near);
  EXPECT_EQ(choice({3, 0.4f}), &far);
  EXPECT_EQ(choice({20, -2}), &far);
}

TEST_F(TouchHero, TapsStrikeNoFasterThanTheirPauseAllows) {
  auto& hero = Stand<TouchAttack>(toucher);
  // 1.5 ahead of him, but no further right than 0: from -3 that is -1.5, from -1 it is 0.
  auto& monster = Monster(
      10101, hero.MainTF().position().x + 1.5f < 0 ? Vec2{hero.MainTF().position().x + 1.5f, -2.8f} : Vec2{0, -2.8f});
  std::vector<int> clips;
  // A tap every 6 of 180 frames makes 30 taps. && stops at the first refusal, so a clip is noted
  // only for a blow that was struck.
  for (int frame = 0; frame < 180; frame++) {
    if (frame % 6 == 0 && hero.TouchAttackCall(monster.TargetPosition, false, false, true) &&
        hero.CheckNormalAttack() && hero.NormalAttackCall(false))
      clips.push_back(hero.aniName.back() - '0');
    frames();
  }
  ASSERT_GE(clips.size(), 4u);
  EXPECT_LE(clips.size(), 7u) << "a blow takes half a second, whatever the fingers do";
  EXPECT_EQ(std::vector(clips.begin(), clips.begin() + 4), (std::vector{1, 2, 3, 1}));
  Pass(1.6);
  ASSERT_TRUE(hero.TouchAttackCall(monster.TargetPosition, false, false, true) && hero.NormalAttackCall(false));
  EXPECT_EQ(hero.aniName, "attack1") << "after a rest the combo begins anew";
}

TEST_F(TouchHero, GoesToHisTargetAndBackWhenNobodyIsLeft) {
  auto& hero = Stand<TouchAttack>(toucher);
  float place = hero.MainTF().position().x;
  auto& monster = Monster(10101, {1, -2}, 5);
  ASSERT_TRUE(hero.TouchAttackCall({1, -2, 0}, false, false, true));
  // The tap counts though the blow is not possible yet. Nothing here calls NormalAttackCall, so
  // the kill must come from the blow he reserved for his arrival.
  EXPECT_FALSE(hero.CheckNormalAttack()) << "too far away";
  EXPECT_TRUE(Within(3, [&] { return monster.isDieUnit; })) << "he strikes when he arrives";
  EXPECT_LT(hero.MainTF().position().x, 1);
  Pass(1);
  EXPECT_GT(hero.MainTF().position().x, place + 3) << "he waits a little";
  EXPECT_TRUE(Within(4, [&] { return std::abs(hero.MainTF().position().x - place) < 0.1f; }));
  EXPECT_TRUE(Within(1, [&] { return hero.State() == UNIT_STATE::IDLE && hero.MainTF().scale().x > 0; }));
}

TEST_F(TouchHero, FiresHisChargedSkill) {
  auto& hero = Stand<TouchAttack>(toucher);
  heard.clear();
  hero.StartChargingAttack(chargedSkill);
  // Tell queues its event, so a moment must pass before it can be counted.
  Pass(0.1);
  EXPECT_EQ(Times(Type::PC_UNIT_USE_SKILL_FAIL), 1) << "there is nobody on the screen";
  EXPECT_FALSE(hero.ActiveAutoSkillAction);
  auto& monster = Monster(10101, {-2, -2.8f});
  hero.StartChargingAttack(chargedSkill);
  EXPECT_GT(hero.aniMgr->effect.outline.a, 0);
  BigIntegerExtend before = monster.NowHP;
  EXPECT_TRUE(Within(4, [&] { return monster.NowHP < before; }));
  EXPECT_TRUE(Within(4, [&] { return !hero.ActiveAutoSkillAction; }));
  EXPECT_EQ(hero.aniMgr->effect.outline.a, 0);
  EXPECT_EQ(hero.pSkill->IsSkill, 0) << "back to his blows";
  EXPECT_EQ(Times(Type::PC_UNIT_USE_SKILL_FAIL), 1);
  EXPECT_EQ(Times(Type::PC_UNIT_USE_SKILL_SUCESS), 1);
}

/// With a skill that jumps, which no row of ours is yet.
struct Jumper : TouchAttack {
  // PlayDumpAction does one step of the jump per call and returns at once outside PUSH_ATTACK, so
  // it can follow every action.
  void PlayNextAction() override {
    TouchAttack::PlayNextAction();
    PlayDumpAction();
  }
};

struct Jumps : TouchHero {
  std::shared_ptr<Excel::SheetList> before = Excel::SheetList::Inst;
  // Only the skill table is replaced. Both rows borrow the SeqNo of the real skill, so that
  // SetDumpAni finds a clip, and only row 1 has a group to search with.
  Jumps() {
    auto sheets = std::make_shared<Excel::SheetList>(*before);
    const Excel::Active& row = (*before->dic_Active)[chargedSkill];
    sheets->dic_Active = TestTable<Excel::ActiveDic>(
        {fmt::format("ID=1 SeqNo={} IsSkill=1 SkillNumber=17 SkillBasePercent=1 ActiveDataGroup=[{}]", row.SeqNo,
                     chargedSkill),
         fmt::format("ID=2 SeqNo={} IsSkill=1 SkillNumber=17", row.SeqNo)});
    Excel::SheetList::Publish(sheets);
  }
};

TEST_F(Jumps, InVainHeIsRefusedAndNothingElse) {
  auto& hero = Stand<Jumper>(toucher);
  auto& flyer = Monster(10101, {3, -2});
  flyer.FirstCallHpSet = false;  // on the screen, but nobody finds it yet
  // Three ways to fail: 1 has a group but finds nobody to jump on, 2 has no group, 3 is no row at
  // all. The first fails latest, after Arm, so timer and outline must be cleared again.
  for (int skill : {1, 2, 3}) {
    heard.clear();
    hero.StartChargingAttack(skill);
    Pass(0.1);
    EXPECT_EQ(Times(Type::PC_UNIT_USE_SKILL_FAIL), 1) << skill;
    EXPECT_EQ(Times(Type::PC_UNIT_USE_SKILL_SUCESS), 0) << skill;
    EXPECT_FALSE(hero.ActiveAutoSkillAction) << skill;
    EXPECT_EQ(hero.aniMgr->effect.outline.a, 0) << skill;
  }
}

TEST_F(Jumps, LandsThreeTimesAndOnceMoreHoweverManyFall) {
  struct Counting : Battle {
    int landings = 0;
    void HitStop(bool) override {
      // Four fall in the second landing.
      if (++landings == 2)
        for (int i = 0; i < 4; i++) GameEventSubject::SendGameEvent(Type::TOUCHATTACK_SKILL_DUMPKILL);
    }
  };
  auto& counting = world.make("battle").add<Counting>();
  counting.cameraWidth = battle->cameraWidth;
  counting.SetCharacterSpawns();
  counting.SetBattleStatus(STAGE_STATE::BATTLE);
  battle->node().destroy();
  battle = &counting;
  auto& hero = Stand<Jumper>(toucher);
  Monster(10101, {0, -2}), Monster(10101, {5, -2});
  hero.StartChargingAttack(1);
  EXPECT_EQ(hero.State(), UNIT_STATE::PUSH_ATTACK);
  EXPECT_TRUE(Within(10, [&] { return hero.State() != UNIT_STATE::PUSH_ATTACK; }));
  // He starts with three jumps. Landing 1 leaves 2; in landing 2 the first of the four kills adds
  // one before the landing takes one, which leaves 2 again; landings 3 and 4 use them up.
  EXPECT_EQ(counting.landings, 4);
}

TEST_F(TouchHero, GoesThroughTheRaidGate) {
  auto& hero = Stand<TouchAttack>(toucher);
  // Static because a lambda that captures cannot become a plain function pointer. It outlives the
  // test, so it is emptied first.
  static std::vector<int> steps;
  steps.clear();
  void (*note)(GameEvent&) = [](GameEvent& ge) { steps.push_back(ge.ReadInt()); };
  GameEventSubject::RegisterHandler(Type::RAID_ENTER_STAGING, note);
  GameEventSubject::SendGameEvent(Type::RAID_ENTER_STAGING, 0);
  Pass(0.5);
  EXPECT_FALSE(hero.TouchAttackCall({0, 0, 0}, true, false, true)) << "he waits";
  GameEventSubject::SendGameEvent(Type::RAID_ENTER_STAGING, 1);
  EXPECT_TRUE(Within(6, [] { return !TouchAttack::Ins; }));
  GameEventSubject::UnregisterHandler(Type::RAID_ENTER_STAGING, note);
  EXPECT_THAT(steps, testing::ElementsAre(0, 1, 2, 5));
}

TEST_F(TouchHero, TakesTheOthersAlong) {
  auto& hero = Stand<TouchAttack>(toucher);
  auto& other = Stand<EventHandlePcUnit>(1002);
  battle->SetBattleStatus(STAGE_STATE::END);
  battle->SetHideUnit_ToCar();
  EXPECT_EQ(other.State(), UNIT_STATE::HIDE_MOVE);
  float x = hero.MainTF().position().x;
  Pass(0.1);
  EXPECT_GT(hero.MainTF().position().x, x);
  EXPECT_TRUE(Within(6, [&] { return battle->CheckClearGroup(UNIT_GENERIC::PC_UNIT) == 0; }));
}

}  // namespace
