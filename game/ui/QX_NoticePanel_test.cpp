/*
 * Drives the popup through simulated frames, clicks and the back key, and checks which actions
 * ran, what is still open and which text shows. The fixture's actions only write their names into
 * `ran`, so the order and number of the calls can be compared. The last tests do the same for the
 * connection spinner and the toast.
 */
#include "game/ui/QX_NoticePanel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/TestPanels.h"
#include "game/ui/ToastMessage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr UI_PANEL popup = UI_PANEL::QX_POPUP_PANEL, toast = UI_PANEL::QX_ToastMessage;

struct NoticePanel : testing::Test, TestPanels {
  std::vector<std::string> ran;
  // The action keeps a pointer to the fixture, so it must not run after the test has ended.
  std::function<void()> does(const std::string& what) {
    return [this, what] { ran.push_back(what); };
  }
  void question() { QX_NoticePanel::ViewPopupPanel("Sell it?", does("sold"), does("kept")); }
  std::string message() { return textOf("LB_Text01"); }
};

TEST_F(NoticePanel, AQuestionRunsOneOfItsTwoActions) {
  question();
  frames(30);
  EXPECT_EQ(message(), "Sell it?");
  click("Btn_Confirm");
  EXPECT_THAT(ran, ElementsAre("sold"));
  EXPECT_FALSE(isOpen(popup));

  question();
  frames(30);
  click("closeBtn");
  question();
  back();
  // The close button and the back key both end in EndPanel, hence "kept" twice.
  EXPECT_THAT(ran, ElementsAre("sold", "kept", "kept"));
}

TEST_F(NoticePanel, AnActionMayShowTheNextMessage) {
  QX_NoticePanel::ViewPopupPanel("One", [] { QX_NoticePanel::ViewPopupPanel("Two"); }, does("closed"));
  frames(30);
  click("Btn_Confirm");
  EXPECT_EQ(message(), "Two");
  back();
  // With a single action it is a message, and the action belongs to closing.
  QX_NoticePanel::ViewPopupPanel("Three", [] { QX_NoticePanel::ViewPopupPanel("Four"); });
  back();
  EXPECT_EQ(message(), "Four");
  // Confirming "One" must have dropped its close action.
  EXPECT_THAT(ran, IsEmpty());
}

TEST_F(NoticePanel, TheNextMessageTakesThePlaceOfTheOneThatShows) {
  question();
  QX_NoticePanel::ViewPopupPanel("No connection");
  frames(30);
  EXPECT_EQ(message(), "No connection");
  EXPECT_EQ(textOf("Btn_Confirm"), "");
  back();
  EXPECT_THAT(ran, IsEmpty());
  EXPECT_FALSE(isOpen(popup));
}

TEST_F(NoticePanel, TheNextMessageStaysAndHasItsCloseButton) {
  // The bare `true` selects the overload that takes only a bool there, so the popup closes by
  // itself after a minute.
  QX_NoticePanel::ViewPopupPanel("Maintenance", does("restarted"), true)->DisableCloseBtn();
  run(30);
  question();
  // 30 and 31 seconds make 61: a timer left over from the first message would have closed the
  // question by now.
  run(31);
  ASSERT_TRUE(isOpen(popup)) << "the minute was that of the message before";
  // Works only if the button that DisableCloseBtn hid has come back.
  click("closeBtn");
  EXPECT_THAT(ran, ElementsAre("kept"));
}

TEST_F(NoticePanel, OnlyWhatTheSupportIsAskedAboutNamesTheUser) {
  auto namesUser = [&] { return !findShown(world, "LBUid").empty(); };
  QX_NoticePanel::ViewPopupPanel("No connection");
  EXPECT_TRUE(namesUser());
  // Two strings are title and message; a title other than the usual one hides the label.
  QX_NoticePanel::ViewPopupPanel("Your prize", "It is on its way.");
  EXPECT_FALSE(namesUser());
  // This one has the usual title, but the confirm button hides the label.
  question();
  EXPECT_FALSE(namesUser());
  QX_NoticePanel::ViewPopupPanel("No connection");
  EXPECT_TRUE(namesUser());
}

TEST_F(NoticePanel, NothingHidesAMessageAfterWhichTheGameEnds) {
  question();
  QX_NoticePanel::ViewFatalPopup("Signed in elsewhere", does("restarted"));
  // Refused, and its close action must not run later either.
  EXPECT_EQ(QX_NoticePanel::ViewPopupPanel("No connection", does("closed")), nullptr);
  ui().ClearAllPopup(false);
  frames(30);
  EXPECT_EQ(message(), "Signed in elsewhere");
  click("closeBtn");
  EXPECT_THAT(ran, ElementsAre("restarted"));
  question();  // the next one is an ordinary one again
  ui().ClearAllPopup(false);
  EXPECT_FALSE(isOpen(popup));
}

