/*
 * Drives a scroll view, its content and its bar with simulated drags, releases and wheel notches,
 * and checks how far the content has moved. Each test starts from the fixture's fresh screen: ten
 * rows of 100 in a view of 300, which leaves 700 pixels to scroll. The tests let frames pass after
 * an input, because momentum and springs move the content only as frames advance.
 */
#include "engine/widgets/controls/ScrollView.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/widgets/TestScreen.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ProgressBar.h"

namespace engine::scroll_test {

using testing::ElementsAre;

struct ScrollViewTest : testing::Test, TestScreen {
  Node& panel = open(R"(
<panel>
  <scroll rect="0 0 200 300" bar="bar"><grid cell="200 100">
    <widget/> <widget/> <widget/> <widget/> <widget/> <widget/> <widget/> <widget/> <widget/> <widget/>
  </grid></scroll>
  <scrollbar name="bar" vertical="true" rect="110 0 10 300"><sprite id="thumb" width="10"/></scrollbar>
</panel>)");
  ScrollView& view = *panel.find<ScrollView>();
  ScrollBar& bar = *panel.find<ScrollBar>();
  // The order of the notices matters, so they go into one list.
  std::vector<std::string> told;

  ScrollViewTest() {
    view.onDragStarted.add([this] { told.push_back("started"); });
    view.onDragFinished.add([this] { told.push_back("finished"); });
    view.onStoppedMoving.add([this] { told.push_back("stopped"); });
  }
  /// How far the content has been scrolled.
  float scrolled() const { return std::round((view.bounds().top() - view.clip().top()) * 100) / 100; }
  void settle() { frames(240); }
};

TEST_F(ScrollViewTest, StartsAtTheTopAndTheWindowStaysWhereItIs) {
  EXPECT_EQ(scrolled(), 0);
  EXPECT_EQ(view.clip().h, 300);
  auto corners = view.corners();
  drag({0, 0}, {0, 120});
  EXPECT_NEAR(scrolled(), 120, 13) << "but for the first pixels, which may be a tremble";
  // The node has moved by now, so equal corners show that the clip offset made up for it.
  for (int i = 0; i < 4; i++) EXPECT_NEAR((view.corners()[i] - corners[i]).length(), 0, 1e-5f);
  EXPECT_NEAR(bar.value(), scrolled() / 700, 1e-4f);
}

TEST_F(ScrollViewTest, MomentumGoesAsFarInLongFramesAsInShortOnes) {
  drag({0, -100}, {0, 100});
  release({0, 100});
  float let = scrolled();
  settle();
  float shortFrames = scrolled();
  EXPECT_GT(shortFrames, let + 50);
  EXPECT_THAT(told, ElementsAre("started", "finished", "stopped"));

  view.resetPosition();
  EXPECT_EQ(scrolled(), 0);
  drag({0, -100}, {0, 100});
  release({0, 100});
  // 60 world frames of four device frames each cover the same 240 frames as settle, in steps four
  // times as long.
  for (int i = 0; i < 60; i++) {
    device.passFrames(4);
    world.frame(false);
  }
  EXPECT_NEAR(scrolled(), shortFrames, 12);
}

TEST_F(ScrollViewTest, SpringsBackOnlyWhileItIsToldTo) {
  // Lists that recycle their rows decide at every move.
  view.onMove.add([this](Panel&) { view.restrictWithinPanel = scrolled() < -200; });
  // About 100 pixels past the start do not reach the -200 at which the listener turns the
  // restriction on, so no spring may start.
  drag({0, 0}, {0, -100});
  release({0, -100});
  view.stop();
  settle();
  EXPECT_LT(scrolled(), -50);
  // Another 200 pixels from there pass that mark.
  drag({0, 100}, {0, -100});
  release({0, -100});
  view.onMove.clear();
  view.restrictWithinPanel = true;
  settle();
  EXPECT_EQ(scrolled(), 0);
  view.setDragAmount(0, 1);
  EXPECT_EQ(scrolled(), 700);
  // Three notches ask for 270 pixels more, which the view has to take back at once.
  device.events.push_back({InputEvent::Kind::wheel, pixel({0, 0}), -3});
  frames();
  EXPECT_EQ(scrolled(), 700) << "a wheel ends at the last row";
}

TEST_F(ScrollViewTest, ADragOrAResetEndsASpring) {
  Vec3 start = view.node().position();
  int arrived = 0;
  PanelSpring::begin(view, {start.x, start.y + 300, 0}, 13).onFinished.add([&] { arrived++; });
  settle();
  EXPECT_EQ(arrived, 1);
  EXPECT_EQ(scrolled(), 300);
  // The drag that follows drops this action with its spring, which is why the count still stands
  // at 1 in the end.
  PanelSpring::begin(view, start, 13).onFinished.add([&] { arrived++; });
  frames(3);
  drag({0, 0}, {0, 20});
  EXPECT_FALSE(view.node().get<PanelSpring>()->running());
  release({0, 20});
  PanelSpring::begin(view, {start.x, start.y + 300, 0}, 13);
  view.resetPosition();
  settle();
  EXPECT_EQ(scrolled(), 0);
  EXPECT_EQ(arrived, 1);
}

TEST_F(ScrollViewTest, ItsBarMovesIt) {
  bar.setValue(0.5f);
  EXPECT_NEAR(scrolled(), 350, 0.1f);
  // The thumb is 90 long and can travel 210: held in its middle, it follows the finger.
  drag({110, 0}, {110, 105});
  // The 105 pixels up are half of the travel of 210, so the value falls from 0.5 to 0.
  EXPECT_NEAR(scrolled(), 0, 0.5f);
}

TEST_F(ScrollViewTest, ShortContentStandsAtItsPivot) {
  for (auto [pivot, top] : {std::pair{Place::topLeft, 150.f}, {Place::centre, 50.f}, {Place::bottom, -50.f}}) {
    auto grid = view.node().find<Grid>();
    // Only the first row stays, 100 high in a view from -150 to 150. Its top then belongs at 150,
    // 50 or -50, depending on the pivot.
    for (size_t i = 1; i < 10; i++) grid->node().child(i)->setActive(false);
    grid->arrange();
    view.contentPivot = pivot;
    view.resetPosition();
    EXPECT_NEAR(boundsOf(grid->node(), panel).top(), top, 0.01f);
    // Turns 0 into 1, a real change, so the bar's listener runs and asks the view to scroll.
    bar.setValue(1 - bar.value());  // nothing is hidden that it could show
    EXPECT_NEAR(boundsOf(grid->node(), panel).top(), top, 0.01f);
  }
}

}  // namespace engine::scroll_test
