/*
 * Opens bubbles at chosen pixels and checks where they lie, what they lie above and when they
 * close. The fixture turns pixels into places of the interface and reads the drawn rectangles
 * back, so the checks are made on what shows, not on the panel's fields. Times are counted in
 * frames, 60 to a second. The last test goes through a touched widget instead of calling the
 * bubble directly.
 */
#include "game/ui/QX_ToolTip.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/widgets/Layout.h"
#include "game/ui/TestPanels.h"
#include "game/ui/ToastMessage.h"

namespace {

constexpr UI_PANEL tooltip = UI_PANEL::QX_ToolTip;

struct ToolTip : testing::Test, TestPanels {
  /// A point of the screen in pixels, as a place in the interface.
  Vec3 at(float x, float y) {
    // The bubble takes world positions, while the tests think in pixels of the current screen
    // size; the lens has to be asked anew after each change of size.
    Vec2 place = world.part<Cameras>().lens(View::interface).toWorld({x, y});
    return {place.x, place.y, 0};
  }
  Rect bubble() {
    auto found = findShown(world, "sprite");
    return found.empty() ? Rect{} : found[0].rect;
  }
  std::string topMost() { return world.part<Layout>().topMostFirst().at(0)->node().name(); }
  void add(const char* inner) {
    addPanel(UI_PANEL::QX_CodePanel, inner);
    ui().ShowPanel(UI_PANEL::QX_CodePanel);
    frames();
  }
};

// One bubble stays open through all cases, so they also check that it returns above the point
// after it was turned below: y goes from 0.98 back to 0.02. Heights grow upwards here.
TEST_F(ToolTip, StaysInsideTheScreenAtEachEdge) {
  for (Vec2 size : {Vec2{1280, 720}, Vec2{1280, 960}, Vec2{2400, 1080}}) {
    device.size = size;
    frames();
    for (float x : {0.f, 0.02f, 0.12f, 0.5f, 0.9f, 1.f})
      for (float y : {0.02f, 0.5f, 0.98f})
        for (const char* text :
             {"Short", "Opens once you have cleared stage 120 of the main road, and not a moment before that."}) {
          QX_ToolTip::SetUpdateToolTIpData(text, at(x * size.x, y * size.y), false);
          // One frame more than the three layout passes, so the bubble has settled when it is
          // measured.
          frames(4);
          Rect seen = bubble();
          std::string where = fmt::format("{} at {} {} of {}", text, x, y, size.x);
          EXPECT_GE(seen.x, 0) << where;
          EXPECT_LE(seen.right(), size.x) << where;
          EXPECT_GE(seen.y, 0) << where;
          EXPECT_LE(seen.top(), size.y) << where;
          // Above the point, but near the upper edge.
          if (y > 0.9f)
            EXPECT_LT(seen.top(), y * size.y) << where;
          else
            EXPECT_GT(seen.y, y * size.y) << where;
        }
  }
}

TEST_F(ToolTip, LiesAboveThePanelThatItSpeaksOf) {
  // Exactly one bubble, and nothing above it.
  auto isSeen = [&] { return findShown(world, "QX_ToolTip").size() == 1 && topMost() == "QX_ToolTip"; };
  QX_ToolTip::SetUpdateToolTIpData("Gold", at(640, 360), false);
  EXPECT_TRUE(isSeen());
  addPanel(UI_PANEL::QX_SynthesisPanel, "<sprite picture='White'/>");
  ui().ShowPanel(UI_PANEL::QX_SynthesisPanel);
  frames();
  EXPECT_FALSE(isSeen());
  QX_ToolTip::SetUpdateToolTIpData("Stone", at(640, 360), false);
  EXPECT_TRUE(isSeen()) << "the one that was open comes to the top";
  ui().EndPanel(tooltip);
  // A toast goes on top of the panel.
  ToastMessage::ShowMessage("Done", 1);
  EXPECT_EQ(topMost(), "QX_ToastMessage");
  ui().EndPanel(UI_PANEL::QX_SynthesisPanel);
  // The bubble was closed before, so this opens it anew, now with no other panel to rise above;
  // its type must be the normal one.
  QX_ToolTip::SetUpdateToolTIpData("Gold", at(640, 360), false);
  EXPECT_EQ(ui().GetComponetPanel(tooltip)->isPanelType, PanelType::Normal);
}

TEST_F(ToolTip, HidesThreeSecondsAfterTheLastText) {
  QX_ToolTip::SetUpdateToolTIpData("One", at(640, 360), true);
  // Both texts are so short that they get the least time, 3 seconds. The first would end at 3; the
  // second starts at 2, still shows at 4.9 and is gone at 5.1.
  run(2);
  QX_ToolTip::SetUpdateToolTIpData("Two", at(640, 360), true);
  run(2.9);
  EXPECT_EQ(textOf("LBText"), "Two");
  run(0.2);
  EXPECT_FALSE(isOpen(tooltip));
}

TEST_F(ToolTip, ShowsWhileAWidgetIsHeldAndUntilItIsRead) {
  add("<widget name='gem' class='QX_ToolTipTouchControl' Description='Pays for everything' touch='true'/>");
  press("gem");
  frames();
  EXPECT_EQ(textOf("LBText"), "Pays for everything");
  release();
  frames(60);
  EXPECT_TRUE(isOpen(tooltip));
  // Four seconds after the release in all. The 19 bytes of the text get the least time of 3, which
  // has run out by then.
  frames(180);
  EXPECT_FALSE(isOpen(tooltip));

  // Pressed and released between two frames.
  Vec2 place = placeOf("gem");
  // Both events wait in the same queue, so no frame ever sees the widget held.
  device.events = {{InputEvent::Kind::press, place}, {InputEvent::Kind::release, place}};
  frames(10);
  EXPECT_TRUE(isOpen(tooltip)) << "a short tap is enough";
  device.events = {{InputEvent::Kind::press, {5, 5}}};
  frames(3);
  EXPECT_FALSE(isOpen(tooltip)) << "whoever goes on to something else wants to see that";
  device.events = {{InputEvent::Kind::release, {5, 5}}};
  frames(3);

  press("gem");
  frames();
  // The widget goes away while it is still pressed, and its bubble has to go with it.
  ui().EndPanel(UI_PANEL::QX_CodePanel);
  EXPECT_FALSE(isOpen(tooltip));
}

}  // namespace
