#include "game/quests/wheel/QX_EventBonusRoulette.h"

#include <gtest/gtest.h>

#include "game/core/time/TimeControl.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/stage/battle/TestRoad.h"
#include "game/ui/UICtrl.h"

namespace {

/// Else a spin after midnight would be paid for a day that is received already.
TEST(WheelPanel, TakesTheDayThatEndsWhileItIsOpen) {
  TestRoad road;
  road.run("save");
  int before = Account::Inst->mailBox->NewCount;
  RouletteStatus* day = Account::Inst->EventRoulette->TryGetValue();
  road.run("open QX_EventBonusRoulette");
  auto stand = [&](std::int64_t time) {
    TimeControl::SetServerTime(double(time) + TimeControl::toSecs() - double(TimeControl::Secs()) -
                               TimeControl::GapTime);
    road.driver->frames(2);
  };
  stand(day->EndDate - 5);
  EXPECT_FALSE(day->Received);
  stand(day->EndDate + 5);
  EXPECT_TRUE(day->Received);
  EXPECT_FALSE(UICtrl::Inst->IsActivePanel(UI_PANEL::QX_EventBonusRoulette));
  road.run("save");
  road.Pass(1);
  EXPECT_EQ(Account::Inst->mailBox->NewCount, before + 1);
}

}  // namespace
