#include "game/ui/UICtrl.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/ui/TestPanels.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct UICtrlTest : testing::Test, TestPanels {};

TEST_F(UICtrlTest, AllPanelsOpenAndClose) {
  for (int i = 1; i <= 131; i++) {
    UI_PANEL panel{i};
    BasePanel* opened = ui().ShowPanel(panel);
    ASSERT_TRUE(opened) << nameOf(panel);
    EXPECT_TRUE(isOpen(panel)) << nameOf(panel);
    frames();
    ui().EndPanel(panel);
    frames(30);
    EXPECT_FALSE(isOpen(panel)) << nameOf(panel);
  }
}

}  // namespace
