/*
 * Plays the screens the way a player would, with taps, typed text and time that passes, and checks
 * what is shown, heard or handed back. Each test gets its own fixture with panels, sheets and an
 * account. Because many effects come only with an animation, the tests let time run between a tap
 * and its check.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/battle/TestBattle.h"
#include "game/core/GameManager.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/TestPanels.h"
#include "game/ui/screens/AnimationHooks.h"
#include "game/ui/screens/QX_Cartoon.h"
#include "game/ui/screens/QX_HelpPanel.h"
#include "game/ui/screens/QX_InputPanel.h"
#include "game/ui/screens/QX_SpeechPanel.h"
#include "game/ui/screens/TouchPanel.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down the calls it gets from a clip, in their order. The text is static, so the test can
// read it without a pointer to the panel.
struct SlotTestPanel : BasePanel, RouletteAnimation {
  static inline std::string told;
  void StartRouletteAnimation(int slot) override { told += fmt::format("turns {} ", slot); }
  void ShowRouletteResult(int slot) override { told += fmt::format("stops {} ", slot); }
  void ShowFinalRouletteResult() override { told += "done"; }
};
REGISTER_COMPONENT(SlotTestPanel);

struct Screens : testing::Test, TestPanels, TestSheets {
  TestAccount account;
};

TEST_F(Screens, AGreetingHoldsTheBattle) {
  TestBattle& battle = TestBattle::Begin(world);
  auto greet = [&] {
    ui().ShowPanel(UI_PANEL::QX_SpeechPanel, {"Hello!", "Mira", "Atlas/Hero/Head", 1011, true});
    // Gives the appearing motion time to reach "idle"; before that the button is disabled and a
    // click would not count.
    run(1);
  };
  greet();
  EXPECT_TRUE(battle.OnPauseTime() && QX_SpeechPanel::SpeechPanelView);
  EXPECT_EQ(textOf("LB_Title"), "Mira");
  click("OnClickNext");
  // No time has passed since the click: the battle goes on at once, while the panel is still
  // leaving.
  EXPECT_FALSE(battle.OnPauseTime() || QX_SpeechPanel::SpeechPanelView);
  run(0.5);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_SpeechPanel));

  greet();
  // A second holder of the pause. Ending the greeting gives up only the panel's own hold, so the
  // battle stays paused until the other holder is destroyed below.
  battle.StopTimeScale(world.make("tutorial").add<TestFighter>());
  ui().GetComponetPanel(UI_PANEL::QX_SpeechPanel)->EndPanel();
  EXPECT_TRUE(battle.OnPauseTime()) << "the tutorial still points at something";
  run(0.5);
  world.find("tutorial")->destroy();
  EXPECT_FALSE(battle.OnPauseTime());

  greet();
  ui().ClearAllPopup(false);  // the next battle must not stand still
  // Checked without any time passing, so clearing has to release the battle itself and cannot wait
  // for the leaving motion.
  EXPECT_FALSE(battle.OnPauseTime() || QX_SpeechPanel::SpeechPanelView);
  greet();
  EXPECT_EQ(textOf("LB_Title"), "Mira");
  EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(Screens, ACutSceneIsShownOnceAndAsksForAName) {
  using enum QX_Cartoon::CartoonList;
  addPanel(UI_PANEL::QX_NickNamePanel);
  int next = 0;
  // Counts the taps until the scene closes. The limit of 9 ends the loop for a scene that never
  // closes, and the second before each tap lets the running cut finish.
  auto watch = [&] {
    int taps = 0;
    for (; isOpen(UI_PANEL::QX_Cartoon) && taps < 9; taps++) {
      run(1);
      back();
    }
    return taps;
  };
  EXPECT_FALSE(QX_Cartoon::ViewCartoon(IntroCartton, [&] { next++; }));
  EXPECT_FLOAT_EQ(GameManager::VolumeControl, 0.1f);
  // Opening starts the first cut, so of two taps one starts the second cut and the other closes.
  EXPECT_EQ(watch(), 2);
  EXPECT_TRUE(isOpen(UI_PANEL::QX_NickNamePanel));
  // The account has no name yet, so the callback was handed to the name panel and waits until that
  // closes.
  EXPECT_EQ(next, 0);
  ui().EndPanel(UI_PANEL::QX_NickNamePanel);
  EXPECT_EQ(next, 1);
  EXPECT_TRUE(account->menuNotifi->ContainsKey("IntroCartton"));

  account->accountLV->Nick = "Ann";
  // Already seen: nothing opens and the callback does not run, which is why next is still 1 and
  // reaches only 2 further down.
  EXPECT_TRUE(QX_Cartoon::ViewCartoon(IntroCartton, [&] { next++; }));
  EXPECT_FALSE(isOpen(UI_PANEL::QX_Cartoon));
  EXPECT_FALSE(QX_Cartoon::ViewCartoon(RaidCartton, [&] { next++; }));
  frames();
  // The first tap hurries cut one, the second starts cut two, the third hurries that. The scene is
  // therefore still open after the loop, and the tap that follows closes it.
  for (int i = 0; i < 3; i++) {
    back();
    run(0.2);  // each second tap hurries the cut along
  }
  EXPECT_TRUE(isOpen(UI_PANEL::QX_Cartoon));
  back();
  EXPECT_EQ(next, 2);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_NickNamePanel));
  // Goes through all values of CartoonList, 0 to 7. Two of them were seen above, and
  // ForceViewCartoon shows them all the same.
  for (int i = 0; i <= 7; i++) {
    QX_Cartoon::ForceViewCartoon(QX_Cartoon::CartoonList(i));
    EXPECT_EQ(watch(), 2) << i;
  }
}

TEST_F(Screens, AskForALineOfText) {
  std::string given;
  // 30 letters: too long for the usual 24, short enough for the 40 set below.
  const std::string message = "Soup for everybody at the bell";  // more than usual
  QX_InputPanel::TitleText = "Guild";
  QX_InputPanel::ButtonText = "Found it";
  QX_InputPanel::MaxLetters = 40;
  QX_InputPanel::CompletedAction = [&](std::string text) { given = text; };
  auto* panel = dynamic_cast<QX_InputPanel*>(ui().ShowPanel(UI_PANEL::QX_INPUTPANEL));
  frames(30);
  click("inputField");
  device.events.push_back({InputEvent::Kind::text, {}, 0, message});
  frames();
  // Comes after the typing, because a change of the text hides the message again.
  panel->ViewErrorMsg(Excel::LanguageEnum::UI_ETC_305);
  run(0.4);
  EXPECT_NE(textOf("LB_Error_Message"), "");
  click("confirmBtn");
  EXPECT_EQ(given, message);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_INPUTPANEL));

  // Opened without setting anything: CompletedAction is still the one from before, but the field
  // and the message have to be empty.
  ui().ShowPanel(UI_PANEL::QX_INPUTPANEL);
  frames(30);
  EXPECT_EQ(textOf("LB_Error_Message"), "");
  click("confirmBtn");
  EXPECT_EQ(given, "");

  ui().ShowPanel(UI_PANEL::QX_INPUTPANEL);
  frames(30);
  click("inputField");
  device.events.push_back({InputEvent::Kind::text, {}, 0, message});
  frames();
  click("confirmBtn");
  // The limit of 40 was used up by the first opening, so what is left of the message is "Soup for
  // everybody at th".
  EXPECT_EQ(given, message.substr(0, 24)) << "one opener's limit is not the next one's";
}

TEST_F(Screens, TheHelpListsWhatHasADescription) {
  // The last two columns are the description and the order. Heroes has no description and is left
  // out, which leaves two items.
  tables->dic_rewards = Excel::TableReader::Read<Excel::rewardsDic>(
      "4\tGems\tAtlas/Common\tIcon_Gem\t[0]\t[]\t[]\tPays for everything\t2\t"
      "5\tGold\tAtlas/Common\tIcon_Coin\t[0]\t[]\t[]\tPays for levels\t1\t"
      "6\tHeroes\tAtlas/Common\tIcon_Star\t[0]\t[]\t[]\t\t3");
  // The second round opens the panel again and must still find two items, not four.
  for (int i = 0; i < 2; i++) {
    auto* panel = ui().ShowPanel(UI_PANEL::QX_HelpPanel);
    frames(30);
    EXPECT_EQ(panel->node().findAll<QX_HelpPanelItem>(false).size(), 2u);
    // Gold has order 1 and Gems order 2, so Gold needs the greater y although its row comes later.
    EXPECT_GT(findShown(world, "HelpItem_1")[0].rect.y, findShown(world, "HelpItem_2")[0].rect.y);
    panel->EndPanel();
  }
}

TEST_F(Screens, AClipTurnsTheSlotMachine) {
  std::ofstream(folder / "UI/Slots.animator.xml") << R"(
<animator><layer name="ani"><state name="play" length="0.5">
  <call at="0.1" operation="DungeonPlaySlotAnimation" argument="2"/> <call at="0.2" operation="StoneDungeonRouletteShowResult" argument="1"/>
  <call at="0.3" operation="DungeonRouletteShowResult" argument="2"/> <call at="0.4" operation="DungeonRouletteResultFinish"/>
</state></layer></animator>)";
  addTemplate("UI/QX_DungeonPanel",
              "<panel class='SlotTestPanel'><animator file='UI/Slots' class='AnimationEventHandler'/></panel>");
  ui().ShowPanel(UI_PANEL::QX_RouletteDungeonEnterPanel);
  // Longer than the clip's 0.5 seconds, so its four calls have all been made.
  run(1);
  EXPECT_EQ(SlotTestPanel::told, "turns 2 stops 2 done");  // nobody has the other machine open
}

TEST_F(Screens, TouchesBecomePlacesOfTheBattlefield) {
  std::vector<std::string> heard;
  auto hear = [&](const char* what) {
    return [&heard, what](Vec3 at) { heard.push_back(fmt::format("{} {:.0f} {:.0f}", what, at.x, at.y)); };
  };
  TouchPanel::MousePress.add(hear("press"));
  TouchPanel::TouchDrag.add(hear("drag"));
  TouchPanel::MouseRelease.add(hear("release"));
  ui().ShowPanel(UI_PANEL::QX_TouchPanel);
  frames();
  // The point 640, 360 falls on the origin of the battlefield. Moving 300 further in y gives 5
  // there, about 60 on the screen for one unit.
  hand(InputEvent::Kind::press, {640, 360});
  hand(InputEvent::Kind::move, {640, 660});
  hand(InputEvent::Kind::release, {640, 660});
  EXPECT_THAT(heard, ElementsAre("press 0 0", "drag 0 5", "release 0 5"));
}

}  // namespace
