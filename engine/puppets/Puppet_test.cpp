#include "engine/puppets/Puppet.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/draw/Screen.h"
#include "engine/frame/TestWorld.h"
#include "engine/motion/DataFiles.h"

namespace engine::puppet_test {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr const char* dollFile = R"(
<puppet unit="0.1">
  <bone name="root"> <bone name="arm" at="10 20" turn="90"> <bone name="hand" at="30 0"/> </bone> </bone>
  <slot name="arm" bone="arm" picture="Arm"/>
  <slot name="weapon" bone="hand" part="blade" picture="Arm" pivot="0.5 0"/>
  <slot name="mask" bone="root"/>
  <skin name="red"> <part slot="arm" color="#FF0000"/> <part slot="mask" name="mask" picture="Arm"/> </skin>
  <skin name="blue"> <part slot="arm" color="#0000FF"/> </skin>
  <clip name="idle" length="0.2"> <key at="0" name="in"/> <key at="0.1" name="half"/> <key at="0.2" name="out"/> </clip>
  <clip name="hit" length="0.1"> <on bone="arm" turn="0 0, 0.1 -90 linear"/> <key at="0.05" name="hit"/> </clip>
  <clip name="wave" length="0.1"> <on bone="arm" move="0 0 10"/> <on slot="mask" part="0 mask"/> </clip>
  <clip name="pose"> <on bone="hand" move="0 5 0"/> <key at="0" name="now"/> </clip>
</puppet>)";

struct Sheet : Canvas {
  std::vector<Color> colors;
  void triangles(const Picture*, const Transform&, std::span<const Vertex> vertices,
                 std::span<const std::uint16_t>) override {
    colors.push_back(vertices[0].color);
  }
  void text(const TextLayout&, const Transform&, Color) override {}
  void clip(const Transform&, Rect) override {}
  void unclip() override {}
  void effect(const PixelEffect&) override {}
};

struct PuppetTest : testing::Test, TestWorld {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("puppets{}", getpid());
  std::vector<std::string> trace;

  PuppetTest() {
    device.content = folder;
    std::filesystem::create_directories(folder);
    file("Doll.puppet.xml", dollFile);
    file("Doll.xml", R"(<puppet file="Doll"/>)");
    file(
        "Arm.svg",
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="40"><rect width="20" height="40" fill="#fff"/></svg>)");
  }
  ~PuppetTest() override { std::filesystem::remove_all(folder); }
  void file(const std::string& name, const std::string& text) { std::ofstream(folder / name) << text; }

  Puppet& puppet() {
    auto& made = *world.part<Templates>().make("Doll")->get<Puppet>();
    made.onKey.add([this](PuppetEntry& entry, const std::string& key) { trace.push_back(entry.name + ":" + key); });
    made.onComplete.add([this](PuppetEntry& entry) { trace.push_back(entry.name + " complete"); });
    made.onEnd.add([this](PuppetEntry& entry) { trace.push_back(entry.name + " end"); });
    return made;
  }
  /// What was told in that many sixtieths of a second, passed in frames of `length`.
  std::vector<std::string> after(int sixtieths, int length = 1, bool drawn = false) {
    trace.clear();
    for (int i = 0; i < sixtieths; i += length) {
      device.passFrames(length);
      world.frame(drawn);
    }
    return trace;
  }
};

TEST_F(PuppetTest, TellsTheSameInOneLongFrameAndInManyShortOnes) {
  struct Case {
    const char* what;
    void (*play)(Puppet&);
    std::vector<std::string> told;  // within 0.3 s
  } cases[] = {
      {"a loop",
       [](Puppet& one) { one.set(0, "idle", true); },
       {"idle:in", "idle:half", "idle:out", "idle complete", "idle:in", "idle:half"}},
      {"a loop that is left at the end of its pass",
       [](Puppet& one) {
         one.set(0, "idle", true);
         one.add(0, "hit", false);
       },
       {"idle:in", "idle:half", "idle:out", "idle complete", "idle end", "hit:hit", "hit complete", "hit end"}},
      {"one after the other, at their own speeds",
       [](Puppet& one) {
         one.set(0, "hit", false)->speed = 0.5f;
         one.add(0, "idle", false)->speed = 2;
       },
       {"hit:hit", "hit complete", "hit end", "idle:in", "idle:half", "idle:out", "idle complete", "idle end"}},
      {"clips of no length",
       [](Puppet& one) {
         one.set(0, "pose", false);
         one.add(0, "pose", true);
       },
       {"pose:now", "pose complete", "pose end", "pose:now"}},
      {"a replaced one and a dropped one",
       [](Puppet& one) {
         one.set(0, "idle", true);
         one.add(0, "wave", true);
         one.set(0, "hit", false);
       },
       {"idle end", "wave end", "hit:hit", "hit complete", "hit end"}},
  };
  for (auto& one : cases)
    for (bool drawn : {false, true})
      for (int length : {1, 3, 18}) {
        auto& doll = puppet();
        one.play(doll);
        EXPECT_EQ(after(18, length, drawn), one.told)
            << one.what << " in frames of " << length << (drawn ? ", drawn" : "");
        if (drawn) EXPECT_EQ(world.part<Screen>().times().drawables, 1);
        doll.node().destroy();
        frames();
      }
}

