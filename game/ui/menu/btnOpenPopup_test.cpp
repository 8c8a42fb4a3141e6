/*
 * Checks what menu buttons open, from the press to the panel or tooltip, against a small tutorial
 * sheet and a test account. The button tests build a bottom panel with one button through menu(),
 * press it, and read back the opened panels or the tooltip's text; the last test asks the static
 * lookups directly. Account and game mode change as a test goes on, so the order of its lines
 * matters.
 */
#include "game/ui/menu/btnOpenPopup.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/ui/TestPanels.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Tutorial = btnOpenPopupTutorial;

struct MenuButtons : testing::Test, TestPanels, TestSheets {
  TestAccount account;

  MenuButtons() {
    // A row has twelve cells and the rows run together without a break, so each but the last ends
    // with a tab. Row 4 locks the guild panel at stage 10, and row 5 names the buff panel in its
    // eleventh cell, for stage 12.
    tables->dic_Tutorial = Excel::TableReader::Read<Excel::TutorialDic>(
        "1\t1\t2\t0\t\tHello\t0\t\t\t\t\t\t"
        "2\t1\t3\t1\t\tWell done\t0\t\t\t\t\t\t"
        "3\t4\t1\t0\t\tIt fell\t0\t\t\t\t\t\t"
        "4\t2\t10\t0\tQX_GuildPanel\tClear stage 10 first\t0\t\t\t\t\t\t"
        "5\t9\t12\t0\t\tBuffs!\t0\t\t\t\tQX_BuffPanel\t");
    account->menuNotifi->UpdateTutorial();
    tables->dic_CONST->nPvP_StartLevel = 5;
    for (UI_PANEL panel : {UI_PANEL::QX_EventPanel, UI_PANEL::QX_ShopPanel, UI_PANEL::QX_NickNamePanel,
                           UI_PANEL::QX_ChattingPanel, UI_PANEL::QX_TimePanel, UI_PANEL::QX_DeactivateTimePanel,
                           UI_PANEL::QX_PvPInfoPanel, UI_PANEL::QX_GuildPanel, UI_PANEL::QX_BuffPanel})
      addPanel(panel);
    GameManager::Mode = SceneList::Scenario_Loop;
    account->accountLV->Nick = "Ann";
    account->accountLV->CurrentLV = 9;
    // Below the 10 of row 4 and the 12 of row 5, so the guild button starts locked and the buff
    // button silent.
    account->loopStageNum->MaxClearStage = 5;
  }
  /// A menu with one button of some kind.
  void menu(const std::string& settings, const std::string& parts = {}) {
    // The loop over the cases calls this again and again, so the old menu is ended before its
    // layout is replaced.
    ui().EndPanel(UI_PANEL::QX_BottomPanel);
    addPanel(UI_PANEL::QX_BottomPanel,
             fmt::format("<use name='entry' path='UI/Parts/MenuButton' {}>{}</use>", settings, parts));
    ui().ShowPanel(UI_PANEL::QX_BottomPanel);
    frames();
  }
  /// The panels that a press on the button opens, and what the tooltip says.
  std::vector<std::string> press() {
    click("entry");
    frames();
    std::vector<std::string> opened;
    for (int i = 1; i <= 131; i++)
      if (UI_PANEL panel{i}; panel != UI_PANEL::QX_BottomPanel && isOpen(panel)) {
        // The tooltip is reported by its text, which is read before the panel is ended; ending
        // each one leaves nothing over for the next press.
        opened.push_back(panel == UI_PANEL::QX_ToolTip ? textOf("LBText") : std::string(nameOf(panel)));
        ui().EndPanel(panel);
      }
    return opened;
  }
};

