// What labels and sprites put on a canvas.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TestScreen.h"
#include "engine/widgets/controls/Toggle.h"

namespace engine::drawing_test {

// Records what is drawn instead of painting it. Transforms are ignored, so points and areas are in
// the space of whatever was drawn, and triangles that overlap count twice.
struct Sheet : Canvas {
  std::vector<Vertex> vertices;
  std::vector<std::string> texts;
  std::vector<Color> colors;
  float covered = 0;  ///< area of all triangles
  int clips = 0, open = 0;

  void triangles(const Picture*, const Transform&, std::span<const Vertex> all,
                 std::span<const std::uint16_t> corners) override {
    vertices.insert(vertices.end(), all.begin(), all.end());
    for (size_t i = 0; i < corners.size(); i += 3) {
      // q and r are the edges from p; half their cross product is the area, taken without its sign
      // so that the winding does not matter.
      Vec2 p = all[corners[i]].at, q = all[corners[i + 1]].at - p, r = all[corners[i + 2]].at - p;
      covered += std::abs(q.x * r.y - q.y * r.x) / 2;
    }
  }
  void text(const TextLayout& what, const Transform&, Color color) override {
    // One entry for each run, so a label shows up as a single text only while its layout has one
    // run.
    for (auto& run : what.runs) texts.push_back(run.text);
    colors.push_back(color);
  }
  void clip(const Transform&, Rect) override { clips++, open++; }
  void unclip() override { open--; }
  void effect(const PixelEffect&) override {}
};

struct DrawingTest : testing::Test, TestScreen {
  Sheet drawn(Node& panel) {
    Sheet sheet;
    // Panels inside the given one draw themselves, so all of them go onto the same sheet.
    for (auto& one : panel.findAll<Panel>(false)) one->draw(sheet);
    return sheet;
  }
  DrawingTest() {
    picture("Atlas/Common/Plain", 40, 40);
    std::ofstream(folder / "Atlas/Common/Frame.svg")
        << R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40" data-border="10 10 10 10"><rect width="40" height="40"/></svg>)";
  }
};

TEST_F(DrawingTest, APictureIsFilledByItsAmount) {
  // With keepShape the square picture fits 80 x 80 into 100 x 80, giving 6400. An eighth of the
  // ring is a triangle of 50 * 50 / 2 = 1250. At 0.9 a wedge of 36 degrees is missing: the last 45
  // degrees lose 1250 and get back the part beyond it, where 0.2735 is 1 - tan 36°. The frame
  // filled to 0.05 is 4 pixels high, less than its border of 10.
  struct Case {
    const char* settings;
    float covered;
  } cases[] = {
      {"picture='Plain'", 1600},
      {"picture='Plain' rect='0 0 100 80'", 8000},
      {"picture='Plain' rect='0 0 100 80' keepShape='true'", 6400},
      {"picture='Plain' rect='0 0 100 80' fill='right' amount='0.25'", 2000},
      {"picture='Plain' rect='0 0 100 100' fill='ring' amount='0.5'", 5000},
      {"picture='Plain' rect='0 0 100 100' fill='ring' amount='0.125'", 1250},
      {"picture='Plain' rect='0 0 100 100' fill='ring' amount='0.9'", 10000 - 1250 + 0.5f * 50 * 50 * 0.2735f},
      {"picture='Plain' rect='0 0 100 100' fill='ring' amount='0'", 0},
      {"picture='Frame' rect='0 0 100 80'", 8000},
      {"picture='Frame' rect='0 0 100 80' fill='up' amount='0.05'", 400},
      {"picture='Frame' rect='0 0 10 10'", 100},
      {"picture=' '", 0},
  };
  for (auto& one : cases)
    EXPECT_NEAR(drawn(open(fmt::format("<panel><sprite {}/></panel>", one.settings))).covered, one.covered, 1)
        << one.settings;
}

TEST_F(DrawingTest, TheCornersOfAFrameKeepTheirSize) {
  auto sheet = drawn(open("<panel><sprite picture='Frame' rect='0 0 100 80' gradient='#FFFFFF #000000'/></panel>"));
  // Nine parts with four points each; neighbours do not share points.
  ASSERT_EQ(sheet.vertices.size(), 36u);
  const Vertex& inner = sheet.vertices[2];  // the upper right point of the lower left part
  // The rectangle lies around the origin, so its lower left corner is at -50 -40 and the border of
  // 10 ends at -40 -30. In the picture that is 10 / 40 = 0.25, and the gradient, black at the
  // bottom, has reached 10 / 80 = 0.125.
  EXPECT_EQ(inner.at, (Vec2{-40, -30}));
  EXPECT_EQ(inner.picture, (Vec2{0.25f, 0.25f}));
  EXPECT_NEAR(inner.color.r, 0.125f, 0.001f);
}

// A side of 0 in the rectangle grows with the text, a given one holds. What does not fit is set in
// a smaller size, unless fit="cut" keeps the size of 20 and drops lines.
TEST_F(DrawingTest, ALabelDealsWithItsRectangle) {
  const std::string words = "A rather long word of thanks";
  Node& panel = open(fmt::format(R"(
<panel>
  <label name="grow" text="{0}" size="20" rect="0 0 0 0"/>
  <label name="wrap" text="{0}" size="20" rect="0 0 100 0"/>
  <label name="one" text="{0}" size="20" lines="1" rect="0 0 100 30"/>
  <label name="lines" text="{0}" size="20" rect="0 0 100 60"/>
  <label name="cut" text="{0}" size="20" rect="0 0 100 50" fit="cut"/>
</panel>)",
                                 words));
  auto label = [&](const char* name) -> Label& { return *panel.child(name)->get<Label>(); };
  float width = label("grow").width();
  EXPECT_GT(width, 200);
  EXPECT_NEAR(label("grow").widthOf(words), width, 0.01f);
  EXPECT_EQ(label("wrap").width(), 100);
  EXPECT_GE(label("wrap").height(), 3 * 26);
  EXPECT_EQ(label("one").layout().lines, 1);
  EXPECT_NEAR(label("one").textSize().x, 100, 0.5f);
  EXPECT_GT(label("lines").layout().lines, 1);
  EXPECT_LE(label("lines").textSize().y, 66);
  EXPECT_GT(label("lines").layout().style.size, 12) << "no smaller than it needs to be";
  EXPECT_EQ(label("cut").layout().lines, 2);
  EXPECT_EQ(label("cut").layout().style.size, 20);
  // A label that is only moved by a side goes on growing.
  label("grow").anchors().left.on = true;
  // Lets the layout step apply the anchor before the text changes.
  frames();
  label("grow").setText("Hi");
  // Had the anchor fixed the width, it would still be above 200, as with the long text.
  EXPECT_LT(label("grow").width(), 40);
}

