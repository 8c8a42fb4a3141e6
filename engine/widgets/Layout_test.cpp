/*
 * Checks placement in the interface through small panels written as templates: fitting the design
 * to screens, anchors and pins, labels, grids, tables, and which widgets a panel lists. A test
 * opens a panel, may change it or run frames, then compares positions or bounds with numbers
 * worked out by hand. Coordinates are design pixels around the middle of the parent, with y going
 * up, which is why rows further down have smaller values.
 */
#include "engine/widgets/Layout.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/widgets/Label.h"
#include "engine/widgets/TestScreen.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"

namespace engine::layout_test {

using testing::ElementsAre;
using testing::IsEmpty;

/// Hides a widget while its own screen is still being made.
struct EarlyHider : Component {
  LINK(Node, hint);
  void created() override { hint->setActive(false); }
};
REGISTER_COMPONENT(EarlyHider);

struct LayoutTest : testing::Test, TestScreen {
  // The rectangle that anchors give a widget, in the space of its parent.
  static Rect outer(Node& node) { return Area::of(&node)->outerArea(); }
  // In the order of the tree, not in that in which a grid or table sorts them.
  static std::vector<Vec2> places(Node& parent) {
    std::vector<Vec2> all;
    for (auto& child : parent.children()) all.push_back(child->position().flat());
    return all;
  }
};

TEST_F(LayoutTest, TheMiddleIsAPlaceToo) {
  world.part<Templates>();
  // The temporary stream closes at the end of this statement, so the file is complete before the
  // panel below uses it.
  std::ofstream(folder / "Part.xml") << "<sprite width='40' height='40'/>";
  Node& panel = open(R"(
<panel>
  <widget width="50" height="50"/>
  <widget name="middle" at="0 0" width="50" height="50"/>
  <use name="part" path="Part" at="0 0"/>
</panel>)");
  // A place of 0 0 equals the position of a node that was never placed; it must still not be
  // stacked from the top like the first widget.
  EXPECT_EQ(panel.child("middle")->position(), Vec3{});
  EXPECT_EQ(panel.child("part")->position(), Vec3{});
  EXPECT_GT(panel.child(size_t(0))->position().y, 200) << "what has no place begins at the top";
}

TEST_F(LayoutTest, ALabelGrowsUpToItsInset) {
  Node& panel = open(R"(
<panel><widget rect="0 0 300 100">
  <label name="short" inset="50" text="Title"/> <label name="long" inset="50" text="A title that is much longer than its frame"/>
</widget></panel>)");
  auto width = [&](const char* name) { return panel.child(size_t(0))->child(name)->get<Label>()->width(); };
  EXPECT_LT(width("short"), 100);
  // The frame is 300 wide and the inset takes 50 on both sides, which leaves 200.
  EXPECT_NEAR(width("long"), 200, 5);
}

TEST_F(LayoutTest, AWordWithoutAnEndStaysReadable) {
  Node& panel = open(R"(
<panel>
  <label text="The notice of a guild" size="20" lines="3" fit="shrink" rect="0 0 100 80"/>
  <label text="Woooooooooooooooooooooooooooooow" size="20" lines="3" fit="shrink" rect="0 0 100 80"/>
</panel>)");
  for (auto& label : panel.findAll<Label>()) {
    // Above 12 of 20 means a scale over 0.6. The second text has no space to break at, so it gets
    // several lines only by splitting the word.
    EXPECT_GT(label->layout().style.size, 12) << label->text();
    EXPECT_GT(label->layout().lines, 1) << label->text();
  }
}

TEST_F(LayoutTest, TheDesignFitsEveryScreenAndEdgesFollowIt) {
  Node& panel = open(R"(
<panel>
  <widget name="strip" left="10" right="-10" bottom="0" height="50"/>
  <pin name="corner" side="topRight" offset="-20 -10" safe="true"/>
  <blocker name="dark"/>
</panel>)");
  // Each size follows from the side that decides: 1280 x 960 by height alone has scale 960 / 720,
  // so its width is 960 design pixels; 2400 x 1080 by width alone has 1.875, so its height is 576.
  struct Case {
    Vec2 screen, size;
    bool fitWidth, fitHeight;
  } cases[] = {
      {{1280, 720}, {1280, 720}, true, true},  {{1280, 960}, {1280, 960}, true, true},
      {{2400, 1080}, {1600, 720}, true, true}, {{2560, 1440}, {1280, 720}, true, true},
      {{1280, 960}, {960, 720}, false, true},  {{2400, 1080}, {1280, 576}, true, false},
  };
  for (auto& one : cases) {
    device.size = one.screen;
    // A strip of 100 screen pixels is lost at the left and the right, nothing above or below.
    device.safe = {100, 0, one.screen.x - 200, one.screen.y};
    root.fitWidth = one.fitWidth, root.fitHeight = one.fitHeight;
    frames();
    EXPECT_EQ(root.size(), one.size) << one.screen.x;
    // Ten pixels off both sides take 20 from the width, and the strip stands on the lower edge,
    // half a height below the middle.
    EXPECT_EQ(outer(*panel.child("strip")), (Rect{10 - one.size.x / 2, -one.size.y / 2, one.size.x - 20, 50}));
    // The notch in design pixels: on 2400 x 1080 with a size of 1600, 100 become 66.7, and the
    // corner stands at 800 - 66.7 - 20 = 713.3.
    float notch = 100 * one.size.x / one.screen.x;
    EXPECT_NEAR(panel.child("corner")->position().x, one.size.x / 2 - notch - 20, 0.01f);
    EXPECT_EQ(panel.child("dark")->get<Widget>()->size(), one.size);
    EXPECT_NEAR(panel.transform().scale().y * one.size.y, 2, 1e-5f) << "the height of the screen is two units";
  }
}

TEST_F(LayoutTest, SidesFollowOtherNodesAtOnceWhenAsked) {
  Node& panel = open(R"(
<panel>
  <label name="Text" rect="30 0 200 40"/>
  <sprite name="bubble" left="Text 0 -10" right="Text 1 10" top="Text 1 5" height="60"/>
</panel>)");
  Node &text = *panel.child("Text"), &bubble = *panel.child("bubble");
  // The text spans -70 to 130 and -20 to 20. Ten further out on both sides gives -80 to 140, and a
  // top of 20 + 5 with a height of 60 puts the lower edge at -35.
  EXPECT_EQ(outer(bubble), (Rect{-80, -35, 220, 60}));
  text.get<Label>()->setWidth(100);
  text.setPosition({0, 0, 0});
  bubble.get<Widget>()->anchors().left.offset = -20;
  // No frame runs here: the call alone must bring the bubble to its new sides. The text now spans
  // -50 to 50, so they are -50 - 20 = -70 and 50 + 10 = 60.
  applyAnchors(panel);
  EXPECT_EQ(outer(bubble), (Rect{-70, -35, 130, 60}));
}

TEST_F(LayoutTest, WhatIsHiddenBeforeItWasEverShownIsNotFollowed) {
  Node& panel = open(R"(<panel class="EarlyHider"><widget id="hint" left="10" right="-10"/></panel>)");
  EXPECT_THAT(world.part<Layout>().anchored, IsEmpty());  // it would go without leaving the list
  panel.destroy();
  // The steps go through the layout's lists once more after the panel was destroyed.
  frames(2);
}

TEST_F(LayoutTest, AGridOrdersByNameAndSkipsWhatIsHidden) {
  Node& panel = open(R"(
<panel><grid cell="100 50" columns="2" order="name">
  <widget name="item10"/> <widget name="item2"/> <widget name="item1" active="false"/> <widget name="item3"/>
</grid></panel>)");
  auto grid = panel.find<Grid>();
  // Listed as in the file: item10, item2, item1, item3. Numbers count as numbers, so item2 and
  // item3 fill the first row and item10 begins the second; the hidden item1 takes no cell and
  // stays at 0 0.
  EXPECT_THAT(places(grid->node()), ElementsAre(Vec2{50, -75}, Vec2{50, -25}, Vec2{0, 0}, Vec2{150, -25}));
  grid->node().child("item1")->setActive(true);
  grid->setPivot(Place::centre);
  grid->reposition();
  frames();
  // Now item1 comes first and all four cells are full. The grid measures 200 x 100 around its
  // middle, so the centres lie at 50 to either side and 25 above or below.
  EXPECT_THAT(places(grid->node()), ElementsAre(Vec2{50, -25}, Vec2{50, 25}, Vec2{-50, 25}, Vec2{-50, -25}));
}

TEST_F(LayoutTest, ATableTakesTheSizesThatItsChildrenHave) {
  Node& panel = open(R"(
<panel>
  <table padding="10 0" pivot="centre"><widget width="30" height="20"/><widget pivot="left" width="100" height="60"/></table>
  <table columns="1" cellAlign="left"><widget width="30" height="20"/><node><widget rect="5 5 100 40"/></node></table>
</panel>)");
  // The widgets span -70 to -40 and -30 to 70: 140 in all around the middle, with the padding of
  // 10 between them. The second position is a left edge because of that widget's pivot.
  EXPECT_THAT(places(*panel.child(0)), ElementsAre(Vec2{-55, 0}, Vec2{-30, 0}));
  // The plain node is placed by what stands in it. Its widget reaches from -45 to 55 and from -15
  // to 25, so the node goes to 45, -45 to bring that to the left edge and right below the first
  // row of 20.
  EXPECT_THAT(places(*panel.child(1)), ElementsAre(Vec2{15, -10}, Vec2{45, -45}));
}

TEST_F(LayoutTest, WhatHasNoPlaceStandsBelowTheOneBeforeIt) {
  Node& panel = open(R"(
<panel rect="0 0 400 300">
  <widget width="100" height="40"/>
  <node><label text="Name"/><widget width="50" height="20"/></node>
  <widget rect="100 0 20 20"/>
  <widget width="30" height="30"/>
  <button width="200" height="80"><label text="Buy"/></button>
</panel>)");
  auto bounds = [&](int i) { return boundsOf(*panel.child(i), panel); };
  // The panel's upper edge is at 150, and the first widget keeps 16 away from it.
  EXPECT_EQ(bounds(0).top(), 134);
  // Number 2 has a rect of its own and is left out, but number 3 still goes below it and takes
  // over its middle at x 100, as does number 4 after it.
  for (int i : {1, 3, 4}) {
    EXPECT_NEAR(bounds(i).top(), bounds(i - 1).y - 8, 0.1f) << i;
    EXPECT_NEAR(bounds(i).centre().x, i < 3 ? 0 : 100, 0.1f) << i;
  }
  EXPECT_EQ(panel.child(4)->child(0)->position(), Vec3{}) << "a text stands in the middle of its button";
}

TEST_F(LayoutTest, WidgetsBelongToThePanelThatTheyStandOnNow) {
  Node& first = open(R"(<panel><node name="group"><widget name="a"/></node><widget name="b" depth="-1"/></panel>)");
  Node& second = open("<panel/>");
  auto names = [](Node& panel) {
    std::vector<std::string> all;
    for (auto widget : panel.get<Panel>()->widgets())
      if (widget) all.push_back(widget->node().name());
    return all;
  };
  // The depth of -1 puts b before a, although it comes later in the file.
  EXPECT_THAT(names(first), ElementsAre("b", "a"));
  Node& group = *first.child("group");
  group.setParent(&second);
  // Both lists must be right without a frame in between.
  EXPECT_THAT(names(first), ElementsAre("b"));
  EXPECT_THAT(names(second), ElementsAre("a"));
  group.add<Panel>();
  // A panel of its own takes the group's widgets away from the panel around it, and they return
  // when it is destroyed.
  EXPECT_THAT(names(second), IsEmpty());
  EXPECT_EQ(group.child("a")->get<Widget>()->panel(), group.get<Panel>());
  group.get<Panel>()->destroy();
  frames();
  EXPECT_THAT(names(second), ElementsAre("a"));
  second.get<Panel>()->setAlpha(0.5f);
  group.child("a")->get<Widget>()->setAlpha(0.5f);
  // The alphas of panel and widget multiply: 0.5 * 0.5.
  EXPECT_EQ(group.child("a")->get<Widget>()->shownAlpha(), 0.25f);
  second.destroy();
  frames();
  EXPECT_THAT(names(first), ElementsAre("b"));
}

TEST_F(LayoutTest, APanelForgetsAWidgetThatLeftAndEnded) {
  Node *first = &open(R"(<panel><widget/><widget/></panel>)"), *second = &open("<panel/>");
  // The first round leaves one widget in the first panel, the second round takes that one too,
  // hence the expected sizes 1 and 0.
  for (bool oldOneLooks : {true, false}) {
    // Asking for the widgets makes the panel build its list, so it holds the widget before that
    // one leaves.
    first->get<Panel>()->widgets();
    Node& widget = *first->child(0);
    widget.setParent(second);
    second->get<Panel>()->widgets();
    // In the second round the first panel goes into the widget's end with the list from before the
    // move.
    if (oldOneLooks) first->get<Panel>()->widgets();
    widget.destroy();
    frames();
    // The address sanitizer tells whether one of them still had it.
    EXPECT_EQ(first->get<Panel>()->widgets().size(), oldOneLooks ? 1u : 0u);
    EXPECT_THAT(second->get<Panel>()->widgets(), IsEmpty());
  }
}

}  // namespace engine::layout_test
