/*
 * Writes small SVG files into a temporary content folder and checks what the picture store, the
 * file checker and the painters make of them. The fixture points the test device at that folder
 * before a test asks its world for `Pictures`. Two tests hand the same folder to `Painters`
 * directly and inspect the raw bytes. One test stands apart from the fixture and runs the checker
 * over the real content.
 */
#include "engine/draw/Pictures.h"

#include <cmath>
#include <fstream>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Painters.h"
#include "engine/frame/TestWorld.h"

namespace engine::pictures_test {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

struct PicturesTest : testing::Test, TestWorld {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("pictures_{}", ::getpid());
  PicturesTest() {
    std::filesystem::create_directories(folder / "Atlas/Common");
    device.content = folder;
  }
  ~PicturesTest() { std::filesystem::remove_all(folder); }
  // Replaces a file of the same name. The stream is a temporary, so it is closed and its text is
  // written out before the path is returned.
  std::string write(const char* name, const char* text) {
    auto file = folder / "Atlas/Common" / name;
    std::ofstream(file) << text;
    return file.string();
  }
};

TEST_F(PicturesTest, SizesAndBordersComeFromTheFile) {
  // Width and height win over the viewBox, 96 by 64 here and not 48 by 32; the second file has
  // only a viewBox, so its 12 by 14 count.
  write("frame.svg", R"(<svg width="96" height="64" viewBox="0 0 48 32" data-border="8 9 10 11"/>)");
  write("dot.svg", R"(<svg viewBox="0 0 12 14"/>)");
  auto& pictures = world.part<Pictures>();
  auto& frame = pictures.get("Atlas/Common", "frame");
  EXPECT_EQ(frame.size, (Vec2{96, 64}));
  EXPECT_EQ(frame.border, (Rect{8, 9, 10, 11}));
  EXPECT_EQ(&frame, &pictures.get("Atlas/Common/frame"));
  EXPECT_EQ(pictures.get("Atlas/Common/dot").size, (Vec2{12, 14}));

  write("dot.svg", R"(<svg width="20" height="20"/>)");
  pictures.reload();
  EXPECT_EQ(pictures.get("Atlas/Common/dot").size, (Vec2{20, 20}));
}

TEST_F(PicturesTest, NoPathLeadsOutOfTheFolder) {
  write("dot.svg", R"(<svg width="20" height="20"/>)");
  // The folder moves next to the file, so "../Common/dot" names one that really exists. Otherwise
  // the lookups would fail merely because nothing is there.
  device.content = folder / "Atlas/Other";
  std::filesystem::create_directories(device.content);
  EXPECT_FALSE(world.part<Pictures>().has("../Common/dot"));
  EXPECT_TRUE(world.part<Pictures>().get("../Common/dot").missing);
  EXPECT_FALSE(world.part<Pictures>().hasAtlas("../Common"));
}

TEST_F(PicturesTest, AMissingPictureIsLoggedOnce) {
  auto& pictures = world.part<Pictures>();
  EXPECT_FALSE(pictures.has("Atlas/Common/none"));
  EXPECT_TRUE(pictures.get("Atlas/Common/none").missing);
  EXPECT_FALSE(pictures.get("Atlas/Common", "none").size.x == 0);
  ASSERT_EQ(logged.size(), 1u);
  EXPECT_THAT(logged[0].message, HasSubstr("Atlas/Common/none"));
}

TEST_F(PicturesTest, WhatWouldNotBeDrawnIsFound) {
  EXPECT_THAT(checkPicture(write("good.svg", R"svg(<svg width="9" height="9"><defs>
    <linearGradient id="a" gradientUnits="userSpaceOnUse"><stop offset="0"/></linearGradient></defs>
    <g><path d="M0 0h9v9z" fill="url(#a)"/></g></svg>)svg")),
              ElementsAre());
  EXPECT_THAT(
      checkPicture(write("bad.svg", R"svg(<svg width="9" height="9" data-border="5">
    <text>no</text>
    <g clip-path="url(#c)"/>
    <linearGradient id="a"/></svg>)svg")),
      ElementsAre(HasSubstr("data-border"), AllOf(HasSubstr("bad.svg:2:"), HasSubstr("<text>")),
                  AllOf(HasSubstr(":3:"), HasSubstr("clip-path")), AllOf(HasSubstr(":4:"), HasSubstr("gradient"))));
  EXPECT_THAT(checkPicture(write("broken.svg", "<svg width='9'\n height='9'>")), ElementsAre(HasSubstr("broken.svg:")));
}

TEST(ContentPictures, CanAllBeDrawn) {
  int found = 0;
  for (auto& entry : std::filesystem::recursive_directory_iterator("content"))
    if (entry.path().extension() == ".svg") {
      found++;
      EXPECT_THAT(checkPicture(entry.path().string()), ElementsAre());
    }
  // Without it an empty folder would pass, as the loop would check nothing.
  EXPECT_GT(found, 0);
}

/// Pieces of a landscape stand side by side: a thin last line would show between them. And several threads paint some
/// rows each, which nobody may see.
TEST_F(PicturesTest, AWidePictureIsFullUpToItsLastLine) {
  // The view runs from 100 to 890, and 495 is its middle, so the lower half is white.
  write("land.svg", R"(<svg width="2880" height="790" viewBox="0 100 2880 790">
    <path d="M0 100 H2880 V890 H0 Z" fill="#7D6CAE"/><path d="M0 495 H2880 V890 H0 Z" fill="#FFFFFF"/></svg>)");
  Painters painters(folder);
  for (int width : {864, 971, 1291, 1719, 2880}) {
    auto work = painters.paint("Atlas/Common/land", false, width, int(std::lround(width * 790 / 2880.)), false);
    painters.wait(*work);
    Pixels painted = work->take();
    EXPECT_EQ(painted.width, width);
    EXPECT_EQ(painted.bytes[std::size_t(painted.width) * 4 - 1], 255) << width;
    EXPECT_TRUE(painted.opaque) << width;
    int white = 0;
    // The first byte of a row is the red of its first pixel: 255 in white, 125 in #7D6CAE. So 237
    // rows should count about 118 white ones.
    for (int row = 0; row < painted.height; row++) white += painted.bytes[std::size_t(painted.width * row) * 4] == 255;
    EXPECT_NEAR(white, painted.height / 2., 2) << width;
  }
}

/// The sky is a narrow strip that fills the window: half covered pixels at its side would darken the window's edge.
TEST_F(PicturesTest, ANarrowPictureIsFullUpToItsLastColumn) {
  write("sky.svg", R"(<svg width="16" height="960"><path d="M0 0 H16 V960 H0 Z" fill="#FFFFFF"/></svg>)");
  Painters painters(folder);
  for (int height : {640, 679, 905, 960, 1357}) {
    int width = int(std::lround(height / 60.));
    auto work = painters.paint("Atlas/Common/sky", false, width, height, false);
    painters.wait(*work);
    Pixels painted = work->take();
    EXPECT_EQ(painted.width, width);
    EXPECT_EQ(painted.height, height);
    // White at full alpha is 255 in all four bytes, so one half covered pixel would show.
    EXPECT_THAT(painted.bytes, testing::Each(255)) << height;
  }
}

}  // namespace engine::pictures_test
