/*
 * Tests mode changes in a small world whose templates and tables the tests write themselves. The
 * fixture starts the application and runs it into the Logo mode; each test then asks for other
 * modes through LoadScene or LoadMainScene and compares what is left: nodes, pools, handlers and
 * the mode itself. The pools, the event bus and the tables are reached through static calls.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/Start.h"
#include "game/account/TestAccount.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/TestGame.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/OpenDays.h"

namespace {

struct SceneSwitch : testing::Test, TestGame {
  int loads = 0;  // of the battle scene

  SceneSwitch() {
    for (const char* path : {"Scenes/Logo", "Scenes/AppMain", "Scenes/MainBattle", "UI/Row", "Effects/Hit"})
      addTemplate(path);
    addTemplate("Scenes/Application", "<node class='GameManager CoroutineHelper'/>");
    startGame(world);
    // Counts how often the battle scene is built. Logo and AppMain load scenes under their own
    // names and leave the count alone.
    world.addScene("MainBattle", [this](World& made) { made.make("MainBattle"), loads++; });
    frames();
    TestAccount();
  }
  // Withdraws the tables that the day test publishes, so that no later test finds them.
  ~SceneSwitch() override { Excel::SheetList::Publish(nullptr); }
  GameManager& app() { return *GameManager::Inst; }
};

// Everything hangs below a node that survives the scene change, so what disappears here was
// removed by the clearing in SwitchTo and not by the old scene going away.
TEST_F(SceneSwitch, LeavesNothingOfTheOldSceneBehind) {
  Node& kept = node("UI");
  kept.keepAcrossScenes();
  Node* row = Resource::LoadResource("UI/Row", ResourceState::PoolObject, &kept);
  // A pooled row inside a pooled row: returning the outer one must neither destroy the inner one
  // nor leave it out.
  Node* inside = Resource::LoadResource("UI/Row", ResourceState::PoolObject, row);
  Node* effect = Resource::LoadResource("Effects/Hit", ResourceState::LeaveSceneAfterRemove, &kept);
  Node* parked = Resource::LoadResource("Effects/Hit", ResourceState::LeaveSceneAfterRemove, &kept);
  // Already back in its pool when the switch comes; parked objects of this scope have to go as
  // well as those in use.
  Resource::Release(parked);
  // Carries the tag but comes from no pool, so only the sweep over the tag can find it.
  Node& title = node("title", &kept);
  title.setTag("LeaveSceneAfterRemove");

  app().LoadScene(SceneList::PvP, false);
  EXPECT_EQ(GameManager::Mode, SceneList::PvP);
  EXPECT_TRUE(world.tagged("PoolObject").empty());
  EXPECT_TRUE(effect->gone() && parked->gone() && title.gone());
  EXPECT_FALSE(row->gone() || inside->gone());
  // The pool of the effects is still there but empty. The pool of the rows has both of them back:
  // 2 parked, 0 in use.
  auto scenePools = Resource::Counts(true), keptPools = Resource::Counts(false);
  EXPECT_EQ(std::tuple(scenePools.pools, scenePools.parked, scenePools.inUse), std::tuple(1, 0, 0));
  EXPECT_EQ(std::tuple(keptPools.pools, keptPools.parked, keptPools.inUse), std::tuple(1, 2, 0));
}

/// Plays in a scene: it owns objects of every scope, and asks for the other mode from inside its update.
struct Player : Component {
  // Loads eight objects, two paths in each of the scopes 0 to 3, and then switches while the world
  // is still updating this very component.
  void update() override {
    for (int scope = 0; scope < 4; scope++)
      for (const char* path : {"UI/Row", "Effects/Hit"}) Resource::LoadResource(path, ResourceState(scope), &node());
    GameManager::Inst->LoadScene(GameManager::Mode == SceneList::PvP ? SceneList::Raid : SceneList::PvP, false);
  }
};

TEST_F(SceneSwitch, TwoHundredSwitchesFromInsideAnUpdateStayLevel) {
  world.addScene("MainBattle", [](World& made) { made.make("MainBattle").add<Player>(); });
  app().LoadScene(SceneList::PvP, false);
  // The baseline is taken after some switches, so that what builds up only once does not count as
  // growth.
  frames(11);
  auto before = world.counts();
  for (int i = 0; i < 200; i++) {
    SceneList mode = GameManager::Mode;
    frames();
    // Without a real switch in each round, equal counts at the end would prove nothing.
    ASSERT_NE(GameManager::Mode, mode);
  }
  auto after = world.counts();
  EXPECT_EQ(after.nodes, before.nodes);
  EXPECT_EQ(after.components, before.components);
  EXPECT_EQ(after.routines, before.routines);
  EXPECT_EQ(after.heldAfterFree, before.heldAfterFree);
}

// With a cover, LoadScene only registers for the black screen; the clearing and the new mode wait
// for that event.
TEST_F(SceneSwitch, ChangesNothingBeforeTheScreenIsBlack) {
  Node* row = Resource::LoadResource("UI/Row", ResourceState::PoolObject, &node());
  app().LoadScene(SceneList::PvP, true);
  EXPECT_EQ(GameManager::Mode, SceneList::Logo);
  EXPECT_TRUE(row->active());
  size_t handlers = GameEventSubject::HandlerCount();
  app().LoadScene(SceneList::Raid, true);  // the cover is still on its way, and brings the later mode
  // The second request removes the waiting handler before it registers the same one again, so the
  // number stays.
  EXPECT_EQ(GameEventSubject::HandlerCount(), handlers);
  frames(3);
  EXPECT_EQ(GameManager::Mode, SceneList::Raid);
  EXPECT_FALSE(row->active());
  // Two requests, but one event and one handler: the battle scene is built once.
  EXPECT_EQ(loads, 1);
  EXPECT_FALSE(GameEventSubject::GameEventCount(GameEventType::FadeInOut_BlckScreen_SendClock));
  // The handler removed itself when it ran, so a later switch has to register it afresh.
  app().LoadScene(SceneList::PvP, true);
  frames(3);
  EXPECT_EQ(GameManager::Mode, SceneList::PvP);
  EXPECT_EQ(loads, 2);
}

TEST_F(SceneSwitch, TheMainStageFollowsThePlayerAndTheDay) {
  using Excel::SheetList;
  auto tables = std::make_shared<SheetList>();
  // Area 2 is open on Fridays only.
  tables->dic_StageData_OpenDay_S2 =
      Excel::TableReader::Read<Excel::StageData_OpenDay_S2Dic>("2\t2\t[0,0,0,0,0,1,0]\t\t\t\t\t\t[0]\t[]\t\t");
  SheetList::Publish(tables);
  struct Case {
    const char* what;
    bool run;
    int area;
    std::int64_t untilFriday;  // seconds
    ::SceneList mode;
  };
  for (auto [what, run, area, untilFriday, mode] : {
           Case{"open", true, 2, 0, ::SceneList::Scenario_Run},
           Case{"closed until 15:00 UTC", true, 2, 1, ::SceneList::Scenario_Loop},
           Case{"no such area", true, 3, 0, ::SceneList::Scenario_Loop},
           Case{"not running", false, 2, 0, ::SceneList::Scenario_Loop},
       }) {
    // 2 January 2026 is a Friday. With GapTime taken off, 0 stands for the first second of the
    // game's Friday and 1 for the last second of its Thursday.
    TimeControl::SetServerTime(double(DateTime::Of(2026, 1, 2) - TimeControl::BaseTime - untilFriday) -
                               TimeControl::GapTime);
    // Set again for each case, because the switch of the case before has written the running state
    // itself.
    Account::Inst->accountLV->isRun = run;
    Account::Inst->accountLV->runAreaStageType = area;
    app().LoadMainScene();
    EXPECT_EQ(GameManager::Mode, mode) << what;
    EXPECT_EQ(GameManager::IsRun(), mode == ::SceneList::Scenario_Run) << what;
  }
}

}  // namespace
