/*
 * Plays tutorial steps against a small battle and test panels, and checks when the battle stands,
 * when saving is blocked, which steps count as done and when the caller is told. Each test builds
 * its steps, shows them, lets time run and taps. The steps are locals whose addresses the panel
 * keeps, so they are declared before they are shown and live until the test ends.
 */
#include "game/stage/tutorial/QX_TutorialObject.h"

#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/battle/MainBattle.h"
#include "game/core/events/GameEventSubject.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/ui/SleepTimeoutPanel.h"
#include "game/ui/TestPanels.h"

namespace {

using Excel::Tutorial;
using Kind = Excel::TutorialDic::Status;

constexpr UI_PANEL panelId = UI_PANEL::QX_TutorialPopUpObject;

// Holds an account and a battle for each test. The destructor clears both static instances, so
// that no test meets those of the one before.
struct TutorialSteps : testing::Test, TestPanels {
  // Fills in the overrides with the least they can return; no heroes come from it, so no finger
  // ever finds a target here.
  struct Battle : MainBattle {
    int BgmSoundId() const override { return 0; }
    AppUnitPc* CreatePC(int) override { return nullptr; }
  };
  TestAccount account;
  Battle& battle = world.make("battle").add<Battle>();

  ~TutorialSteps() override {
    MainBattle::isClearInst();
    Account::AccountInstRelease();
  }