TEST_F(PuppetTest, NoAdvanceNoCallback) {
  auto& doll = puppet();
  doll.set(0, "pose", false);
  EXPECT_THAT(trace, IsEmpty());
  doll.speed = 0;
  EXPECT_THAT(after(10), IsEmpty());
  doll.speed = 1;
  doll.current()->speed = 0;
  EXPECT_THAT(after(10), IsEmpty());
  doll.current()->speed = 1;
  EXPECT_EQ(after(10).size(), 3u);
  doll.set(0, "idle", true);
  after(7);
  doll.current()->loop = false;  // the running pass is the last
  EXPECT_THAT(after(30), ElementsAre("idle:out", "idle complete", "idle end"));
  EXPECT_TRUE(doll.current()->over());
  doll.add(0, "hit", false);
  EXPECT_THAT(after(30), ElementsAre("hit:hit", "hit complete", "hit end"));
}

TEST_F(PuppetTest, AHandlerMayReplaceTheClipAndLeave) {
  auto& doll = puppet();
  int heard = 0, id = 0;
  id = doll.onKey.add([&](PuppetEntry&, const std::string&) {
    heard++;
    doll.onKey.remove(id);
    doll.set(0, "hit", false);
  });
  doll.set(0, "idle", false);
  EXPECT_THAT(after(18, 18), ElementsAre("idle:in", "idle:half", "idle:out", "idle complete", "idle end"));
  EXPECT_EQ(heard, 1);
  EXPECT_EQ(doll.playing(), "hit");
  EXPECT_THAT(after(18, 18), ElementsAre("hit:hit", "hit complete", "hit end"));
}

TEST_F(PuppetTest, ThePoseIsTheFilesThenTheTracks) {
  auto& doll = puppet();
  auto hand = [&] { return doll.bonePlace(doll.bone("hand")); };
  EXPECT_NEAR(hand().x, 1, 1e-5);
  EXPECT_NEAR(hand().y, 2 + 3, 1e-5);
  doll.set(0, "hit", false);
  after(30);
  EXPECT_NEAR(hand().x, 1 + 3, 1e-5) << "the last pose stays";
  EXPECT_NEAR(hand().y, 2, 1e-5);
  doll.set(1, "wave", true);
  EXPECT_NEAR(hand().y, 2 + 1, 1e-5);
  doll.node().setActive(false);
  doll.node().setActive(true);
  doll.clear(1);
  doll.set(0, "idle", true);
  EXPECT_NEAR(hand().y, 2 + 3, 1e-5) << "nothing is left of the pose before";
  EXPECT_EQ(doll.bone("tail"), -1);
}