TEST_F(NoticePanel, WhatOutlivesARestartLeavesTheNextScreenItsButtons) {
  // What a restart does to the panels: they are closed silently with returnLogo set, then those
  // left get new depths from the bottom.
  auto restart = [&] {
    ui().ClearAllPopup(true);
    PanelDepth::ClearAllPanelDepth();
  };
  QX_NoticePanel::ViewRestartPopup("Signed in elsewhere");
  restart();
  EXPECT_FALSE(isOpen(popup));  // it has what it wanted

  QX_NoticePanel::ViewFatalPopup("The store is damaged", does("quit"));
  restart();
  ASSERT_TRUE(isOpen(popup));
  // Twice, because a panel opened anew has to come above the surviving message each time.
  for (int lost = 0; lost < 2; lost++) {
    BasePanel* next = ui().ShowPanel(UI_PANEL::QX_ReachabilityNetwork);
    frames(5);
    click("OnClickExitGame");  // raises when the message is in the way
    // Resets the flag, so the second round proves its own click.
    EXPECT_TRUE(std::exchange(device.quitAsked, false));
    next->EndPanel();
  }
  click("closeBtn");
  EXPECT_THAT(ran, ElementsAre("quit"));
}

TEST_F(NoticePanel, ClosesByItselfAfterAMinute) {
  QX_NoticePanel::ViewPopupPanel("Maintenance", does("restarted"), true);
  run(59.9);
  EXPECT_TRUE(isOpen(popup));
  // 60.1 seconds in all, just past the limit of 60.
  run(0.2);
  EXPECT_THAT(ran, ElementsAre("restarted"));
  QX_NoticePanel::ViewPopupPanel("Maintenance", does("again"), true);
  run(30);
  back();
  QX_NoticePanel::ViewPopupPanel("Another one");
  // 61 seconds after the second "Maintenance" was shown; its timer must have stopped when the back
  // key closed it.
  run(31);
  EXPECT_TRUE(isOpen(popup));
}

TEST_F(NoticePanel, ALongMessageScrollsAndALongLabelFits) {
  std::string text;
  // 60 times 35 characters, 2100 in all, far more than the popup can show at once.
  for (int i = 0; i < 60; i++) text += "Donaudampfschifffahrtsgesellschaft ";
  QX_NoticePanel::ViewPopupPanelBtn(text, "Unwiderrufliche Einverständniserklärung", does("agreed"), "", nullptr,
                                    "Title");
  frames(30);
  auto label = findShown(world, "LB_Cost")[0].rect, button = findShown(world, "Btn_Confirm")[0].rect;
  EXPECT_GT(label.x, button.x + 10);
  EXPECT_LT(label.right(), button.right() - 10);
  Rect seen = findShown(world, "LB_Text01")[0].rect;
  EXPECT_GT(seen.y, button.top());
  auto* label01 = ui().GetComponetPanel(popup)->node().find<ScrollView>()->node().find<Label>();
  // The corner is scaled to the units of the rectangles: 0 becomes 360 and 1 becomes 720.
  EXPECT_NEAR(label01->corners()[1].y * 360 + 360, seen.top(), 1) << "it begins with its first line";
}

// Without the fixture there is no UICtrl, so the call takes the early way out.
TEST(NoticePanelAlone, WithoutAnInterfaceTheMessageIsLogged) {
  TestGame game;
  EXPECT_EQ(QX_NoticePanel::ViewPopupPanel("Hello"), nullptr);
  ASSERT_EQ(game.logged.size(), 1u);
  EXPECT_THAT(game.logged[0].message, testing::HasSubstr("Hello"));
}

// --- the spinner and the toast ---------------------------------------------------------------------------------------

TEST_F(NoticePanel, OneEndClosesTheSpinnerHoweverOftenItWasShown) {
  addPanel(UI_PANEL::QX_TimePanel);
  ui().ShowPanel(UI_PANEL::QX_TimePanel);
  SmallConnectPanel::ShowSmallConnectingPanel();
  SmallConnectPanel::ShowSmallConnectingPanel();
  back();
  EXPECT_TRUE(isOpen(UI_PANEL::QX_TimePanel));
  EXPECT_TRUE(isOpen(UI_PANEL::SmallConnectPanel));
  SmallConnectPanel::EndSmallConnectingPanel();
  EXPECT_FALSE(isOpen(UI_PANEL::SmallConnectPanel));
  // Ending a spinner that is already closed must do no harm.
  SmallConnectPanel::EndSmallConnectingPanel();
}

TEST_F(NoticePanel, AToastGoesByItself) {
  ToastMessage::ShowMessage("Saved", 1);
  // Comes while the first toast shows and is dropped: with its 9 seconds it would still be open at
  // the end.
  ToastMessage::ShowMessage("Dropped", 9);
  run(1.1);
  EXPECT_EQ(textOf("lb"), "Saved");
  run(0.5);
  EXPECT_FALSE(isOpen(toast));
}

TEST_F(NoticePanel, AToastThatWasClosedEarlyDoesNotEndTheNextOne) {
  ToastMessage::ShowMessage("Saved", 0);
  run(0.3);  // it fades out already
  ASSERT_TRUE(isOpen(toast));
  back();
  ToastMessage::ShowMessage("Saved again", 1);
  // An end left over from the first toast would fall into this second and close the new one.
  run(1);
  EXPECT_EQ(textOf("lb"), "Saved again");
}

}  // namespace
