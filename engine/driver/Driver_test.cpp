/*
 * Tests the driver by the lines a script would send, against a TestScreen that supplies world and
 * device. Small panels are opened from markup, commands act on them, and the tests compare the
 * answers, the error texts or the state of the world. Since frames run only when a command asks
 * for them, a test has to step the world itself wherever an effect needs a frame.
 */
#include "engine/driver/Driver.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/DrivenDevice.h"
#include "engine/widgets/TestScreen.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/InputField.h"

namespace engine::driver_test {

using testing::HasSubstr;

// The member names matter: the markup in guestbook() refers to them by id and by click.
struct Guestbook : Component {
  LINK(Label, thanks);
  LINK(InputField, nameField);
  CLICK(Guestbook, sign);
  void sign() { thanks->setText("Thanks, " + nameField->value()); }
};
REGISTER_COMPONENT(Guestbook);

struct DriverTest : testing::Test, TestScreen {
  // TestScreen is a base class, so its world and device exist before this member is made from
  // them.
  Driver driver{world, device};
  std::string errorOf(std::string_view line) {
    try {
      // When no error comes, the answer is returned behind these words, so a failed match shows
      // what the command said instead.
      return "no error but " + driver.run(line);
    } catch (const DriverError& error) {
      return error.what();
    }
  }
  Node& guestbook() {
    return open(R"(
<panel name="book" class="Guestbook">
  <input id="nameField" picture="White" rect="0 100 200 40" hint="Your name"/>
  <button name="signButton" rect="0 0 200 60" click="sign"> <label text="Sign"/> </button>
  <label id="thanks" rect="0 -100 200 40"/>
</panel>)");
  }
};

TEST_F(DriverTest, playsLikeAPersonWould) {
  guestbook();
  driver.run("type nameField \"Änne and Bo\"");
  driver.run("type nameField Änne");  // replaces what stood there
  EXPECT_THAT(errorOf("text thanks"), HasSubstr("thanks is not visible"));
  // The button is named signButton; `sign` is the operation it calls, here looked for within the
  // panel `book`.
  driver.run("click book/sign");
  EXPECT_EQ(driver.run("text thanks"), "Thanks, Änne");
  EXPECT_THAT(errorOf("expect thanks Thanks"), HasSubstr("says \"Thanks, Änne\""));
  driver.run("expect signButton Sign");
  EXPECT_THAT(driver.run("tree book"), HasSubstr("button signButton \"Sign\" -> sign"));
}

TEST_F(DriverTest, namesWhatCoversAButtonAndWhichOnesItCannotTellApart) {
  guestbook();
  Node& wall = open("<panel><blocker name=\"wall\"/></panel>");
  EXPECT_THAT(errorOf("click sign"), HasSubstr("is covered by blocker wall"));
  wall.destroy();
  // destroy() takes effect at the end of a frame. Without this one the blocker would still cover
  // the button.
  driver.run("frames 1");
  driver.run("click sign");
  open(R"(
<panel name="row">
  <button name="buy" rect="-300 0 50 50"/> <button name="buy" rect="-300 90 50 50"/>
</panel>)");
  EXPECT_THAT(errorOf("click buy"), HasSubstr("several are visible"));
  // The suffix picks one of the two buttons that share a name, which the plain name above could
  // not.
  driver.run("click buy:2");
}

TEST_F(DriverTest, aTextStandsForWhatLiesThere) {
  Node& panel = open(R"(
<panel name="shop">
  <button name="row" rect="0 0 400 60"/> <label text="Gold" rect="-100 0 100 30"/> <label text="Alone" rect="0 200 100 30"/>
</panel>)");
  int pressed = 0;
  // The press is counted at the button, though the command names only the text of the label lying
  // on it.
  panel.find<Button>()->onClick.add([&] { pressed++; });
  driver.run("click Gold");
  EXPECT_EQ(pressed, 1);
  EXPECT_THAT(errorOf("click Alone"), HasSubstr("nothing that takes a press"));
  open("<panel><blocker name=\"wall\"/></panel>");
  EXPECT_THAT(errorOf("click Gold"), HasSubstr("is covered by blocker wall"));
}

TEST_F(DriverTest, timePassesWithoutFramesWhileNobodyLooks) {
  driver.run("run 2");
  auto frame = world.time().frame;
  driver.run("focus off");
  // 3600 seconds are 216000 steps of the device, none of which gives the world a frame.
  driver.run("run 3600");
  driver.run("focus on");
  EXPECT_EQ(world.time().frame, frame);
  driver.run("frames 1");
  // Two seconds of frames plus a single step limited to a third of a second; the real time below
  // has the full hour.
  EXPECT_NEAR(world.time().now, 2 + 1 / 3.0, 0.02);  // an hour away counts as one long frame
  EXPECT_NEAR(world.time().real, 3602, 0.1);
  EXPECT_THAT(driver.run("clock"), testing::EndsWith("01:00:02"));
}

TEST_F(DriverTest, anAnswerCanBeHeldBack) {
  driver.run("hold on");
  Task<> task = inBackground(world.queue(), [] {});
  // The task has nothing to do, so after three frames only the hold can keep it from being done.
  driver.run("frames 3");
  EXPECT_FALSE(task.done());
  driver.run("hold off");
  driver.run("frames 1");
  EXPECT_TRUE(task.done());
}

TEST_F(DriverTest, refusesWhatItDoesNotUnderstand) {
  // In turn: an unknown name, a missing word, no number, a negative count, one beyond the limit,
  // neither on nor off, an empty screen, an open quote and an area wider than the screen.
  for (const char* line : {"jump", "frames", "frames many", "frames -1", "frames 1e99", "network maybe", "size 0 0",
                           "text \"open", "safe 0 0 5000 100"})
    EXPECT_THROW(driver.run(line), DriverError) << line;
  driver.run("quit");
  EXPECT_THAT(errorOf("frames 1"), HasSubstr("ended"));
}

}  // namespace engine::driver_test