TEST_F(PuppetTest, SkinsWinPartByPartAndSlotsCanBeChanged) {
  auto& doll = puppet();
  auto drawn = [&] {
    Sheet sheet;
    doll.draw(sheet);
    return sheet.colors;
  };
  Color white, red{1, 0, 0, 1}, blue{0, 0, 1, 1};
  EXPECT_THAT(drawn(), ElementsAre(white, white));
  EXPECT_TRUE(doll.setSkin("red,nobody,blue"));
  EXPECT_THAT(drawn(), ElementsAre(blue, white));
  EXPECT_EQ(doll.skin(), doll.data().skinOf("red,nobody,blue")) << "put together once";
  EXPECT_FALSE(doll.setSkin("nobody"));
  doll.setSkin("red");
  doll.setPart("mask", "mask");
  EXPECT_THAT(drawn(), ElementsAre(red, white, white));
  doll.setPart("arm", "");
  after(2);
  EXPECT_THAT(drawn(), ElementsAre(white, white)) << "stays empty while time goes on";
  doll.setSkin("red");
  EXPECT_THAT(drawn(), ElementsAre(red, white)) << "a skin puts the slots back";
  doll.set(1, "wave", true);
  EXPECT_EQ(drawn().size(), 3u) << "a clip may fill a slot";
  Picture sword{"Sword", {10, 100}, {}, false, nullptr};
  doll.setPart("weapon", doll.part("weapon")->with(sword));
  auto corners = doll.part("weapon")->corners();
  EXPECT_EQ(corners[2] - corners[0], (Vec2{1, 10})) << "in its own size";
  EXPECT_EQ(corners[0].y, 0) << "held at the same point";
  doll.setColor({1, 1, 1, 0});
  EXPECT_THAT(drawn(), IsEmpty());
}

TEST_F(PuppetTest, AColourDyesWhatTheSkinBelowWears) {
  file("Dressed.puppet.xml", R"(
<puppet unit="0.1">
  <bone name="root"/> <slot name="body" bone="root" picture="Arm"/>
  <skin name="robe"> <part slot="body" picture="Robe" scale="2 1" color="#00FF00"/> </skin>
  <skin name="dyed"> <part slot="body" color="#FF0000"/> </skin>
  <skin name="shirt"> <part slot="body" picture="Arm"/> </skin>
</puppet>)");
  file("Robe.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="60" data-pivot="0.5 0.1"/>)");
  auto data = world.part<DataFiles<PuppetData>>().get("Dressed");
  auto body = [&](const char* skins) { return *data->skinOf(skins)->find(0, "body"); };
  Part dyed = body("robe,dyed"), shirt = body("robe,shirt");
  EXPECT_EQ(dyed.picture->path, "Robe");
  EXPECT_EQ(dyed.pivot, (Vec2{0.5f, 0.1f}));
  EXPECT_EQ(dyed.scale, (Vec2{2, 1}));
  EXPECT_EQ(dyed.color, (Color{1, 0, 0, 1}));
  EXPECT_EQ(shirt.picture->path, "Arm");
  EXPECT_EQ(shirt.pivot, (Vec2{0.5f, 0.5f})) << "a picture is not held at another one's pivot";
  EXPECT_EQ(shirt.color, (Color{0, 1, 0, 1}));
}

TEST_F(PuppetTest, AMissingClipIsOverAtOnceAndSaidOnce) {
  auto& doll = puppet();
  for (int i = 0; i < 2; i++) {
    doll.set(0, "dance", true);
    EXPECT_THAT(after(2), testing::Contains("dance complete")) << "nobody waits for it for ever";
  }
  ASSERT_EQ(logged.size(), 1u);
  EXPECT_THAT(logged[0].message, HasSubstr("Doll has no clip dance"));
}

TEST_F(PuppetTest, MistakesInTheFileAreNamed) {
  file("Bad.puppet.xml", R"(<puppet>
<bone name="a"/> <bone name="a"/>
<slot name="s" bone="b"/> <slot name="t" bone="a" picture="Nothing"/>
<skin name="k"><part slot="u"/></skin>
<clip name="c" length="0.1"><on bone="b" turn="0 0"/><on bone="a" turn="0 x"/><key at="0.2" name="late"/></clip></puppet>)");
  file("Bad.xml", R"(<puppet file="Bad" clip="d"/>)");
  auto problems = world.part<Templates>().check("Bad");
  for (auto what : {"Bad.puppet:2: a second bone a", "Bad.puppet:3: there is no bone b",
                    "Bad.puppet:3: there is no picture Nothing", "Bad.puppet:4: there is no slot u",
                    "Bad.puppet:5: there is no bone b", "Bad.puppet:5: turn cannot be \"0 x\"",
                    "Bad.puppet:5: the length cuts keys off", "Bad has no clip d"})
    EXPECT_THAT(problems, testing::Contains(HasSubstr(what)));
  EXPECT_THAT(world.part<Templates>().check("Doll"), IsEmpty());
}

}  // namespace engine::puppet_test
