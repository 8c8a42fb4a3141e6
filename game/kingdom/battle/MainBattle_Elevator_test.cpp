/*
 * Plays whole fights in the lift and checks the clock, the win, the counted damage and how bosses
 * behave. Ride fills the shared CKStatus::Now, builds the battle and waits until it has begun; the
 * tests then strike with Blow or let time pass. MakeStrong keeps a unit alive while something else
 * is watched. CKStatus, the rules and the seen flag are shared by all tests, so a ride sets what
 * it needs anew. The last test needs no ride and checks only the text for a share.
 */
#include "game/kingdom/battle/MainBattle_Elevator.h"

#include <gtest/gtest.h>

#include "game/battle/TestMode.h"
#include "game/battle/party/BarricadeUnit.h"
#include "game/battle/party/SkillMoments.h"
#include "game/battle/party/TouchAttack.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/kingdom/CKStatus.h"
#include "game/kingdom/KingdomLadder.h"
#include "game/kingdom/battle/ElevatorUnits.h"
#include "game/kingdom/battle/QX_CKAssetPanel.h"
#include "game/tables/sheets/ConstDic.h"

namespace {

using GAME_MODE = CKStatus::GAME_MODE;

/// A ride with the game's own content. Who goes is level 1, so the monsters are weak, too.
struct Lift : TestMode {
  Ref<MainBattle_Elevator> lift;

