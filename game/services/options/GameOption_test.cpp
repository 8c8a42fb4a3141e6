/*
 * Checks which switches count with and without an account, and what stays on the device. The first
 * test removes the account and works through the device's copy alone, the second flips a switch of
 * the live account, and the third compares the account's data before and after a change of frame
 * rate and sync.
 */
#include "game/services/options/GameOption.h"

#include <gtest/gtest.h>

#include "engine/device/Preferences.h"
#include "engine/value/Json.h"
#include "game/account/TestAccount.h"
#include "game/core/TestGame.h"
#include "game/ui/SleepTimeoutPanel.h"

namespace {

struct Options : testing::Test, TestGame {
  TestAccount account;
  std::string copy() { return world.part<Preferences>().text("GameOption"); }
};

TEST_F(Options, TheDeviceKeepsACopyForTheTimeBeforeTheLogin) {
  Account::AccountInstRelease();
  Account::Inst.reset();
  EXPECT_TRUE(GameOption::Bgm() && GameOption::EffectSound() && GameOption::Push() && GameOption::ShowEffect() &&
              GameOption::SleepTimeOut());

  // Building the object is enough to write the copy. The absent _e and _effect keep their default
  // 1, the text "2" is read as the number 2, and the standby switch is left out.
  GameOption stored("option", Map{{"_b", 0}, {"_p", "2"}, {"SleepTimeOutOnOff", 0}});
  EXPECT_EQ(copy(), R"({"_b":0,"_e":1,"_p":2,"_effect":1})");
  EXPECT_FALSE(GameOption::Bgm());
  // _p is 2 here, and whatever is not 1 counts as off.
  EXPECT_FALSE(GameOption::Push());
  EXPECT_TRUE(GameOption::EffectSound() && GameOption::ShowEffect());
  EXPECT_TRUE(GameOption::SleepTimeOut()) << "it is no business of the device";

  // A new account takes _b 0 and _p 2 over from the copy, while the standby switch, which the copy
  // lacks, starts at 1.
  GameOption fresh("option");
  EXPECT_EQ(toJson(fresh.GetAllData()), R"({"_b":0,"_e":1,"_p":2,"_effect":1,"SleepTimeOutOnOff":1})");

  world.part<Preferences>().set("GameOption", "{broken");
  // Saving a default object replaces the broken text, so the next question finds _b at 1.
  GameOption().SaveGameOptionData();
  EXPECT_TRUE(GameOption::Bgm());
}

TEST_F(Options, TheAccountsSwitchesCountOnceItIsLive) {
  Account::Inst->option->SetBackMusic(0);
  EXPECT_FALSE(GameOption::Bgm());
  EXPECT_TRUE(Account::Inst->UpdateCall);
  Account::Inst->option->SetBackMusic(1);
  EXPECT_TRUE(GameOption::Bgm());
  SleepTimeoutPanel::isSleepTimeOutOnOff = true;
  EXPECT_FALSE(GameOption::Bgm() || GameOption::EffectSound());
  // The flag is static and would otherwise stay set for later tests of the same run.
  SleepTimeoutPanel::isSleepTimeOutOnOff = false;
}

TEST_F(Options, FrameRateAndSyncStayOnTheDevice) {
  EXPECT_EQ(GameOption::FrameRate(), 60);
  EXPECT_EQ(GameOption::VSync(), 1);
  std::string before = toJson(Account::Inst->GetAllData());
  GameOption::FrameRate(45), GameOption::VSync(0);
  EXPECT_EQ(device.frameRate, 45);
  EXPECT_FALSE(device.verticalSync);
  EXPECT_EQ(GameOption::FrameRate(), 45);
  EXPECT_EQ(GameOption::VSync(), 0);
  EXPECT_EQ(toJson(Account::Inst->GetAllData()), before);
}

}  // namespace
