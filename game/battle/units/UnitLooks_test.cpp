// Units with a puppet, and what shows around them.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "game/account/TestAccount.h"
#include "game/battle/TestBattle.h"
#include "game/battle/arena/BattleTrace.h"
#include "game/battle/units/AppUnitNPC.h"
#include "game/battle/units/LifeStealEffectManager.h"
#include "game/battle/view/ShakeCamera.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/ui/TestPanels.h"

namespace {

struct Monster : AppUnitNPC {
  using GameUnit::Clip;
  using GameUnit::ClipOf;
};

// Each test begins with a battle already in the BATTLE state. The animation row is a copy, so a
// test can change its clips without touching the tables; units made by Stand point to that same
// copy and see the change.
struct Stage : testing::Test, TestPanels {
  ShippedSheets sheets;
  TestAccount account;
  TestBattle& battle = TestBattle::Begin(world);
  const Excel::Active& blow = *sheets.tables->dic_Active->TryGetValue(110101);
  Excel::Ani ani = *sheets.tables->dic_Ani->TryGetValue(10101);

  Stage() { battle.SetBattleStatus(STAGE_STATE::BATTLE); }
  Monster& Stand(TestUnit::Row row = {.HP = 100}) {
    auto record = std::make_shared<TestUnit>(row);
    record->Ani = &ani;
    auto& unit = battle.Add<Monster>(10101);
    unit.Init(record, battle, true);
    unit.SetPosition({0, 0, 0});
    return unit;
  }
  // The game clock takes one step before each frame, so both move on together.
  void Run(int count) {
    for (int i = 0; i < count; i++) {
      TimeControl::UpdateTime();
      frames();
    }
  }
  /// Frames until the blow that begins now is over.
  int Strike(Monster& unit) {
    unit.pSkill = &blow;
    unit.SetState(UNIT_STATE::ATTACK_ING);
    unit.SetAni(UNIT_ANI::SKILL, 1, nullptr);
    int count = 0;
    // The limit turns a blow that never ends into a wrong count instead of a test that hangs.
    while (unit.State() == UNIT_STATE::ATTACK_ING && count < 1000) {
      Run(1);
      count++;
    }
    return count;
  }
};

TEST_F(Stage, EveryBlowEnds) {
  Monster& unit = Stand();
  // At 60 frames a second, 0.76 seconds are 45.6 frames.
  EXPECT_NEAR(Strike(unit), 46, 1) << "the key attack_end, at 0.76 seconds";
  EXPECT_FLOAT_EQ(unit.AtkDelayTime, 0.8f);
  // Twice the speed halves that to 22.8 frames; the speed of 0 below counts as 0.1 and takes ten
  // times as long, 456.
  EXPECT_NEAR(Strike(Stand({.HP = 1, .ATTSPEED = 2})), 23, 1);
  EXPECT_NEAR(Strike(Stand({.HP = 1, .ATTSPEED = 0})), 456, 2) << "slower than a tenth it cannot become";
  ani.Skills = {"somersault"};
  EXPECT_LT(Strike(Stand()), 100) << "IDLE plays in place of a clip that nobody has drawn, and ends the blow";
  EXPECT_THAT(errors(), testing::Contains("Animation not found: somersault"));
}

TEST_F(Stage, ALongFrameLosesNoKey) {
  Monster& unit = Stand();
  unit.pSkill = &blow;
  unit.SetState(UNIT_STATE::ATTACK_ING);
  unit.SetAni(UNIT_ANI::SKILL, 1, nullptr);
  std::vector<std::string> keys;
  unit.aniMgr->onKey.add([&](engine::PuppetEntry&, const std::string& key) { keys.push_back(key); });
  Run(20);
  // The frames passed here make one long step in the middle of the clip. Keys that fall into it
  // must still be reported, each once and in their order.
  device.passFrames(18);
  Run(30);
  EXPECT_THAT(keys, testing::ElementsAre("hit", "hit01", "attack_end"));
}

TEST_F(Stage, StolenLifeHealsOnlyTheLiving) {
  Monster &healed = Stand(), &dead = Stand(), &from = Stand();
  for (auto* unit : {&healed, &dead}) unit->NowHP = 50;
  for (auto* unit : {&healed, &dead}) battle.AddLifeStealQueue(*unit, from, 20);
  // A flight lasts half a second, about 30 frames. After two of them both are under way, so one
  // target dies and the source leaves in mid-flight; the 40 frames that follow are enough for the
  // other to arrive.
  Run(2);
  dead.SetUnitDieStatus();
  battle.DelUnit(from);
  Run(40);
  // 50 and the stolen 20.
  EXPECT_EQ(healed.NowHP, 70);
  EXPECT_EQ(dead.State(), UNIT_STATE::DEAD);
  // Neither the flight that arrived nor the one whose target died may be left in the world.
  EXPECT_EQ(world.find<LifeStealEffectManager>(), nullptr);
}

TEST_F(Stage, AShotOfSomebodyWhoHasLeftStealsNoLife) {
  Monster &thief = Stand(), &struck = Stand();
  // Taken before the unit is deleted, because the blow further down still names it as its sender.
  Ref<GameUnit> sender(thief);
  Excel::Buff buff;
  buff.Type = Excel::Buff::lifeSteal, buff.Apply_Time = 60;
  thief.Data().Buffs.AddShield(buff, 1, 100, 0.5f);
  thief.Data().Buffs.RemoveBuffRemainTime(1);
  battle.DelUnit(thief);
  Run(2);
  struck.DisplayOnDamaged(20, false, false, *sender.held(), {}, false);
  // The blow of 20 still counts against the 100 it began with, though its sender is gone.
  EXPECT_EQ(struck.NowHP, 80);
}

TEST_F(Stage, NumbersLeaveOneAFrameAndOldOnesNotAtAll) {
  BattleTrace::Start();
  for (int i = 0; i < 200; i++) battle.FontDisplayObj(std::to_string(i), "FFFFFF", {}, false, 1);
  Run(70);
  battle.FontDisplayObj("late", "FFFFFF", {}, false, 1);
  Run(1);
  std::vector<std::string> shown = BattleTrace::Stop();
  // All 200 are asked for at once and one leaves per frame, so 70 frames could show 70. Only about
  // 60 come, as the rest have grown too old by then, and "late" is one more. It shows in its first
  // frame because nothing is left waiting before it.
  EXPECT_NEAR(double(shown.size()), 61, 2);
  EXPECT_THAT(shown.back(), testing::EndsWith("number late"));
}

TEST_F(Stage, WhatIsSaidAtTheEdgeIsSeenAsAWhole) {
  float edge = world.part<engine::Cameras>().lens(engine::View::battle).halfWidth();
  std::vector<float> seen;
  // The middle of the view, then one unit inside its left edge and one inside its right.
  for (float x : {0.f, 1 - edge, edge - 1}) {
    Monster& unit = Stand();
    unit.SetPosition({x, 0, 0});
    Run(2);
    unit.ShowDialogue("Who is that, and what does he want down here?");
    Run(2);
    auto bubble = findShown(world, "bubble");
    // The next line reads the first element, so the test has to stop here if there is none.
    ASSERT_EQ(bubble.size(), 1u);
    seen.push_back(bubble[0].rect.w);
    unit.ResetDialogue();
  }
  // A bubble cut off by the edge would be narrower than the one in the middle.
  EXPECT_THAT(seen, testing::Each(testing::FloatNear(seen[0], 0.1f)));
}

TEST_F(Stage, AShakeLeavesTheCameraWhereItStands) {
  auto& node = world.make("eye");
  auto& camera = node.add<engine::Camera>();
  node.add<ShakeCamera>();
  node.setPosition({3, 0, -10});
  // 0.2 seconds are 12 frames: after 3 the shake is still under way, and after 12 more it must be
  // over.
  GameEventSubject::SendGameEvent(GameEventType::SHAKE_CAMERA, 0.2f, 1.f, 0);
  Run(3);
  EXPECT_NE(camera.shake, Vec2{});
  EXPECT_EQ(node.position(), (Vec3{3, 0, -10}));
  // The shake shows in the centre of the lens, while the node keeps its position.
  EXPECT_NE(camera.lens().centre, (Vec2{3, 0}));
  Run(12);
  EXPECT_EQ(camera.shake, Vec2{});
}

}  // namespace