TEST_F(MenuButtons, OpenWhatTheGameMakesOfTheirPanel) {
  struct Case {
    const char *what, *settings;
    std::function<void()> before;
    std::string opens;
  };
  auto clock = [&](bool on, SceneList mode) {
    account->sandClock->isActivate = on;
    account->accountLV->isRun = mode == SceneList::Scenario_Run;
    GameManager::Mode = mode;
  };
  // The cases run in order on one account and build on each other: the name emptied for the shop
  // is still missing for the first chat case, and the second puts it back.
  for (auto& [what, settings, before, opens] : {
           Case{"any", "class='btnOpenPopup' openPanelId='QX_EventPanel'", [] {}, "QX_EventPanel"},
           Case{"no such panel", "class='btnOpenPopup' openPanelId='QX_Nothing'", [] {}, "QX_POPUP_PANEL"},
           Case{"shop", "class='btnOpenPopup' openPanelId='QX_ShopPanel'", [] {}, "QX_ShopPanel"},
           Case{"shop without a name", "class='btnOpenPopup' openPanelId='QX_ShopPanel'",
                [&] { account->accountLV->Nick = ""; }, "QX_NickNamePanel"},
           Case{"chat without a name", "class='btnOpenPopupLock' openPanelId='QX_ChattingPanel'", [] {},
                "QX_NickNamePanel"},
           Case{"chat", "class='btnOpenPopupLock' openPanelId='QX_ChattingPanel'",
                [&] { account->accountLV->Nick = "Ann"; }, "QX_ChattingPanel"},
           Case{"time", "class='btnOpenPopupLock' openPanelId='QX_TimePanel'", [] {}, "QX_TimePanel"},
           Case{"time, replaying", "class='btnOpenPopupLock' openPanelId='QX_TimePanel'",
                [&] { clock(true, SceneList::Scenario_Loop); }, "QX_DeactivateTimePanel"},
           Case{"time, replaying a run", "class='btnOpenPopupLock' openPanelId='QX_TimePanel'",
                [&] { clock(true, SceneList::Scenario_Run); }, "QX_TimePanel"},
           Case{"arena", "class='btnOpenPopupTutorial' openPanelId='QX_PvPInfoPanel'",
                [&] { clock(false, SceneList::Scenario_Loop); }, "QX_PvPInfoPanel"},
           Case{"arena at its level", "class='btnOpenPopupTutorial' openPanelId='QX_PvPInfoPanel'",
                [&] { account->accountLV->CurrentLV = 5; },
                "In the arena you fight other players' teams. It opens above account level 5."},
       }) {
    before();
    menu(settings);
    EXPECT_THAT(press(), ElementsAre(opens)) << what;
  }
  menu("class='btnOpenPopupTutorial' openPanelId='QX_BuffPanel'");
  EXPECT_THAT(press(), IsEmpty()) << "the tutorial comes to it later";
}

TEST_F(MenuButtons, ALockOpensWithTheStageAndStaysOpen) {
  menu("class='btnOpenPopupTutorial' openPanelId='QX_GuildPanel'", "<label text='Gift!' active='false'/>");
  EXPECT_THAT(press(), ElementsAre("Clear stage 10 first"));
  EXPECT_EQ(textOf("entry"), "");
  account->loopStageNum->MaxClearStage = 10;  // not yet passed
  // Setting the stage alone changes nothing on the button; the event makes it look again.
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_STAGE);
  EXPECT_EQ(textOf("labelText"), "");
  account->loopStageNum->MaxClearStage = 11;
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_STAGE);
  EXPECT_EQ(textOf("entry"), "Menu") << "and no gift, which nobody has announced";
  EXPECT_TRUE(account->menuNotifi->ContainsKey("4"));
  // Stage 1 is below the 10 of the lock, yet the panel opens, because step 4 was marked as done.
  account->loopStageNum->MaxClearStage = 1;
  EXPECT_THAT(press(), ElementsAre("QX_GuildPanel"));
}

TEST_F(MenuButtons, ALockThatOpensWhileTheMenuIsClosedIsNoLongerGrey) {
  menu("class='btnOpenPopupTutorial' openPanelId='QX_GuildPanel'");
  EXPECT_EQ(textOf("labelText"), "");
  ui().EndPanel(UI_PANEL::QX_BottomPanel);
  // The ended menu no longer listens and no event is sent, so only showing it again can bring the
  // label back.
  account->loopStageNum->MaxClearStage = 11;
  ui().ShowPanel(UI_PANEL::QX_BottomPanel);
  frames();
  EXPECT_EQ(textOf("labelText"), "Menu");
}

TEST_F(MenuButtons, TellWhichStepsAPlayerIsOwed) {
  std::vector<const Excel::Tutorial*> now, later;
  // Row 1 has stage 2, which is not below 2, so nothing is owed yet.
  EXPECT_FALSE(Tutorial::FindTutorialData(2, now, later));
  EXPECT_TRUE(Tutorial::FindTutorialData(20, now, later));
  // Row 4 is left out as a lock, and row 2 goes to the other list for the 1 in its fourth cell.
  EXPECT_THAT(now, ElementsAre(testing::Field(&Excel::Tutorial::ID, 1), testing::Field(&Excel::Tutorial::ID, 5)));
  EXPECT_THAT(later, ElementsAre(testing::Field(&Excel::Tutorial::ID, 2)));
  Tutorial::sendMenuNotifi(now[0]);
  now.clear(), later.clear();
  Tutorial::FindTutorialData(20, now, later);
  EXPECT_EQ(now.size(), 1u);

  const Excel::Tutorial* step = nullptr;
  account->loopStageNum->MaxClearStage = 11;
  EXPECT_EQ(Tutorial::FindTutorialNotifi("QX_GuildPanel", step, false), Tutorial::Passed);
  // This call still says Passed but marks the step, so the next one finds none.
  EXPECT_EQ(Tutorial::FindTutorialNotifi("QX_GuildPanel", step, true), Tutorial::Passed);
  EXPECT_EQ(Tutorial::FindTutorialNotifi("QX_GuildPanel", step, true), Tutorial::None);
}

}  // namespace
