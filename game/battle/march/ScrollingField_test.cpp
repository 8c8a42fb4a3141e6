/*
 * Checks that the landscape leaves no hole in the view, that the road stays at foot height in
 * differently shaped windows, and that lines, darkness and camera move together. The fixture sets
 * up a battle with a view of fixed width and shows one landscape. The tests then change the window
 * or move the camera, and run frames where the battle has to take the change in before it is
 * measured.
 */
#include "game/battle/march/ScrollingField.h"

#include <gtest/gtest.h>

#include "engine/motion/Tween.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"
#include "game/battle/party/TestParty.h"

namespace {

constexpr float view = 29.333332f;

struct WideField : testing::Test, TestParty {
  struct Wide : TestParty::Battle {
    ScrollingField field{*this};
  };
  engine::Camera& camera = world.make("camera").add<engine::Camera>();
  Wide& wide = world.make("wide").add<Wide>();

  WideField() : TestParty({.scrolls = true}) {
    // The width must be set before the landscape is shown, because the number of copies is worked
    // out from it.
    wide.SetCameraWidth(camera, view);
    wide.field.BackGroundSet(1);
  }
  /// What of the view no piece of a depth covers.
  float Gap(int depth) {
    std::vector<std::pair<float, float>> pieces;
    for (auto& piece : wide.BackGroundObj->children())
      if (auto* widget = piece->get<engine::Widget>(); widget && widget->depth() == depth) {
        auto corners = widget->corners();
        pieces.push_back({corners[0].x, corners[2].x});
      }
    // Sorted by left edge, the pieces can be swept once from left to right.
    std::ranges::sort(pieces);
    // `to` is how far the view is covered so far, starting at its left edge.
    float x = camera.node().worldPosition().x, to = x - view / 2, gap = 0;
    for (auto [from, end] : pieces) {
      if (end <= to) continue;
      // A piece that begins beyond the view counts as beginning at its right edge. In a view from
      // 0 to 30, pieces from -5 to 12 and from 13 to 31 leave a gap of 1.
      gap = std::max(gap, std::min(from, x + view / 2) - to);
      to = end;
    }
    // What remains on the right counts too; with no piece at all that is the whole view.
    return std::max(gap, x + view / 2 - to);
  }
};

TEST_F(WideField, CoversTheViewWhereverTheCameraGoes) {
  // The jumps go both ways, and the negative place tries the wrapping of pieces left of the
  // origin.
  for (float x : {0.f, 14.6f, -40.f, 75.3f, 88.f, 500.f})
    for (Vec2 screen : {Vec2{1280, 720}, {1280, 960}, {2520, 1080}}) {
      device.size = screen;
      frames(2);
      wide.field.MoveCamera(x);
      for (int depth = 0; depth < 5; depth++)
        EXPECT_LT(Gap(depth), 0.02f) << "depth " << depth << " at " << x << ", " << screen.x << " wide";
    }
}

TEST_F(WideField, StaysWhenTheWindowChangesItsShape) {
  wide.field.MoveCamera(75);
  device.size = {1280, 960};
  frames(2);
  EXPECT_NEAR(camera.lens().halfWidth(), view / 2, 1e-3) << "the same width";
  for (int depth = 0; depth < 5; depth++) EXPECT_LT(Gap(depth), 0.02f) << depth;
}

TEST_F(WideField, KeepsItsRoadBeneathTheFeetInEveryWindow) {
  constexpr float road = -2.6f;  // where everybody stands
  for (Vec2 screen : {Vec2{2560, 720}, {1280, 720}, {1000, 1400}, {1000, 2200}}) {
    device.size = screen;
    frames(2);
    Node& landscape = *wide.BackGroundObj;
    // Scaling must leave the road where it is: at a scale of 1.5 the landscape has to sit at 1.3,
    // since 1.3 - 3.9 = -2.6.
    EXPECT_NEAR(landscape.position().y + road * landscape.scale().y, road, 1e-3);
    float half = landscape.get<engine::Panel>()->height() * landscape.scale().y / 2;
    float middle = camera.node().worldPosition().y;
    // The lower edge must reach the bottom of the view, the upper edge its top.
    EXPECT_LE(landscape.position().y - half, middle - camera.size + 1e-3f) << screen.y;
    EXPECT_GE(landscape.position().y + half, middle + camera.size - 1e-3f) << screen.y;
    if (screen.x == 2560) EXPECT_EQ(middle, 0) << "the buttons at the lower edge hide nobody";
  }
}

TEST_F(WideField, LinesAndDarknessFollowTheCamera) {
  wide.field.MoveCamera(50);
  // This frame lets the battle take over 50 as the camera's position; the lines below are counted
  // from there.
  frames();
  wide.field.MoveCamera(60);
  EXPECT_FLOAT_EQ(wide.BarricadePosition, 50 + view / 2) << "from where it was when the frame began";
  EXPECT_FLOAT_EQ(wide.BombingPosition, 50 + 0.4f * view);
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR, true, 1002);
  frames(2);
  EXPECT_FLOAT_EQ(wide.DarkBg->node().worldPosition().x, 60);
  // A tenth of the way from 60 to 70.
  wide.field.Follow(70, 0.1f);
  EXPECT_FLOAT_EQ(wide.field.CameraX(), 61);
  // With time stopped the share of the way is 0, so the next call leaves the camera at 61.
  wide.StopTimeScale(wide.node());
  wide.field.Follow(70, 0.1f);
  EXPECT_FLOAT_EQ(wide.field.CameraX(), 61);
}

}  // namespace