TEST_F(DrawingTest, TextsFollowTheLanguage) {
  Node& panel = open("<panel><label key='Hello'/><button active='false'><label key='Hello'/></button></panel>");
  // Set after the panel was opened, so labels that already exist must follow, the one in the
  // switched-off button too.
  world.part<Texts>().setLookup([](const std::string& key) { return key == "Hello" ? "Hallo" : "?"; });
  for (auto& label : panel.findAll<Label>()) EXPECT_EQ(label->text(), "Hallo");
  // A text set by code unties the label from its key, so the next change of language passes it by.
  panel.find<Label>()->setText("code");
  world.part<Texts>().setLookup([](const std::string&) { return "Bonjour"; });
  EXPECT_EQ(panel.findAll<Label>()[0]->text(), "code");
  EXPECT_EQ(panel.findAll<Label>()[1]->text(), "Bonjour");
}

TEST_F(DrawingTest, OnlyWhatShowsIsDrawn) {
  Node& panel = open(R"(
<panel alpha="0.5">
  <label text="half"/>
  <widget alpha="0"><label text="faded"/></widget>
  <scroll rect="0 0 100 100"><label text="inside" rect="0 0 0 0"/><label text="outside" rect="0 -300 0 0"/>
    <panel rect="0 0 300 300"><label text="nested" rect="0 0 0 0"/><label text="beside" rect="140 0 0 0"/></panel>
  </scroll>
</panel>)");
  auto sheet = drawn(panel);
  // "outside" lies 300 below a view 100 high. "beside" is within its own panel, which reaches to
  // 150, but at 140 it is beyond the view's edge at 50: a nested panel must respect the clip
  // around it.
  EXPECT_THAT(sheet.texts, testing::ElementsAre("half", "inside", "nested"));
  // The 0.5 of the outermost panel has to reach the scroll view and the nested panel as well.
  for (Color color : sheet.colors) EXPECT_EQ(color.a, 0.5f);
  EXPECT_EQ(sheet.clips, 2);
  // Each clip must be undone, or it would go on cutting whatever is drawn next.
  EXPECT_EQ(sheet.open, 0);
}

}  // namespace engine::drawing_test
