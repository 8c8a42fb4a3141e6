/*
 * Opens the panels of the title in a test world, clicks their handlers by name and checks what is
 * shown, stored and handed on.
 */
#include <gtest/gtest.h>

#include "engine/device/Preferences.h"
#include "game/account/panels/QX_ServerPanel.h"
#include "game/ui/TestPanels.h"

namespace {

struct TitlePanels : testing::Test, TestPanels {};

TEST_F(TitlePanels, AcceptingTheTermsAcceptsBoth) {
  int closed = 0;
  ui().ShowPanel(UI_PANEL::QX_TermsPanel)->onFinshed = [&] { closed++; };
  frames(30);
  // The terms swallow the back button, so they must still be open.
  back();
  EXPECT_TRUE(isOpen(UI_PANEL::QX_TermsPanel));
  EXPECT_TRUE(findShown(world, "CheckBox").empty());
  click("OnclickBtn");
  EXPECT_EQ(findShown(world, "CheckBox").size(), 2u);  // the player sees what was accepted
  EXPECT_EQ(closed, 0);
  // Longer than the 0.1 seconds that the panel waits before it closes.
  run(0.2);
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(world.part<Preferences>().integer("UserTermsInit"), 1);
}

TEST_F(TitlePanels, AServerOfTheMakersStaysChosen) {
  int chosen = -1;
  ui().ShowPanel(UI_PANEL::QX_ServerPanel, {9});
  QX_ServerPanel::OnCallbackSelectCompleted = [&](int number) { chosen = number; };
  frames(30);
  click("OnClick_Confirm");
  // Confirming without a click on a server gives back the number of the opening.
  EXPECT_EQ(chosen, 9);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_ServerPanel));
}

}  // namespace