  // A speech from here lasts 5 seconds, longer than the tests run between taps, so it does not end
  // by its timer before it is tapped.
  static Tutorial Step(int id, Kind kind, std::string layer = "Normal") {
    Tutorial step{};
    step.ID = id;
    step.Type = std::uint32_t(kind);
    step.value = "5";
    step.TextObj = "Speech";
    step.LayerDepth = std::move(layer);
    if (kind == Kind::Touch) step.Value2 = "MONSTER";
    return step;
  }
  bool IsDone(const Tutorial& step) const { return Account::Inst->menuNotifi->IsDone(step); }
  // Runs for 0.2 seconds, longer than the 0.1 that CloseSoon waits, so a panel without further
  // steps is closed when this returns.
  void Tap() { click("OnClickTutorialObj"), run(0.2); }
};

TEST_F(TutorialSteps, OnlyWhatIsReadHoldsTheBattle) {
  const Tutorial speech = Step(1, Kind::Stay), finger = Step(2, Kind::Touch), boss = Step(3, Kind::Boss_Appear);
  // The tap ends the speech and begins the finger. With no monster to point at, the finger stays
  // hidden and must not hold the battle.
  QX_TutorialObject::ShowTutorialObject({&speech, &finger, &boss});
  run(0.1);
  EXPECT_TRUE(battle.OnPauseTime());
  Tap();
  EXPECT_TRUE(isOpen(panelId)) << "the finger waits for a monster";
  EXPECT_FALSE(battle.OnPauseTime()) << "and none would ever come";
}

/// Somebody put the phone down while the next speech came up: his heroes do not stand still all night.
TEST_F(TutorialSteps, NobodyIsWaitedForBeneathTheStandbyScreen) {
  // A Call_Event step holds the battle and has no timer, so only the tap below can end it.
  const Tutorial speech = Step(1, Kind::Call_Event);
  QX_TutorialObject::ShowTutorialObject({&speech});
  run(0.1);
  EXPECT_TRUE(battle.OnPauseTime());
  auto sleep = [](bool on) {
    // The flag is set before the event is sent, because the panel reads it while it handles the
    // event.
    SleepTimeoutPanel::isSleepTimeOutOnOff = on;
    GameEventSubject::SendGameEvent(GameEventType::SLEEP_TIME_OUT_CAMERA_CONTROL, !on);
  };
  sleep(true);
  EXPECT_FALSE(battle.OnPauseTime());
  EXPECT_FALSE(QX_TutorialObject::isStopSaveData);
  sleep(false);
  EXPECT_TRUE(battle.OnPauseTime()) << "he reads it now";
  EXPECT_FALSE(IsDone(speech));
  Tap();
  EXPECT_FALSE(battle.OnPauseTime());
  EXPECT_TRUE(IsDone(speech));
}

TEST_F(TutorialSteps, WhatWaitsForTheBattleEndsWithItAndComesAgain) {
  const Tutorial finger = Step(1, Kind::Touch), boss = Step(2, Kind::Boss_Appear), speech = Step(3, Kind::Call_Event);
  // ID 0 sorts it to the front, so it is the current step when the battle ends, while finger and
  // boss are still in the list. Both ways of being dropped are covered.
  Tutorial skill = Step(0, Kind::Touch);
  skill.Value2 = "SKILL";
  int ended = 0;
  QX_TutorialObject::ShowTutorialObject({&skill, &finger, &boss, &speech})->onFinshed = [&] { ended++; };
  run(0.5);
  QX_TutorialObject::BattleIsOver(true);
  // Only the speech is left now. Its tap empties the list, and the panel closes within the same
  // run.
  Tap();  // on the speech, which needs no battle
  EXPECT_FALSE(isOpen(panelId));
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(IsDone(skill));
  EXPECT_FALSE(IsDone(finger));
  EXPECT_FALSE(IsDone(boss));
  EXPECT_TRUE(IsDone(speech));
}

TEST_F(TutorialSteps, OnlyWhoHasLostIsToldWhy) {
  const Tutorial advice = Step(1, Kind::PCLose_Touch), more = Step(2, Kind::PCLose_Stay);
  // Both rounds use one panel. After the defeat it stays open with `advice`, so the second call
  // adds nothing: one step is current, the other already in the list. The victory then drops both,
  // and the panel closes.
  for (bool won : {false, true}) {
    QX_TutorialObject::ShowTutorialObject({&advice, &more});
    run(0.1);
    QX_TutorialObject::BattleIsOver(won);
    run(0.5);
    EXPECT_EQ(isOpen(panelId), !won);
    EXPECT_FALSE(IsDone(advice)) << "it comes with the next defeat";
  }
}

TEST_F(TutorialSteps, OnAnotherLayerTheSameCallerIsTold) {
  const Tutorial first = Step(1, Kind::Call_Event), above = Step(2, Kind::Call_Event, "TopView");
  int ended = 0;
  // The layer is that of the step that is shown first, or the panel would close while it opens.
  BasePanel* panel = QX_TutorialObject::ShowTutorialObject({&above, &first});
  ASSERT_EQ(panel, ui().GetComponetPanel(panelId));
  panel->onFinshed = [&] { ended++; };
  // This tap ends the first step and moves to "TopView" in a new panel. `panel` is not used after
  // it; the callback has gone over to the new one, so `ended` is still 0.
  Tap();
  EXPECT_TRUE(IsDone(first));
  EXPECT_FALSE(IsDone(above));
  EXPECT_TRUE(isOpen(panelId));
  EXPECT_EQ(ended, 0);
  Tap();
  EXPECT_FALSE(isOpen(panelId));
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(battle.OnPauseTime());
}

/// Whoever reads a panel is not spoken to, and the battle goes on behind it.
TEST_F(TutorialSteps, WaitForTheMainScreen) {
  addPanel(UI_PANEL::QX_HelpPanel, "<blocker/>");
  const Tutorial speech = Step(1, Kind::Call_Event);
  ui().ShowPanel(UI_PANEL::QX_HelpPanel);
  QX_TutorialObject::ShowTutorialObject({&speech});
  // The step stays in the list all this time: nothing is shown, and neither the battle nor saving
  // is held up.
  run(1);
  EXPECT_FALSE(QX_TutorialObject::IsSpeaking());
  EXPECT_FALSE(QX_TutorialObject::isStopSaveData);
  EXPECT_FALSE(battle.OnPauseTime());
  ui().EndPanel(UI_PANEL::QX_HelpPanel);
  run(0.1);
  EXPECT_TRUE(QX_TutorialObject::IsSpeaking());
  EXPECT_TRUE(battle.OnPauseTime());
  // Only a finger at a monster ends with this event.
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_STAGE);
  EXPECT_TRUE(QX_TutorialObject::IsSpeaking()) << "the next wave takes no speech away";
  Tap();
  EXPECT_TRUE(IsDone(speech));
  EXPECT_FALSE(isOpen(panelId));
}

TEST_F(TutorialSteps, AClosingPanelTakesOverWhatComes) {
  const Tutorial first = Step(1, Kind::Call_Event), late = Step(2, Kind::Call_Event);
  QX_TutorialObject::ShowTutorialObject({&first});
  // A bare click, not Tap(): no time passes, so the second step arrives within the delay before
  // the panel closes.
  click("OnClickTutorialObj");
  QX_TutorialObject::ShowTutorialObject({&late});
  run(0.5);
  EXPECT_TRUE(battle.OnPauseTime());
  EXPECT_TRUE(QX_TutorialObject::isStopSaveData);
  Tap();
  EXPECT_TRUE(IsDone(late));
  EXPECT_FALSE(isOpen(panelId));
  EXPECT_FALSE(QX_TutorialObject::isStopSaveData);
}

}  // namespace