  Lift() : TestMode({1001, 1002, 1003}) {}
  /// The doors have opened, and the party is there.
  void Ride(int floor, GAME_MODE ladder = GAME_MODE::NowKingdom) {
    // The rules and the status have to stand before the battle is made, since its firstUpdate
    // reads the floor.
    BattleRules::SetNow(&BattleRules::Of(SceneList::Elevator));
    CKStatus::Now.SetKingdom(*KingdomLadder(ladder).Stage(floor), ladder);
    CKStatus::Now.MonsterLevelInc = 1;
    // Starts as true so that a test can tell the outcomes apart: a booked win makes it false, a
    // loss leaves it.
    CKStatus::Now.isFought = true;
    // The -1 entries are empty places, and they must survive in the list of units.
    CKStatus::Now.joins = std::make_shared<std::vector<int>>(std::vector{1001, -1, 1002, 1003, -1});
    lift = Show(world.make("lift").add<MainBattle_Elevator>());
    EXPECT_EQ(lift->State, STAGE_STATE::IDLE);
    EXPECT_TRUE(Until(8, [&] { return lift->State == STAGE_STATE::BATTLE; }));
  }
  GameUnit& Boss() {
    for (GameUnit& monster : lift->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
      if (monster.Data().isBoss) return monster;
    // Throwing ends the test here, where a missing boss would otherwise give a reference to
    // nothing.
    throw std::runtime_error("there is no boss");
  }
  void Blow(GameUnit& unit, const BigIntegerExtend& damage, int by = 1001) {
    // The blow goes straight to the unit, neither critical nor from a skill, so no chance to miss
    // comes into it. The striker must be in the party.
    unit.DisplayOnDamaged(damage, false, false, *lift->ctrlList.GetPC(by), {}, false);
  }
  void MakeStrong(GameUnit& unit) {
    unit.SetMaxHP(1000000000);
    unit.setNowHp(1000000000);
  }
};

TEST_F(Lift, ATeamKeepsItsPlacesAndTheClockWaitsForIt) {
  Ride(1);
  EXPECT_EQ(lift->CreateUnitList(), (std::vector{1001, -1, 1002, 1003, -1, 1000, 2000}));
  // The clock also stands while nobody is left to fight, so the boss must not fall during the
  // wait.
  MakeStrong(Boss());
  EXPECT_EQ(lift->Clock().RemainTime(), sheets.tables->dic_CONST->Kingdom_Time);
  // 4 seconds lie within the start delay of 5, so the clock is untouched; after 6 more, 10 in all,
  // it must have run.
  Pass(4);
  EXPECT_EQ(lift->Clock().RemainTime(), sheets.tables->dic_CONST->Kingdom_Time);
  Pass(6);
  EXPECT_LT(lift->Clock().RemainTime(), sheets.tables->dic_CONST->Kingdom_Time);
}

TEST_F(Lift, ItsHallCoversATallWindow) {
  // Twice as tall as it is wide, so the hall has to be scaled by height to leave no gap.
  device.size = {900, 1800};
  Ride(1);
  float hall = 16.2f * lift->BackGroundObj->scale().y;
  // The camera's size is half the height of its view, hence the 2.
  EXPECT_GE(hall, 2 * lift->MainCamera->size);
}

/// Whatever is still in the air when the time is over comes too late.
TEST_F(Lift, TheClockEndsTheFightAtOnce) {
  Ride(1);
  GameUnit& boss = Boss();
  MakeStrong(boss);
  // Half a second replaces the full time. The limit of 20 below leaves room for the start delay
  // and the touch hero's arrival.
  const_cast<BattleClock&>(lift->Clock()).Set(0.5f);
  ASSERT_TRUE(Until(20, [&] { return lift->State != STAGE_STATE::BATTLE; }));
  EXPECT_EQ(lift->State, STAGE_STATE::DELAY_BATTLE_FAIL);
  EXPECT_TRUE(TouchAttack::Ins->isDieUnit);
  // Twice the boss's HP, so he would surely fall; the lost fight must stay lost all the same.
  Blow(boss, 2000000000);
  Pass(3);
  EXPECT_EQ(lift->State, STAGE_STATE::END);
  EXPECT_TRUE(lift->isNpcWin);
  EXPECT_TRUE(CKStatus::Now.isFought) << "nothing was paid";
}

TEST_F(Lift, IsWonWhenNobodyIsLeftAndTheDoorsClose) {
  Ride(6);  // two waves
  Pass(2);
  // The boss falls while waves are waiting, so the field may be empty and yet the battle has to go
  // on.
  Blow(Boss(), 1000000000);
  Pass(3);
  EXPECT_EQ(lift->State, STAGE_STATE::BATTLE) << "the others are still to come";
  // Whoever appears is struck down at once, until the last wave is used up and the state changes.
  ASSERT_TRUE(Until(60, [&] {
    for (GameUnit& monster : lift->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
      if (!monster.isDieUnit) Blow(monster, 1000000000, 1002);
    return lift->State != STAGE_STATE::BATTLE;
  }));
  EXPECT_FALSE(CKStatus::Now.isFought) << "it is booked";
  // END comes only after the door has closed, later than the booking.
  EXPECT_TRUE(Until(6, [&] { return lift->State == STAGE_STATE::END; }));
}

/// On a boss what was left of a blow counts, on the others the whole blow; whether anybody looks or not.
TEST_F(Lift, DamageAddsUp) {
  for (bool seen : {true, false}) {
    BattleQueues::SetSeen(seen);
    Ride(5);
    GameUnit& boss = Boss();
    MakeStrong(boss);
    // Both values are taken right before the blow, and no frame passes until they are compared, so
    // the difference is this blow alone.
    BigIntegerExtend before = lift->Damage().Of(1003), own = boss.NowHP;
    Blow(boss, 100000000, 1003);  // his special power cuts it
    BigIntegerExtend taken = own - boss.NowHP;
    EXPECT_LT(taken, 100000000);
    EXPECT_EQ(lift->Damage().Of(1003) - before, taken);
    // The old battle is removed, with two frames for it to go, before the next ride builds
    // another.
    lift->node().destroy();
    frames(2);
  }
  // The flag is shared, so it is set back for the tests that follow.
  BattleQueues::SetSeen(true);
}

TEST_F(Lift, ABossWithCompanyStands) {
  Ride(6);
  GameUnit& boss = Boss();
  MakeStrong(boss);
  ASSERT_TRUE(Until(30, [&] { return lift->Standing(UNIT_GENERIC::NPC_UNIT) > 1; }));
  // A boss in company drops each step, so even his target position must be exactly the same a
  // second later.
  float at = boss.TargetPosition.x;
  Pass(1);
  EXPECT_EQ(boss.TargetPosition.x, at);
}

/// From the first blow on he counts battle time; who is killed in the middle of his skill leaves a bright, fast field.
TEST_F(Lift, ASpecialBossCountsFromTheFirstBlow) {
  Ride(25);  // Old Rickety, who throws his crows
  lift->SetCreateUnitList({});
  // Only the barricade remains, and the empty list above keeps others from being created; nobody
  // can start his clock before the test does.
  for (int id : {1001, 1002, 1003, 1000}) lift->ctrlList.GetPC(id)->SetTerminated();
  auto& boss = dynamic_cast<ElevatorSkillBossUnit&>(Boss());
  MakeStrong(boss);
  Pass(4);
  EXPECT_FALSE(boss.HasClock());
  // One point of damage is enough to start the clock. No frame follows before the check, so the
  // whole waiting time must be left.
  boss.DisplayOnDamaged(1, false, false, *lift->HeroOfType(UNIT_TYPE::Barricade), {}, false);
  MakeStrong(*lift->HeroOfType(UNIT_TYPE::Barricade));
  float wait = CKStatus::Now.bossActiveStartTime;
  EXPECT_NEAR(boss.TimeToSkill(), wait, 0.1f);
  auto& moments = SkillMoments::Of(*lift);
  double begun = world.time().now;
  ASSERT_TRUE(Until(20, [&] { return moments.Has(boss); }));
  // The margin covers the time between a clock that has run out and the clip that opens the
  // moment.
  EXPECT_NEAR(world.time().now - begun, wait, 1.2);
  ASSERT_TRUE(Until(5, [&] { return !moments.Has(boss); }));
  ASSERT_TRUE(Until(25, [&] { return moments.Has(boss); })) << "again, after its cool time";
  EXPECT_LT(lift->TimeScale(), 1);
  // He dies while the field is dark and slow, so the moment has to be closed without his clip
  // reaching its end.
  boss.SetUnitDieStatus();
  Pass(0.1);
  EXPECT_FALSE(moments.Darken());
  EXPECT_TRUE(Until(4, [&] { return lift->TimeScale() >= 1; })) << "his fall is slow, too, but it ends";
}

/// He stands beside whom he means, and strikes again from his own place.
TEST_F(Lift, TheOneInTheCellarLeaps) {
  Ride(10, GAME_MODE::Basement);
  GameUnit& boss = Boss();
  MakeStrong(boss);
  Pass(2);
  boss.DisplayOnDamaged(1, false, false, *lift->HeroOfType(UNIT_TYPE::Barricade), {}, false);
  MakeStrong(*lift->HeroOfType(UNIT_TYPE::Barricade));
  auto leapt = [&] { return boss.goUnit ? std::abs(boss.goUnit->position().x) : 0; };
  ASSERT_TRUE(Until(20, [&] {
    bool fires = SkillMoments::Of(*lift).Has(boss);
    // He is held at x = 2 until the skill begins, so that there is a distance to leap.
    if (!fires) boss.SetPosition({2, -2.7f, -2.7f});  // he would have walked there by now
    return fires;
  }));
  float farthest = 0;
  // The greatest offset within 240 frames shows that he leapt; the 0 at the end shows that he is
  // back.
  for (int i = 0; i < 240; i++) frames(), farthest = std::max(farthest, leapt());
  EXPECT_GT(farthest, 2);
  EXPECT_EQ(leapt(), 0);
}

TEST(SharesOfABlow, AreNothingBeforeTheBossHasHp) {
  EXPECT_EQ(QX_CKAssetPanel::ShareOfBlow(50, 0, 1), "");
  EXPECT_EQ(QX_CKAssetPanel::ShareOfBlow(50, 1000, 1), "5.00%");
  EXPECT_EQ(QX_CKAssetPanel::ShareOfBlow(5000, 1000, 1), "100.00%");
}

}  // namespace
