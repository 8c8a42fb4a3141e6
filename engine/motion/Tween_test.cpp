/*
 * Plays tweens over counted frames and compares the position, scale or alpha they leave behind.
 * The helper gives each one a straight curve over 60 frames, so one frame is a sixtieth of the
 * way. The frame after a start adds no progress, which is why many counts have one more than the
 * way needs, and some another to allow for rounding.
 */
#include "engine/motion/Tween.h"

#include <gtest/gtest.h>

#include "engine/frame/TestWorld.h"
#include "engine/motion/Tinted.h"

namespace engine::tween_test {

struct Paint : Component, Tinted {
  Color now;
  Color color() const override { return now; }
  void setColor(Color to) override { now = to; }
};

struct TweenTest : testing::Test, TestWorld {
  Node& moved = node();
  /// A second over 60 frames, straight.
  template <class T>
  T& tween() {
    T& made = moved.add<T>();
    made.duration = 1;
    made.curve = Curve::linear;
    return made;
  }
};

TEST_F(TweenTest, OneThatFailsDoesNotHoldUpTheOthers) {
  struct Fails : Tween {
    void show(float) override { throw std::runtime_error("fails"); }
  };
  node().add<Fails>().playForward();
  auto& slide = tween<TweenPosition>();
  slide.to = {60, 0, 0};
  slide.playForward();
  // One frame for the start and 30 of 60 for half the way. The failing tween stays running, since
  // it never gets past show(), and so is logged in each of the 31 frames.
  frames(31);
  EXPECT_FLOAT_EQ(moved.position().x, 30);
  EXPECT_EQ(logged.size(), 31u);
}

TEST_F(TweenTest, PlaysForwardAndBackAndTellsEachArrivalOnce) {
  auto& slide = tween<TweenPosition>();
  slide.from = {100, 0, 0};
  slide.to = {0, 50, 0};
  int arrived = 0;
  int id = slide.addFinished([&] {
    arrived++;
    EXPECT_FALSE(slide.running());
  });
  frames(3);
  EXPECT_EQ(moved.position(), Vec3()) << "nothing moves before it is told to";
  slide.playFromStart();
  EXPECT_EQ(moved.position(), slide.from) << "at once, not a frame later";
  frames(1 + 30);
  EXPECT_NEAR(moved.position().x, 50, 0.01);
  // Now 59 of the 60 steps are done, so it must still run; the two frames after this bring it to
  // its end.
  frames(29);
  EXPECT_TRUE(slide.running());
  frames(2);
  EXPECT_FALSE(slide.running());
  EXPECT_EQ(moved.position(), slide.to);
  EXPECT_EQ(arrived, 1);
  slide.playReverse();
  frames(31);
  EXPECT_NEAR(moved.position().x, 50, 0.01);
  slide.playForward();  // turns on the way
  // From the middle it needs the starting frame and 30 steps, with one to spare. The way back was
  // broken off, so it adds no arrival.
  frames(32);
  EXPECT_EQ(moved.position(), slide.to);
  EXPECT_EQ(arrived, 2);
  slide.removeFinished(id);
  slide.playReverse();
  frames(63);
  EXPECT_EQ(moved.position(), slide.from);
  EXPECT_EQ(arrived, 2);
}

TEST_F(TweenTest, AFinishActionMayStartItAgainAndLeave) {
  auto& grow = tween<TweenScale>();
  grow.to = {2, 2};
  // Declared before the action, which needs its own id to remove itself while it is being run.
  int id = 0, arrived = 0;
  id = grow.addFinished([&] {
    arrived++;
    grow.removeFinished(id);
    grow.playReverse();
  });
  grow.playForward();
  frames(62);
  EXPECT_TRUE(grow.running());
  frames(62);
  EXPECT_FALSE(grow.running());
  EXPECT_EQ(moved.scale(), (Vec3{1, 1, 1}));
  EXPECT_EQ(arrived, 1);
}

TEST_F(TweenTest, WaitsLoopsAndSwings) {
  auto& paint = moved.add<Paint>();
  auto& fade = tween<TweenAlpha>();
  fade.delay = 0.5f;
  fade.playFromStart();
  // The delay of 0.5 takes 30 frames after the first, so the alpha is still where the reset put
  // it. The next 30 make half of the way.
  frames(1 + 30);
  EXPECT_NEAR(paint.now.a, 0, 0.001);
  frames(30);
  EXPECT_NEAR(paint.now.a, 0.5f, 0.001);
  fade.delay = 0;
  fade.repeat = Repeat::loop;
  fade.playFromStart();
  // 75 steps are one and a quarter passes, and the loop starts the second from 0.
  frames(1 + 75);
  EXPECT_NEAR(paint.now.a, 0.25f, 0.001);
  fade.repeat = Repeat::swing;
  fade.playFromStart();
  // 60 steps there and 15 back leave 0.75. With 60 more it has gone 2.25 lengths and is on its way
  // forward again at 0.25.
  frames(1 + 60 + 15);
  EXPECT_NEAR(paint.now.a, 0.75f, 0.001);
  frames(60);
  EXPECT_NEAR(paint.now.a, 0.25f, 0.001);
  EXPECT_TRUE(fade.running());
}

TEST_F(TweenTest, StandsStillWhileItsNodeIsInactive) {
  auto& slide = tween<TweenPosition>();
  slide.to = {60, 0, 0};
  slide.playForward();
  frames(11);
  moved.setActive(false);
  frames(100);
  moved.setActive(true);
  // The first frame after the pause counts in full, since the tween was never started anew: 10
  // steps before and 10 after make 20.
  frames(10);
  EXPECT_NEAR(moved.position().x, 20, 0.01);
}

TEST(Keys, ReadAndGoThroughTheirValues) {
  Keys<Vec2> keys;
  // Two keys may share a time, and from then on the later one holds. The step belongs to the way
  // towards its key, so 0.9 still gives the value from 0.5.
  ASSERT_TRUE(readSetting("0 1 1, 0.5 2 3, 1 4 4 step, 1 0 0", keys));
  struct Case {
    float time;
    Vec2 value;
  } cases[] = {{0, {1, 1}}, {0.25f, {1.5f, 2}}, {0.5f, {2, 3}}, {0.9f, {2, 3}}, {1, {0, 0}}, {9, {0, 0}}};
  for (auto& one : cases) EXPECT_EQ(keys.at(one.time), one.value) << one.time;
  for (auto bad : {"", "0", "0 1", "0 1 1, 0.5 1 1 sideways", "1 0 0, 0.5 1 1", "x 1 1"})
    EXPECT_FALSE(readSetting(bad, keys)) << bad;
  EXPECT_EQ(keys.keys.size(), 4u) << "what cannot be read changes nothing";
}

}  // namespace engine::tween_test
