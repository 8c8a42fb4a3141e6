/*
 * Plays animators from files in a temporary folder and compares what they do to nodes with values
 * worked out by hand, at 60 frames a second. The fixture writes the box; two tests add files of
 * their own. A test makes a template, then alternates between commands to the animator and passing
 * frames. Marks entered and operations called go into one list with the seconds since the box was
 * made, so order and time are checked together.
 */
#include "engine/motion/Animator.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/frame/TestWorld.h"
#include "engine/motion/Tinted.h"

namespace engine::animator_test {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// The opening of a box: a tap opens it, each further one reveals a card, the list ends it.
constexpr const char* boxOpening = R"(
<animator>
  <flag name="boxOpen"/> <flag name="Close"/>
  <trigger name="BackToOpen"/> <trigger name="SetItem"/>
  <integer name="Grade"/>
  <layer name="ani">
    <state name="box_idle" loop="true">
      <on node="box" scale="0 1 1, 0.5 1.1 0.9, 1 1 1"/>
    </state>
    <state name="box_open">
      <on node="box" move="0 0 0, 0.5 0 100 linear" turn="0 0, 0.25 10, 0.5 0"/>
      <go to="item_Stay" after="end" when="boxOpen"/>
    </state>
    <state name="item_Stay" mark="item_Stay">
      <on node="card" alpha="0 0, 0.2 1" active="0 true"/>
      <call at="0.1" operation="ChangeRewardItem" argument="card"/>
      <go to="item_Stay" when="SetItem"/>
      <go to="box_open" when="BackToOpen Grade>=6"/>
    </state>
    <state name="ItemTotalList" mark="ItemTotalList" closes="Close"/>
    <go to="ItemTotalList" when="Close"/>
  </layer>
</animator>)";

// Stands for the panel around the box. The link has the id that the template gives the animator
// and the operation has the name that the state calls, so these names and those in the files must
// change together.
struct Sequence : Component {
  LINK(Animator, GachaAni);
  CLICK(Sequence, ChangeRewardItem);
  std::vector<std::string> heard;
  void say(std::string_view what) { heard.push_back(fmt::format("{:.2f} {}", time().now - begun, what)); }
  void ChangeRewardItem(Node& by) { say("reveals the " + by.get<Animator>()->argument()); }
  double begun = 0;
};
REGISTER_COMPONENT(Sequence);

struct Picture : Component, Tinted {
  Color now;
  Color color() const override { return now; }
  void setColor(Color to) override { now = to; }
};
REGISTER_COMPONENT(Picture);

struct AnimatorTest : testing::Test, TestWorld {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("animators{}", getpid());
  Templates& templates = world.part<Templates>();

  AnimatorTest() {
    device.content = folder;
    std::filesystem::create_directories(folder);
    file("Box.animator.xml", boxOpening);
    file("Box.xml", R"(
<node class="Sequence">
  <animator id="GachaAni" file="Box">
    <node name="box" at="10 20"/> <node name="card" class="Picture" active="false"/>
  </animator>
</node>)");
  }
  ~AnimatorTest() override { std::filesystem::remove_all(folder); }
  void file(const std::string& name, const std::string& text) { std::ofstream(folder / name) << text; }

  // Makes a box whose entered marks are written down. Time counts from here, so boxes made one
  // after another in one test can be held against the same numbers.
  Sequence& box() {
    auto& made = *templates.make("Box")->get<Sequence>();
    for (auto& mark : made.GachaAni->marks())
      mark.entered = [&](const std::string& name) {
        made.say(name);
        if (name == "item_Stay") made.GachaAni->play("ani.item_Stay");  // as the panel does: changes nothing
      };
    made.begun = world.time().now;
    return made;
  }
};

// The same 156 frames pass one, three and six at a time. Every count given to pass is a multiple
// of six, so all three lengths stop at the same moments and must show the same values there.
TEST_F(AnimatorTest, ABoxOpensInItsOwnTimeHoweverLongTheFrames) {
  for (int length : {1, 3, 6}) {
    auto& sequence = box();
    auto& animator = *sequence.GachaAni;
    auto pass = [&](int count) {
      for (int i = 0; i < count; i += length) {
        device.passFrames(length);
        world.frame(false);
      }
    };
    Node &shape = *animator.node().child("box"), &card = *animator.node().child("card");
    pass(30);
    EXPECT_NEAR(shape.scale().x, 1.1, 0.001);
    pass(30);
    EXPECT_THAT(sequence.heard, IsEmpty());
    animator.play("ani.box_open");
    animator.setFlag("boxOpen", true);
    EXPECT_EQ(shape.scale().x, 1) << "what the new state does not mention is as in the template, at once";
    pass(24);
    // 24 frames are 0.4 of the 0.5 seconds in which the box moves by 100: 80, added to the
    // template's 20.
    EXPECT_NEAR(shape.position().y, 20 + 80, 0.01);
    EXPECT_FALSE(card.active());
    pass(12);  // the rest of the box, then 0.1 s of the card
    EXPECT_EQ(shape.position(), (Vec3{10, 20, 0}));
    EXPECT_TRUE(card.active());
    // The box took 30 of the 36 frames, so the card has had 0.1 of its 0.2 seconds.
    EXPECT_NEAR(card.get<Picture>()->now.a, 0.5, 0.001);
    pass(24);
    animator.setInteger("Grade", 5);
    animator.setTrigger("BackToOpen");  // holds only for a higher grade
    animator.setTrigger("SetItem");
    pass(24);
    EXPECT_EQ(animator.playing(), "item_Stay");
    // BackToOpen found no way while Grade was 5. If it were still set, Grade 6 would fulfil the
    // way back to box_open, so it is taken back before the grade rises.
    animator.resetTrigger("BackToOpen");
    animator.setInteger("Grade", 6);
    animator.setFlag("Close", true);
    animator.play("ani.ItemTotalList");
    pass(12);
    EXPECT_FALSE(animator.flag("Close"));
    // What is due in the middle of a long step is heard at its end: with 6 frames at a time, 121
    // counts as 126, which is 2.10 seconds.
    auto seconds = [&](int frames) {
      return fmt::format("{:.2f}", double((frames + length - 1) / length * length) / 60);
    };
    // 120 and 144 are the frames passed when SetItem and then Close are set. The change is heard
    // one step later, hence `+ length`, but the new state's time includes that step: its call at
    // 0.1 seconds comes at 126 for every length.
    EXPECT_THAT(sequence.heard,
                ElementsAre(seconds(60 + 30) + " item_Stay", seconds(60 + 36) + " reveals the card",
                            seconds(120 + length) + " item_Stay", seconds(120 + 6) + " reveals the card",
                            seconds(144 + length) + " ItemTotalList"));
    sequence.node().destroy();
  }
  EXPECT_THAT(logged, IsEmpty());
}

