/*
 * Checks the size of the interface and the offsets of pins on a test device, whose screen and safe
 * area are set before a frame passes.
 */
#include "game/ui/parts/ScreenFit.h"

#include <gtest/gtest.h>

#include "game/ui/TestPanels.h"

namespace {

struct ScreenFit : testing::Test, TestPanels {};

TEST_F(ScreenFit, ShowsTheWholeDesign) {
  auto& root = *world.find<InterfaceRoot>();
  // The second size is in units of the 1280x720 design; 640x360 has the same shape and so shows
  // exactly that.
  for (auto [screen, shows] :
       {std::pair{Vec2{1280, 960}, Vec2{1280, 960}}, {{2400, 1080}, {1600, 720}}, {{640, 360}, {1280, 720}}}) {
    device.size = screen;
    frames();
    EXPECT_EQ(root.size(), shows) << screen.x;
  }
}

TEST_F(ScreenFit, KeepsPinsOffANotch) {
  device.size = {2400, 1080};
  struct Case {
    const char* side;
    Rect safe;
    Vec2 moved;
  };
  // beside loses 100 at the left and 50 at the right, below 40 at the bottom and 60 at the top.
  Rect beside{100, 0, 2250, 1080}, below{0, 40, 2400, 980};  // what is left of the screen
  for (auto [side, safe, moved] :
       {Case{"left", beside, {50, 0}}, Case{"topLeft", beside, {25, 0}}, Case{"bottomLeft", beside, {12.5f, 0}},
        Case{"topRight", beside, {-12, 0}}, Case{"right", beside, {-6, 0}}, Case{"bottom", below, {0, 20}},
        Case{"top", below, {0, -30}}, Case{"left", below, {0, 0}}, Case{"top' isFlagBtn='true", beside, {460, 0}}}) {
    device.safe = safe;
    // side is pasted between quotes, so the last case can close them and add isFlagBtn.
    addTemplate("UI/Test/Pin", fmt::format("<pin side='{}' class='SafeAreaAnchorPatch' offset='0 0'/>", side));
    frames();  // within one frame a file is read once
    auto* pin = world.part<Templates>().make("UI/Test/Pin", &ui().node())->get<Pin>();
    EXPECT_EQ(pin->offset(), moved) << side;
  }
}

}  // namespace
