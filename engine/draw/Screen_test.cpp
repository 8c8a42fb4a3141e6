/*
 * Draws small worlds and reads single pixels back to check order, clips, effects, cameras and the
 * sharing of textures. The tests place sketches, whose drawing is a function of the test, ask for
 * a shot, and compare colours at points counted from the middle of the screen. A shot waits for
 * its pictures, so one call is enough; the two tests about resizing use `draw` as a window does,
 * where a frame may be refused.
 */
#include "engine/draw/Screen.h"

#include <fstream>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Drawables.h"
#include "engine/frame/TestWorld.h"

namespace engine::screen_test {

using testing::ElementsAre;

struct Sketch : Drawable {
  std::function<void(Canvas&)> call;
  void draw(Canvas& canvas) override { call(canvas); }
};

/// Everything is drawn in pixels of a small screen, from its middle.
struct ScreenTest : testing::Test, TestWorld {
  Node& root = node("UI");
  ScreenTest() {
    device.size = {64, 36};
    // The interface is 2 units high, so 2 / 36 makes one unit a pixel: x runs from -32 to 32 and y
    // from -18 to 18. A test that changes the size and draws under the root must set the scale
    // again.
    root.setScale(Vec3{1, 1, 1} * (2 / device.size.y));
    world.part<Cameras>().addRoot(root);
  }
  Sketch& sketch(std::function<void(Canvas&)> call, Node* parent = nullptr) {
    auto& made = node("sketch", parent ? parent : &root).add<Sketch>();
    made.call = std::move(call);
    return made;
  }
  Sketch& square(Rect area, Color color, PixelEffect effect = {}) {
    // Copies the area, colour and effect, since the function runs when a frame is drawn, after
    // this call has returned.
    return sketch([=, this](Canvas& canvas) {
      canvas.effect(effect);
      canvas.picture(world.part<Pictures>().get("Atlas/Common/White"), root.transform(), area, color);
    });
  }
  /// Of the pixel whose lower left corner is the point.
  std::string colorAt(const Pixels& pixels, int x, int y) {
    // Rows come from the top, points count upwards: on 64 by 36 pixels, 0 0 is row 17, column 32,
    // and its bytes begin at 4480.
    auto* at = &pixels.bytes[(size_t(pixels.height / 2 - 1 - y) * pixels.width + size_t(pixels.width / 2 + x)) * 4];
    return fmt::format("{:02X}{:02X}{:02X}", at[0], at[1], at[2]);
  }
};

constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

TEST_F(ScreenTest, DrawablesComeByLayerOrderDepthAndAge) {
  std::string drawn;
  auto add = [&](char name, Layer layer, int order, float z) {
    auto& made = sketch([&drawn, name](Canvas&) { drawn += name; });
    made.layer = layer;
    made.order = order;
    made.node().setPosition({0, 0, z});
    return &made;
  };
  // Added out of order, with the name telling the place in the expected row. Layer decides first,
  // then order, then depth with the larger z drawn earlier; c and d, equal in all three, keep
  // their age.
  add('g', Layer::UI, 0, 0);
  add('e', Layer::Unit, 0, -1);
  add('c', Layer::Unit, 0, 5);
  add('d', Layer::Unit, 0, 5);
  auto* b = add('b', Layer::Unit, -1, -9);
  add('f', Layer::Unit, 1, 9);
  add('a', Layer::BottomEffect, 7, 0);
  add('x', Layer::BottomEffect, 7, 0)->node().setActive(false);
  add('y', Layer::BottomEffect, 7, 0)->node().destroy();
  world.part<Screen>().shot();
  EXPECT_EQ(drawn, "abcdefg");

  b->node().setActive(false);
  b->node().setActive(true);  // being away does not make it younger
  // Now equal to c and d in layer, order and depth, it comes after them, as it was added later.
  b->order = 0;
  b->node().setPosition({0, 0, 5});
  drawn.clear();
  world.part<Screen>().shot();
  EXPECT_EQ(drawn, "acdbefg");
}

TEST_F(ScreenTest, ClipsCutEachOther) {
  sketch([&](Canvas& canvas) {
    auto& place = root.transform();
    auto fill = [&](Color color) {
      canvas.picture(world.part<Pictures>().get("Atlas/Common/White"), place, {-30, -15, 60, 30}, color);
    };
    canvas.clip(place, {-10, -10, 20, 20});
    fill(red);
    // The two clips overlap from 0 to 10 both ways, so green ends at 9 and pixel 10 is empty.
    canvas.clip(place, {0, 0, 30, 15});
    fill(green);
    canvas.unclip();
    canvas.unclip();
    // With both taken back, the third stands alone; left in place, they would leave nothing of
    // blue.
    canvas.clip(place, {20, 0, 5, 5});
    fill(blue);
  });
  Pixels shot = world.part<Screen>().shot();
  EXPECT_EQ(colorAt(shot, -5, -5), "FF0000");
  EXPECT_EQ(colorAt(shot, 5, 5), "00FF00");
  EXPECT_EQ(colorAt(shot, 9, 9), "00FF00");
  EXPECT_EQ(colorAt(shot, 10, 9), "000000");
  EXPECT_EQ(colorAt(shot, -11, -5), "000000");
  EXPECT_EQ(colorAt(shot, 22, 2), "0000FF");
}

TEST_F(ScreenTest, EffectsChangePixelsOfTheirDrawableOnly) {
  Vec2 half = device.size * 0.5f;
  square({-20, 0, 8, 8}, red, {.outline = green, .outlineWidth = 2});
  square({-5, 0, 8, 8}, red, {.fill = blue});
  square({10, 0, 8, 8}, red, {.grey = true});
  // This clip is given in units of half the screen's height, not in pixels: 10 / 18 is 10 pixels,
  // so the strip shows from 0 to 10 only.
  square({-20, -15, 40, 8}, red, {.clip = Rect{0, -1, 10 / half.y, 2}});
  square({20, 0, 8, 8}, red);
  Pixels shot = world.part<Screen>().shot();
  EXPECT_EQ(colorAt(shot, -16, 4), "FF0000");
  EXPECT_EQ(colorAt(shot, -22, 4), "00FF00");
  EXPECT_EQ(colorAt(shot, -25, 4), "000000");  // the picture is drawn twice as large, and so is its line
  EXPECT_EQ(colorAt(shot, 0, 4), "0000FF");
  // Red weighs 0.299 in grey: 0.299 * 255 is about 76, which is 4C.
  EXPECT_EQ(colorAt(shot, 14, 4), "4C4C4C");
  EXPECT_EQ(colorAt(shot, -2, -10), "000000");
  EXPECT_EQ(colorAt(shot, 2, -10), "FF0000");
  EXPECT_EQ(colorAt(shot, 11, -10), "000000");
  EXPECT_EQ(colorAt(shot, 24, 4), "FF0000");
}

TEST_F(ScreenTest, CamerasShowTheirSideAndCanBeSwitchedOff) {
  device.size = {64, 48};  // the battle sees 12 units in height, so one of them is 4 pixels
  auto& camera = node("camera").add<Camera>();
  // One unit to the right moves the picture 4 pixels to the left: the square covers -4 to 0 and
  // not 0 to 4.
  camera.node().setPosition({1, 0, -10});
  Node& unit = node("unit");
  sketch(
      [&](Canvas& canvas) {
        canvas.picture(world.part<Pictures>().get("Atlas/Common/White"), unit.transform(), {0, 0, 1, 1}, red);
      },
      &unit)
      .layer = Layer::Unit;
  auto& screen = world.part<Screen>();
  EXPECT_EQ(colorAt(screen.shot(), -3, 1), "FF0000");
  EXPECT_EQ(colorAt(screen.shot(), 1, 1), "000000");
  camera.grey = true;
  EXPECT_EQ(colorAt(screen.shot(), -3, 1), "4C4C4C");
  camera.on = false;
  EXPECT_EQ(colorAt(screen.shot(), -3, 1), "000000");
}

TEST_F(ScreenTest, ManyPicturesAndTextsTakeOneCall) {
  device.size = {1280, 720};
  root.setScale(Vec3{1, 1, 1} * (2 / device.size.y));
  auto& pictures = world.part<Pictures>();
  TextLayout text = world.part<Fonts>().layout("Gold 1,234 金 ทอง", {});
  for (auto name : {"But_Big_Y", "Icon_Coin", "Frame_Panel", "Ring", "none"})
    sketch([&, name](Canvas& canvas) {
      canvas.clip(root.transform(), {-100, -100, 150, 150});
      canvas.picture(pictures.get("Atlas/Common", name), root.transform(), {0, 0, 90, 90});
      canvas.text(text, root.transform(), Color::white());
    });
  auto& screen = world.part<Screen>();
  screen.shot();
  EXPECT_EQ(screen.times().calls, 1);
  EXPECT_EQ(screen.times().drawables, 5);
}

/// More pictures in one frame than the shared pages hold: some have to make room while the frame is being built.
TEST_F(ScreenTest, PicturesMakeRoomForEachOther) {
  auto folder = std::filesystem::temp_directory_path() / fmt::format("many_{}", ::getpid());
  std::filesystem::create_directories(folder);
  constexpr int count = 210, row = 60;
  for (int i = 0; i < count; i++)
    std::ofstream(folder / fmt::format("{}.svg", i))
        << fmt::format(R"(<svg width="400" height="400"><rect width="400" height="400" fill="#{:02X}80FF"/></svg>)", i);
  {
    TestWorld many;
    many.device.content = folder;
    many.device.size = {1280, 720};
    auto& drawn = many.node("many").add<Sketch>();
    drawn.call = [&](Canvas& canvas) {
      Transform pixels = Transform::of({}, 0, {1 / 60.f, 1 / 60.f, 1});  // the battle sees 12 units
      for (int i = 0; i < count; i++) {
        float x = float(i % row) * 10, y = float(i / row) * 10;
        // The pictures are 400 wide but stand 10 apart, so the clip leaves each a cell of its own;
        // number 61 is in column 1, row 1, with 3D80FF.
        canvas.clip(pixels, {x, y, 10, 10});
        canvas.picture(many.world.part<Pictures>().get(fmt::format("{}", i)), pixels, {x, y, 400, 400});
        canvas.unclip();
      }
    };
    Pixels shot = many.world.part<Screen>().shot();
    for (int i = 0; i < count; i++)
      EXPECT_EQ(colorAt(shot, i % row * 10 + 5, i / row * 10 + 5), fmt::format("{:02X}80FF", i)) << i;
  }
  std::filesystem::remove_all(folder);
}

TEST_F(ScreenTest, AWindowThatIsDraggedLargerTakesNoMorePages) {
  auto& big = world.part<Pictures>().get("Atlas/Common/Frame_Panel");
  sketch([&](Canvas& canvas) {
    canvas.picture(big, root.transform(), Rect::around({}, big.size));
    canvas.picture(big, root.transform(), Rect::around({}, big.size * 8));
  });
  // 25 sizes, from 1280 to 1328 wide, change the scale of both pictures. If old images kept their
  // place, the pages would grow with them.
  for (int i = 0; i < 25; i++) {
    device.size = {1280 + float(i) * 2, 720 + float(i) * 2};
    root.setScale(Vec3{1, 1, 1} * (2 / device.size.y));
    world.part<Screen>().draw();
  }
  EXPECT_EQ(world.part<Screen>().textures().pages, 3);
}

/// While a window is pulled, pictures are stretched; they are painted anew when it rests, and no frame lacks one.
TEST_F(ScreenTest, PicturesArePaintedAnewOnceTheWindowRests) {
  auto& big = world.part<Pictures>().get("Atlas/Common/Frame_Panel");
  sketch([&](Canvas& canvas) { canvas.picture(big, root.transform(), Rect::around({}, big.size)); });
  auto& screen = world.part<Screen>();
  auto frame = [&](float width) {
    device.size = {width, width * 0.75f};
    root.setScale(Vec3{1, 1, 1} * (2 / device.size.y));
    device.pass(50'000'000);
    world.frame(false);
    return screen.draw();
  };
  while (!frame(640)) {
  }
  int painted = screen.textures().images;
  for (float width = 650; width < 850; width += 10) EXPECT_TRUE(frame(width));
  EXPECT_EQ(screen.textures().images, painted);
  // The width stays at 840, the last one of the pull, so the window rests. Sleeping lets the
  // painting threads get on, and the limit of 1000 tries ends the test if nothing comes.
  for (int i = 0; i < 1000 && screen.textures().images == painted; i++) {
    EXPECT_TRUE(frame(840));
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(screen.textures().images, painted + 1);
}

}  // namespace engine::screen_test
