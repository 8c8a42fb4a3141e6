/*
 * Drives the wipe through real frames and checks when its two events go out and what the screen
 * shows at that moment. The fixture listens to both pairs of events and notes them in `heard`. The
 * tests set MainBattle::Inst by hand to play the old battle going and the new one coming. While it
 * is null the wipe stays black and waits, so it has to change in step with the frames that are
 * run.
 */
#include "game/ui/QX_StageFadeOut.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/battle/TestBattle.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/ui/TestPanels.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct StageFadeOut : testing::Test, TestPanels {
  TestBattle& battle = TestBattle::Begin(world);
  std::vector<std::string> heard;

  StageFadeOut() {
    // One test changes scenes for real, and its Late component still points to this battle
    // afterwards.
    battle.node().keepAcrossScenes();
    MainBattle::Inst = nullptr;
    using enum GameEventType;
    for (GameEventType kind :
         {FadeInOut_BlckScreen, FadeInOut_HideScreen, FadeInOut_BlckScreen_SendClock, FadeInOut_HideScreen_SendClock})
      GameEventSubject::RegisterHandler(kind, {this, &StageFadeOut::Hear});
  }
  // A line holds the event's number, the value sent with it and the state of the screen right
  // then. CoverScreen with 5 and the SendClock pair gives "125 5 black", later "126 5 black"; the
  // plain pair has the numbers 123 and 124.
  void Hear(GameEvent& ge) {
    heard.push_back(fmt::format("{} {} {}", int(ge.Type()), ge.ReadInt(), isBlack() ? "black" : "open"));
  }
  /// Whether the wipe covers the whole screen.
  bool isBlack() {
    auto found = findShown(world, "HideSprite");
    // A wipe that is one pixel short still counts as black; one that does not show at all counts
    // as open.
    return !found.empty() && found[0].rect.w >= device.size.x - 1 && found[0].rect.h >= device.size.y - 1;
  }
  bool isOpenPanel() { return isOpen(UI_PANEL::QX_StageFadeOut); }
};

TEST_F(StageFadeOut, IsBlackUntilTheNewBattleStands) {
  MainBattle::Inst = &battle;
  QX_StageFadeOut::CoverScreen(5, GameEventType::FadeInOut_BlckScreen_SendClock,
                               GameEventType::FadeInOut_HideScreen_SendClock);
  run(0.2);
  EXPECT_FALSE(isBlack());
  EXPECT_THAT(heard, IsEmpty());
  MainBattle::Inst = nullptr;  // what the change of scenes does, at the moment of black
  run(0.5);
  EXPECT_THAT(heard, ElementsAre("125 5 black"));
  // Clearing the popups and the panel depths must neither close the wipe nor let a panel that
  // opens afterwards get above it.
  ui().ClearAllPopup(false);
  PanelDepth::ClearAllPanelDepth();
  addPanel(UI_PANEL::QX_BossPanel, "<sprite picture='White'/>");
  ui().ShowPanel(UI_PANEL::QX_BossPanel);  // a strip of the new scene lies below the black
  auto orderOf = [this](UI_PANEL panel) { return ui().GetComponetPanel(panel)->node().find<engine::Panel>()->order; };
  // One second without a battle: the black has to last for every frame of it.
  for (int i = 0; i < 60; i++) {
    frames();
    ASSERT_TRUE(isBlack()) << i;
    ASSERT_GT(orderOf(UI_PANEL::QX_StageFadeOut), orderOf(UI_PANEL::QX_BossPanel)) << i;
  }
  EXPECT_NE(whatCovers(findShown(world, "QX_BossPanel")[0]), "");
  // The new battle releases the wipe. The end event still comes under full black, before anything
  // slides away.
  MainBattle::Inst = &battle;
  run(0.5);
  EXPECT_THAT(heard, ElementsAre("125 5 black", "126 5 black"));
  EXPECT_FALSE(isOpenPanel());
}

