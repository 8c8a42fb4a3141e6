/*
 * Checks the conversions between pixels, battle and interface, the choice of view and camera, and
 * the visible part of the design. The CameraTest cases work on the world and device of TestWorld,
 * while VisibleDesign needs neither.
 */
#include "engine/draw/Camera.h"

#include <gtest/gtest.h>

#include "engine/frame/TestWorld.h"

namespace engine::camera_test {

struct CameraTest : testing::Test, TestWorld {
  // Bases are built before members, so `world` exists when this is bound.
  Cameras& cameras = world.part<Cameras>();
};

void near(Vec2 a, Vec2 b) {
  EXPECT_NEAR(a.x, b.x, 1e-3f);
  EXPECT_NEAR(a.y, b.y, 1e-3f);
}

TEST_F(CameraTest, APointOfTheBattleIsFoundOnTheInterface) {
  device.size = {2400, 1080};
  auto& camera = node("camera").add<Camera>();
  camera.size = 8;
  camera.node().setPosition({3, 0, -10});
  near(cameras.lens(View::battle).toWorld({1200, 540}), {3, 0});
  // 540 pixels above the middle, at 1080 / 2 / 8 = 67.5 pixels per unit, are 8 units.
  near(cameras.lens(View::battle).toWorld({1200, 1080}), {3, 8});
  near(cameras.onInterface({3, 8}), {0, 1});
  // The left edge of the screen, 1200 pixels from the middle at the interface's 540 per unit.
  near(cameras.onInterface({3 - 8 * 2400 / 1080.f, 0}), {-2400 / 1080.f, 0});
}

TEST_F(CameraTest, TheRootAboveAnObjectDecidesItsView) {
  Node &panel = node("panel", &node("UI")), &unit = node("unit");
  cameras.addRoot(*panel.parent());
  EXPECT_EQ(cameras.viewOf(panel), View::interface);
  EXPECT_EQ(cameras.viewOf(unit), View::battle);
  unit.setParent(&panel);
  EXPECT_EQ(cameras.viewOf(unit), View::interface);
}

TEST_F(CameraTest, TheLatestCameraOfAViewCounts) {
  node("first").add<Camera>().size = 4;
  auto& second = node("second").add<Camera>();
  // Being off does not hand the view back to the first camera; only the second one's removal does.
  second.on = false;
  EXPECT_FALSE(cameras.lens(View::battle).on);
  EXPECT_TRUE(cameras.lens(View::interface).on);
  second.node().destroy();
  frames();
  EXPECT_EQ(cameras.lens(View::battle).size, 4);
}

TEST(VisibleDesign, ScreensShowMoreWhereTheyHaveRoom) {
  near(visibleDesign({1280, 720}), {1280, 720});
  near(visibleDesign({1280, 960}), {1280, 960});
  near(visibleDesign({2400, 1080}), {1600, 720});
}

}  // namespace engine::camera_test
