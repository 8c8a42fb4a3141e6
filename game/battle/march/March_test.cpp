// Whoever marches: the touch hero ahead, the party behind him, and what they meet.
#include <gtest/gtest.h>
#include <cmath>

#include "game/battle/march/FollowingHero.h"
#include "game/battle/march/KnockBack.h"
#include "game/battle/march/LeadingTouchHero.h"
#include "game/battle/march/MarchingMonster.h"
#include "game/battle/party/TestParty.h"
#include "game/combat/stats/Status_Unit.h"

namespace {

constexpr int himself = 1000, archer = 1002;

struct Leader : LeadingTouchHero {
  // A test can shorten the field while he walks.
  float end = noEnd;
  float WalksTo() const override { return end; }
};
struct Follower : FollowingHero {
  float reach = 5;
  bool StandsHere() const override {
    // The difference has a sign, so a living monster behind him makes him stand as well, however
    // far away it is.
    for (GameUnit& monster : manager->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
      if (!monster.isDieUnit && monster.TargetPosition.x - TargetPosition.x <= reach) return true;
    return false;
  }
  float Behind() const override { return 4; }
  bool isHit = false;
  void BeginBlow(GameUnit* target, bool now) override { isHit = true, FollowingHero::BeginBlow(target, now); }
};

struct March : testing::Test, TestParty {
  March() : TestParty({.lostWithout = ::Anchor::never, .scrolls = true, .distance = Distance::sideways}) {
    // Far beyond every place used here, so the barricade spares no monster unless a test calls
    // Look.
    battle->BarricadePosition = 1000;
  }
  template <class T>
  T& At(int id, float x) {
    T& hero = Stand<T>(id);
    hero.SetPosition({x, -2, 0});
    // A frame passes before the hero is handed out, so tests read his position afresh and do not
    // take x for granted.
    frames();
    return hero;
  }
  void Look(float x) {
    battle->cameraPosition.x = x;
    // The barricade goes along with the right edge of the view.
    battle->BarricadePosition = x + battle->cameraWidth;
  }
};

TEST_F(March, TheTouchHeroWalksOnUntilSomebodyIsInReach) {
  auto& hero = At<Leader>(himself, 0);
  float x = hero.TargetPosition.x;
  auto& ahead = Monster(10101, {30, -2});
  Pass(1);
  // In one second he covers about his speed in units; the tolerance leaves room for a few frames.
  EXPECT_NEAR(hero.TargetPosition.x - x, hero.Data().Final_MOVSPD(), 0.3f) << "a monster far ahead does not stop him";
  EXPECT_TRUE(Within(10, [&] { return hero.aniNow == UNIT_ANI::IDLE; }));
  // The first blow of his combo sets where he halts, as CheckRange has it.
  float reach = hero.Data().SkillSeq.SkillSeq()[0]->Group()[0]->Distance;
  EXPECT_NEAR(ahead.TargetPosition.x - hero.TargetPosition.x, reach, 0.3f);
  Pass(3);
  EXPECT_NEAR(ahead.TargetPosition.x - hero.TargetPosition.x, reach, 0.3f) << "nor does he go back";
  // As long as the monster lives it would hold him up, so it must go before the end of the field
  // can be tested.
  battle->DelUnit(ahead);
  hero.end = hero.TargetPosition.x + 5;
  Pass(5);
  EXPECT_NEAR(hero.TargetPosition.x, hero.end, 0.3f) << "the end of the field";
  // The mode has set no HP of its own, so the maximum stays 0 while his HP are filled from his
  // stats.
  EXPECT_EQ(hero.MaxHP(), 0);
  EXPECT_EQ(hero.NowHP, hero.Data().Final_MaxHp());
}

TEST_F(March, OthersFollowHimAndHurryBackIntoThePicture) {
  auto& leader = At<Leader>(himself, 0);
  auto& hero = At<Follower>(archer, -4);
  float pace = leader.Data().Final_MOVSPD();
  Pass(2);
  EXPECT_GT(hero.TargetPosition.x, leader.TargetPosition.x - 6);
  Look(leader.TargetPosition.x);
  // This is meant to put him out of the picture, 20 behind the camera, in the middle of a blow.
  hero.SetPosition({leader.TargetPosition.x - 20, -2, 0});
  hero.GameUnit::SetState(UNIT_STATE::ATTACK_ING);
  frames(2);
  EXPECT_EQ(hero.State(), UNIT_STATE::IDLE) << "his blow is over, or he would never strike again";
  float before = hero.TargetPosition.x;
  Pass(0.5);
  // Half a second at 1.5 times the pace makes 0.75 of it.
  EXPECT_NEAR(hero.TargetPosition.x - before, 0.75f * pace, 0.1f * pace);
  // He belongs 4 behind, so catching up ends at a gap of 4; the 0.1 is slack.
  EXPECT_TRUE(Within(20, [&] { return leader.TargetPosition.x - hero.TargetPosition.x < 4.1f; }));
}

TEST_F(March, NobodyCatchesUpWithATouchHeroWhoIsGone) {
  auto& leader = At<Leader>(himself, 0);
  auto& hero = At<Follower>(archer, -40);
  // Without a touch hero there is nobody to run to and the pace is 0, so even 40 away he must stay
  // put.
  battle->DelUnit(leader);
  frames();
  float x = hero.TargetPosition.x;
  Pass(1);
  EXPECT_FLOAT_EQ(hero.TargetPosition.x, x);
}

TEST_F(March, NewcomersAreSparedForAMoment) {
  struct Still : MarchingMonster {
    bool CheckDelayTime() override { return true; }
  };
  At<Leader>(himself, 0);
  auto& hero = At<Follower>(archer, 0);
  auto& monster = *BaseUnit::CreateObject<Still>(10101, *battle);
  monster.Init(std::make_shared<AppDataNPC>(10101, 1.f), *battle, true);
  // At 2 it is well within his reach of 5, so distance is not what holds him back below.
  monster.SetPosition({2, -2, 0});
  Pass(0.15);
  EXPECT_FALSE(monster.CanAttacked() || hero.isHit);
  EXPECT_TRUE(Within(2, [&] { return hero.isHit; }));
}

TEST_F(March, FlyersHoverAroundTheCamera) {
  Look(200);
  auto& monster = *BaseUnit::CreateObject<MarchingMonster>(10104, *battle);
  monster.Init(std::make_shared<AppDataNPC>(10104, 1.f), *battle, true);
  monster.SetPosition({200, 0, 0});
  // The bounds start the wrong way round, so that the first height replaces both.
  std::pair<float, float> y{9, -9};
  for (int i = 0; i < 600; i++) {
    frames();
    y = {std::min(y.first, monster.TargetPosition.y), std::max(y.second, monster.TargetPosition.y)};
    // Checked in each frame, since a short trip out of the view would not show at the end.
    ASSERT_LT(std::abs(monster.TargetPosition.x - 200), battle->cameraWidth);
  }
  EXPECT_GT(y.second - y.first, 0.3f);
}

TEST_F(March, WhoIsThrownBackArrivesOnceEvenDead) {
  auto& monster = Monster(10101, {20, -2});
  KnockBack thrown;
  // The curve passes 0.9 where 4t² reaches about 0.926, at t = 0.481. Starting at 0.15 leaves
  // 0.331 s, which is 20 frames of 1/60 s, hence the third of a second expected below.
  thrown.Begin(monster, -10, [](float seconds) { return std::exp2(4 * seconds * seconds) - 1; }, 0.15f);
  int arrived = 0, frames = 0;
  float last = 20;
  monster.SetUnitDieStatus();
  for (; thrown.IsUnderWay() && frames < 100; frames++) {
    arrived += thrown.Step(monster, 1 / 60.f);
    // He is thrown to the left, so x may never grow from one frame to the next.
    EXPECT_LE(monster.MainTF().position().x, last);
    last = monster.MainTF().position().x;
  }
  // Exact, because on arrival he is put on the goal itself, 20 - 10, and not on a point of the
  // curve.
  EXPECT_EQ(last, 10);
  EXPECT_NEAR(frames / 60., 1 / 3., 0.04);
  // Once he is there the curve is gone, and a further step reports nothing.
  EXPECT_FALSE(thrown.Step(monster, 1));
  EXPECT_EQ(arrived, 1);
}

}  // namespace
