/*
 * Checks the wheel of the first killer from outside: which buttons can be pressed, which stops
 * reach the live record, and what a close by the clock leaves behind. KillersWheel first plants a
 * record in the static news and then opens the panel, an order it needs because the panel is
 * opened for the news held at that moment. The tests then steer time, focus and the cloud through
 * the road's commands, and let some time pass before they look.
 */
#include "game/raid/season/firstkill/QX_RaidRoulettePanel.h"

#include <gmock/gmock.h>

#include "engine/value/Json.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/time/TimeControl.h"
#include "game/stage/battle/TestRoad.h"
#include "game/ui/UICtrl.h"

namespace {

/// The player was the first, a minute ago, and his wheel has stopped at these prizes.
struct KillersWheel : TestRoad {
  explicit KillersWheel(std::vector<int> stops) {
    auto news = std::make_shared<RaidInfoNotifi>();
    news->UserInfo.UID = FirebaseManager::Inst->UserUid();
    news->UserInfo.RewardSelectList = std::move(stops);
    news->KillBossTime = TimeControl::Secs() - 60;
    // The news lasts 604800 seconds, so it outlives the leap of 86400 in the clock test.
    news->EndLoginNotifiTime = TimeControl::Secs() + 7 * 86400;
    RaidInfoNotifi::RaidNotifi = news;
    RaidInfoNotifi::RaidNotifiSet = true;
    QX_RaidRoulettePanel::ViewRoulettePanel();
    Pass(0.5);
  }
  bool isOpen(UI_PANEL panel) { return UICtrl::Inst->IsActivePanel(panel); }
  bool canPress(const char* name) {
    auto& panel = *UICtrl::Inst->GetComponetPanel<QX_RaidRoulettePanel>(UI_PANEL::QX_RaidRoulettePanel);
    for (auto& button : panel.node().findAll<ConfirmBtnControl>())
      if (button->node().name() == name) return button->IsEnable();
    // A button that is not found throws, so a renamed one fails the test instead of counting as
    // one that cannot be pressed.
    throw std::runtime_error(name);
  }
};

TEST(KillersWheel, AfterTheLastStopOffersNothingButTheConfirmation) {
  KillersWheel wheel({4, 8, 5});
  EXPECT_FALSE(wheel.canPress("ReLoadBtn"));
  EXPECT_TRUE(wheel.canPress("ConfirmBtn"));
}

TEST(KillersWheel, TellsAStopAgainWhoseMessageWasLost) {
  KillersWheel wheel({4});
  // The write of 8 fails, but the list in memory keeps it. The confirmation has to send the whole
  // list, or the live record would stay without the 8.
  wheel.run("fault live.merge fail");
  RaidInfoNotifi::RaidNotifi->RewardSelectCall(8);
  wheel.Pass(0.5);
  wheel.run("cloud on");
  UICtrl::Inst->GetComponetPanel<QX_RaidRoulettePanel>(UI_PANEL::QX_RaidRoulettePanel)->ConfirmReward();
  wheel.Pass(1);
  EXPECT_THAT(wheel.run("live " + std::string(FirebaseManager::Branch()) + "/RaidNotifi/UserInfo"),
              testing::HasSubstr("[4,8]"));
}

TEST(KillersWheel, ClosedByTheClockNamesWhatWasRecordedOrNothing) {
  for (auto& stops : {std::vector<int>(), std::vector<int>{8, 4}}) {
    KillersWheel wheel(stops);
    ASSERT_TRUE(wheel.isOpen(UI_PANEL::QX_RaidRoulettePanel));
    // The kill is 60 seconds old at the start, so after the leap it is at least 86460 seconds old.
    wheel.run("clock +86400"), wheel.run("focus off"), wheel.run("focus on");
    wheel.Pass(2);
    EXPECT_FALSE(wheel.isOpen(UI_PANEL::QX_RaidRoulettePanel));
    // Without a stop there is nothing to name and no popup may open; with {8, 4} one must. The
    // clock itself may not add a stop.
    EXPECT_EQ(wheel.isOpen(UI_PANEL::QX_POPUP_PANEL), !stops.empty());
    EXPECT_EQ(RaidInfoNotifi::RaidNotifi->UserInfo.RewardSelectList, stops);
  }
}

}  // namespace
