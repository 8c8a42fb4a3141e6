/*
 * Opens a panel with a list 100 high, runs `legible` on it and looks in the answer for a text that
 * goes on below the view. The cases differ in one thing at a time: the length of the text, a bar,
 * a picture behind it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/driver/Driver.h"
#include "engine/widgets/TestScreen.h"

namespace engine::legible_test {

using testing::HasSubstr;
using testing::Not;

struct LegibleTest : testing::Test, TestScreen {
  /// What `legible` says to a list that shows 100 of what is in it.
  std::string faultsOf(const std::string& content, const std::string& list = "") {
    // The scrollbar stands in the panel each time, but the list knows of it only when `list` holds
    // `bar="more"`.
    Node& panel = open("<panel><scroll rect=\"0 0 300 100\" " + list + ">" + content +
                       "</scroll><scrollbar name=\"more\" picture=\"White\" rect=\"160 0 10 100\"/></panel>");
    std::string faults = Driver(world, device).run("legible");
    // Otherwise the next call would find this panel's faults in its answer too.
    panel.destroy();
    return faults;
  }
};

TEST_F(LegibleTest, aTextThatGoesOnBelowItsListIsAFaultUnlessSomethingSaysSo) {
  const std::string four = R"(<label text="One&#10;Two&#10;Three&#10;Four" size="30" rect="0 0 280 0"/>)";
  const std::string two = R"(<label text="One&#10;Two" size="30" rect="0 0 280 0"/>)";
  EXPECT_THAT(faultsOf(four), HasSubstr("\"One↵Two↵Three↵Four\" goes on for"));
  EXPECT_THAT(faultsOf(two), Not(HasSubstr("goes on"))) << "it fits";
  EXPECT_THAT(faultsOf(four, "bar=\"more\""), Not(HasSubstr("goes on"))) << "the bar shows that there is more";
  EXPECT_THAT(faultsOf("<sprite picture=\"White\" rect=\"0 0 300 160\"/>" + four), Not(HasSubstr("goes on")))
      << "a row is cut through where anybody sees it";
}

}  // namespace engine::legible_test