// Hiding and showing again resets state and parameters, but what is set while the node is hidden
// still holds once it is shown.
TEST_F(AnimatorTest, BeginsAnewAfterItWasHiddenUnlessToldOtherwise) {
  auto& sequence = box();
  auto& animator = *sequence.GachaAni;
  animator.play("ItemTotalList");
  animator.setInteger("Grade", 3);
  frames(2);
  sequence.node().setActive(false);
  sequence.node().setActive(true);
  EXPECT_EQ(animator.playing(), "box_idle");
  EXPECT_EQ(animator.integer("Grade"), 0);
  sequence.node().setActive(false);
  animator.play("ItemTotalList");
  animator.setInteger("Grade", 4);
  sequence.node().setActive(true);
  frames(2);
  EXPECT_EQ(animator.playing(), "ItemTotalList");
  EXPECT_EQ(animator.integer("Grade"), 4);
  // One for each time ItemTotalList was played; box_idle has no mark and adds none.
  EXPECT_EQ(sequence.heard.size(), 2u);
}

TEST_F(AnimatorTest, StopsSpeedsUpAndRunsItsLayersSideBySide) {
  file("Two.animator.xml", R"(
<animator>
  <trigger name="go"/>
  <layer name="one"> <state name="idle"/> <state name="run"> <on move="0 0 0, 1 60 0 linear"/> </state>
    <go to="run" when="go"/> </layer>
  <layer name="two"> <state name="idle"/> <state name="run"> <on scale="0 1 1, 1 3 3 linear"/> </state>
    <go to="run" when="go"/> </layer>
</animator>)");
  file("Two.xml", R"(<animator file="Two"/>)");
  Node& moved = *templates.make("Two");
  auto& animator = *moved.get<Animator>();
  animator.setTrigger("go");
  frames(30);
  EXPECT_NEAR(moved.position().x, 30, 0.01);
  EXPECT_NEAR(moved.scale().x, 2, 0.01) << "one trigger serves both layers";
  animator.setUpdating(false);
  frames(30);
  EXPECT_NEAR(moved.position().x, 30, 0.01);
  animator.setUpdating(true);
  animator.speed = 2;
  frames(10);
  // Ten frames at double speed count as 20, and the 30 while it was stopped count for nothing: 30
  // + 20.
  EXPECT_NEAR(moved.position().x, 50, 0.01);
  animator.play("one.idle");
  EXPECT_EQ(moved.position().x, 0);
  frames(1);
  // 50 and one more frame at speed 2 make 52 sixtieths of the way from 1 to 3, about 2.73.
  EXPECT_NEAR(moved.scale().x, 1 + 2 * 52 / 60., 0.01) << "the other layer keeps its share";
}

// All mistakes must come out of one check, so reading has to go on after the first. The animator's
// file alone cannot tell that the node far is missing: that takes the template that uses it.
TEST_F(AnimatorTest, MistakesInTheFileAreNamed) {
  file("Bad.animator.xml", R"(<animator>
<layer><state name="a" speed="fast"><on node="far" move="1"/><go to="b" after="end"/><go to="a"/></state>
<state name="c"><go to="a" when="x"/><call at="1"/></state></layer></animator>)");
  file("Bad.xml", R"(<animator file="Bad"/>)");
  auto problems = templates.check("Bad");
  for (auto what : {"Bad.animator:2: speed cannot be \"fast\"", "Bad.animator:2: move cannot be \"1\"",
                    "Bad.animator:2: there is no state b", "Bad.animator:2: goes at once",
                    "Bad.animator:3: there is no parameter x", "Bad.animator:3: an operation is missing",
                    "a node far that is not there"})
    EXPECT_THAT(problems, testing::Contains(HasSubstr(what)));
  EXPECT_THAT(templates.check("Box"), IsEmpty());
}

}  // namespace engine::animator_test
