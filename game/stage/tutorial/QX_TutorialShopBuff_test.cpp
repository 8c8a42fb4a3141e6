/*
 * Plays the tutorial step with the five boost boxes to its end. Two boxes are taken by a click on
 * their names, the rest by the button beside them and by going back. The tutorial must stay open
 * until the fifth is taken; only then may the reward panel show, and the account must hold the
 * boosts.
 */
#include "game/stage/tutorial/QX_TutorialShopBuff.h"

#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/ui/TestPanels.h"

namespace {

struct TutorialShopBuff : testing::Test, TestPanels, ShippedSheets {
  std::optional<TestAccount> account;
  TutorialShopBuff() {
    world.make("application").add<GameManager>();
    account.emplace();
  }
};

TEST_F(TutorialShopBuff, LeadsOnWhenTheLastBoostIsTaken) {
  constexpr UI_PANEL tutorial = UI_PANEL::QX_TutorialPopUpObject;
  QX_TutorialObject::ShowTutorialObject({Excel::SheetList::Inst->dic_Tutorial->TryGetValue(9)});
  run(0.2);
  AccountShopMap& boosts = *Account::Inst->shops;
  for (const char* box : {"BoxOutLine110003", "BoxOutLine110001"}) {
    click(box);
    run(0.3);
    EXPECT_EQ(textOf(box), "");
    EXPECT_FALSE(isOpen(UI_PANEL::QX_RewardGetPanel)) << "one message for all of them";
  }
  // Two are gone already: pass 2 taps beside the boxes, passes 3 and 4 go back.
  for (int taken = 2; taken < 5; taken++) {
    ASSERT_TRUE(isOpen(tutorial));
    if (taken == 2)
      click("NextBox");  // a tap beside them
    else
      back();
    run(0.3);
  }
  EXPECT_TRUE(isOpen(UI_PANEL::QX_RewardGetPanel));
  EXPECT_FALSE(isOpen(tutorial));
  // The tolerance of 5 seconds covers the time that passes in the runs.
  for (int timed : {10, 30, 60, 70}) {
    ASSERT_TRUE(boosts.TryGetValue(timed)) << timed;
    EXPECT_NEAR(double(boosts.TryGetValue(timed)->TTL - TimeControl::Secs()), 600, 5) << timed;
  }
  EXPECT_TRUE(boosts.TryGetValue(50)->UnLimited);
}

}  // namespace
