/*
 * Lets a real battle run with nobody touching it and checks when the standby screen comes and what
 * takes it away. Each test sets the last touch or asks for the screen directly, lets time pass and
 * looks at the static flag. The slider is dragged by the rectangles that are drawn, as a finger
 * would do it.
 */
#include "game/ui/SleepTimeoutPanel.h"

#include <gtest/gtest.h>

#include "engine/widgets/pointer/Inspect.h"
#include "game/core/GameManager.h"
#include "game/services/options/GameOption.h"
#include "game/stage/battle/TestRoad.h"

namespace {

struct Standby : testing::Test, TestRoad {
  bool Shows() { return SleepTimeoutPanel::isSleepTimeOutOnOff; }
  void DragTo(float share) {
    auto track = engine::findShown(world, "SleepTimeoutPanel/slider").at(0).rect;
    auto thumb = engine::findShown(world, "slider/thumb").at(0).rect;
    Vec2 from = thumb.centre();
    run(fmt::format("press {} {}", from.x, from.y));
    // The handle's way is the track less its own width: with 300 and 40, a share of 0.8 moves it
    // by 208.
    run(fmt::format("move {} {}", from.x + (track.w - thumb.w) * share, from.y));
    // Measured before the release, which sends the handle back or takes the whole screen away.
    held = engine::findShown(world, "slider/thumb").at(0).rect.centre().x - world.input().pointer.x;
    run("release");
  }
  float held = 0;  // how far the handle was from the finger
};

TEST_F(Standby, ComesWhenNobodyTouchesAndTheFightGoesOn) {
  StandAt(1);
  SleepTimeoutPanel::ReSetLastTouchTime();
  Pass(298);
  EXPECT_FALSE(Shows());
  Pass(4);
  ASSERT_TRUE(Shows());
  EXPECT_FALSE(GameManager::Inst->IsPlayBGM());
  int wave = way().MaxClearStage;
  BigIntegerExtend gold = Owned(REWARD_TYPE::GOLD);
  EXPECT_TRUE(Within(120, [&] { return Owned(REWARD_TYPE::GOLD) > gold || way().MaxClearStage > wave; }));
  // The back key must not wake the game here, as it does on a desktop.
  run("back");
  EXPECT_TRUE(Shows());
}

TEST_F(Standby, StaysAwayFromWhoeverSitsThereWithoutPressing) {
  StandAt(1);
  using Kind = engine::InputEvent::Kind;
  for (Kind kind : {Kind::wheel, Kind::text, Kind::enter, Kind::move}) {
    SleepTimeoutPanel::ReSetLastTouchTime();
    Pass(200);
    // 400 seconds pass in each round, but only 200 of them after the event. The last round goes on
    // to 310, and the screen comes.
    device.events.push_back({kind, {640, 700}, 0, "a"});
    Pass(200);
    EXPECT_FALSE(Shows()) << int(kind);
  }
  Pass(110);
  EXPECT_TRUE(Shows());
}

TEST_F(Standby, ItsHandleStaysUnderTheFingerAndLeadsBackFromTheEndOnly) {
  run("size 2560 1440");
  // Spares the wait of 300 seconds: the next frame of the battle takes up the request.
  SleepTimeoutPanel::rightnowSleepActive = true;
  Pass(0.2);
  ASSERT_TRUE(Shows());
  DragTo(0.8f);
  EXPECT_NEAR(held, 0, 2);
  // Longer than the half second in which the handle returns, so the next drag starts from the
  // beginning.
  Pass(0.7);
  EXPECT_TRUE(Shows());
  DragTo(1);
  Pass(0.1);
  EXPECT_FALSE(Shows());
  EXPECT_TRUE(GameManager::Inst->IsPlayBGM());
}

TEST_F(Standby, IsTheTurnOfWhoeverSwitchesItOn) {
  GameOption::Option().SleepTimeOutOnOff = 0;
  SleepTimeoutPanel::ReSetLastTouchTime();
  Pass(310);
  EXPECT_FALSE(Shows());
  GameOption::Option().SleepTimeOutOnOff = 1;
  // With the option off the count began anew at 300. At 590 just 290 seconds have passed, at 610
  // it is 310.
  Pass(280);
  EXPECT_FALSE(Shows()) << "it counts from when the time was over";
  Pass(20);
  EXPECT_TRUE(Shows());
}

}  // namespace