/// The whole way: the application switches scenes behind the wipe, and the battle of the new one comes a second later.
TEST_F(StageFadeOut, NobodySeesTheSceneChange) {
  // Sets the battle one second after the new scene has enabled it, so that the scene stands for a
  // while without one.
  struct Late : Component {
    MainBattle* battle = nullptr;
    void enabled() override { start(Come()); }
    Routine Come() {
      co_await seconds(1);
      MainBattle::Inst = battle;
    }
  };
  auto& app = node("app").add<GameManager>();
  app.node().keepAcrossScenes();
  world.addScene("MainBattle", [this](World& made) { made.make("MainBattle").add<Late>().battle = &battle; });
  app.LoadScene(SceneList::Dungeon, true);
  SceneList before = GameManager::Mode;
  double came = 0;
  // Four seconds at most: a wipe that stays open fails the check below and does not hang the test.
  for (int i = 0; i < 240 && isOpenPanel(); i++) {
    // Holds from the start event or the change of mode, whichever is seen first: either a battle
    // stands or black covers the gap.
    if (GameManager::Mode != before || (came == 0 && !heard.empty())) EXPECT_TRUE(MainBattle::Inst || isBlack()) << i;
    if (MainBattle::Inst && came == 0) came = world.time().now;
    frames();
  }
  EXPECT_EQ(GameManager::Mode, SceneList::Dungeon);
  EXPECT_GT(came, 1);
  EXPECT_FALSE(isOpenPanel());
  EXPECT_THAT(heard, ElementsAre(fmt::format("125 {} black", int(SceneList::Dungeon)),
                                 fmt::format("126 {} black", int(SceneList::Dungeon))));
}

TEST_F(StageFadeOut, ARestartWaitsForAnEmptyBattlefield) {
  struct Case {
    const char* what;
    SceneList mode;
    STAGE_STATE state;
    // How many of the seven fighters remain: none after a loss, the hero alone between two waves.
    std::size_t left;
  };
  for (auto [what, mode, state, left] : {Case{"lost", SceneList::Scenario_Loop, STAGE_STATE::FAIL, 0},
                                         Case{"next wave", SceneList::Dungeon, STAGE_STATE::DELAY_WAVE_END, 1}}) {
    GameManager::Mode = mode;
    MainBattle::Inst = &battle;
    battle.State = state;
    battle.Add<TestFighter>().unit = std::make_shared<TestUnit>();  // without tables the touch hero's id is 0, too
    for (int i = 0; i < 6; i++) battle.Add<TestFighter>();
    // Both cases share one fixture, so lines of the first would spoil the comparison in the
    // second.
    heard.clear();
    QX_StageFadeOut::CoverBattle(1);
    run(0.6);
    EXPECT_EQ(battle.UnitCount(), left) << what;
    run(0.6);
    EXPECT_THAT(heard, ElementsAre("123 1 black", "124 1 black")) << what;
    EXPECT_FALSE(isOpenPanel()) << what;
  }
}

TEST_F(StageFadeOut, ABattleThatEndsMeanwhileDoesNotStopTheSceneChange) {
  MainBattle::Inst = &battle;
  QX_StageFadeOut::CoverScreen(5, GameEventType::FadeInOut_BlckScreen_SendClock,
                               GameEventType::FadeInOut_HideScreen_SendClock);
  run(0.2);
  // Comes while the first wipe is still closing. Neither the -1 nor the plain pair of events may
  // replace the 5 and the SendClock pair.
  QX_StageFadeOut::CoverBattle(-1);
  run(2);
  EXPECT_THAT(heard, ElementsAre("125 5 black", "126 5 black"));
}

TEST_F(StageFadeOut, OnlyTheLogoTakesItAway) {
  QX_StageFadeOut::CoverScreen(5, GameEventType::FadeInOut_BlckScreen_SendClock,
                               GameEventType::FadeInOut_HideScreen_SendClock);
  // No battle stands in this test, so the wipe is still there after a second, waiting in black.
  run(1);
  ui().ClearAllPopup(false);
  EXPECT_TRUE(isOpenPanel());
  ui().ClearAllPopup(true);
  EXPECT_FALSE(isOpenPanel());
}

}  // namespace
