#include "game/core/GameManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/cloud/Documents.h"
#include "engine/cloud/TestCloud.h"
#include "game/Start.h"
#include "game/account/TestAccount.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/CoroutineHelper.h"
#include "game/core/TestGame.h"
#include "game/core/time/TimeControl.h"
#include "game/ui/UICtrl.h"

namespace {

constexpr std::int64_t second = 1'000'000'000;

struct GameManagerTest : testing::Test, TestGame {
  GameManagerTest() {
    for (const char* scene : {"Scenes/Logo", "Scenes/AppMain", "Scenes/MainBattle"}) addTemplate(scene);
    addTemplate("Scenes/Application", "<node class='GameManager CoroutineHelper'/>");
    startGame(world);
  }
  GameManager& app() { return *GameManager::Inst; }
  void restart() {
    app().RestartLogoScene();
    frames();
  }
};

TEST_F(GameManagerTest, TheBattleWorksOnceAFrame) {
  for (std::uint64_t frame = 1; frame <= 600; frame++) {
    frames();
    ASSERT_EQ(app().battleWorkDone, frame < 3 ? 0 : frame - 2) << frame;
  }

  device.pass(10 * second);  // the routine is replaced, and the old one is gone
  frames(2);
  std::uint64_t before = app().battleWorkDone;
  for (std::uint64_t frame = 1; frame <= 600; frame++) {
    frames();
    ASSERT_EQ(app().battleWorkDone, before + frame) << frame;
  }
}

TEST_F(GameManagerTest, ARestartKeepsTheFirstApplicationObject) {
  frames(60);
  GameManager* first = &app();
  auto* client = app().serverConnect.get();
  auto counts = world.counts();
  TestAccount account;

  app().LoadScene(SceneList::Raid, false);
  frames(10);
  restart();
  EXPECT_EQ(&app(), first);
  EXPECT_EQ(app().serverConnect.get(), client);
  EXPECT_EQ(GameManager::Mode, SceneList::Logo);
  EXPECT_FALSE(Account::Inst);
  EXPECT_FALSE(Account::isSetInst());

  // The old work was stopped, and nothing of the battle goes on until the watchdog notices.
  std::uint64_t before = app().battleWorkDone;
  frames(4 * 60);
  EXPECT_EQ(app().battleWorkDone, before);
  frames(2 * 60);
  EXPECT_GT(app().battleWorkDone, before);
  EXPECT_EQ(world.counts().nodes, counts.nodes);
  EXPECT_EQ(world.counts().components, counts.components);
  EXPECT_EQ(world.counts().routines, counts.routines);
}

TEST_F(GameManagerTest, OneErrorAMinuteGoesIntoThePlayersDocument) {
  frames();
  app().node().add<FirebaseManager>();
  for (int i = 0; i < 100 && !FirebaseManager::Inst; i++) frames();
  FirebaseManager& cloud = *FirebaseManager::Inst;
  TestAccount account;
  cloud.BRUNCH = "LIVE";
  cloud.user = cloud::User{"me", {}};
  cloud.LastConnectTime = 1;

  auto at = [&](double seconds) { device.pass(std::int64_t((seconds - world.time().real) * 1e9)), frames(); };
  at(30);
  log::error("too early");
  at(61);
  log::warning("no error");
  log::error("this one");
  std::int64_t secs = TimeControl::Secs();
  at(100);
  log::error("too soon after");
  auto documents = cloud::answer(*this, cloud.Cloud().documents().find("LIVE_USER/me/ERROR_LOG"));
  ASSERT_EQ(documents.size(), 1u);
  auto& [id, fields] = documents[0];
  EXPECT_THAT(id, testing::MatchesRegex(std::to_string(secs) + "[a-zA-Z0-9]{5}"));
  EXPECT_EQ(fields.size(), 3u);
  EXPECT_EQ(fields["condition"].text(), "this one");
  EXPECT_THAT(fields["stackTrace"].text(), testing::HasSubstr("testing::Test::Run"));
  EXPECT_EQ(fields["time"], Value(secs));
}

struct BackKey : GameManagerTest, BackButton {
  int actions = 0;
  bool BackButtonControl() override { return ++actions; }
  int BackButtonOrder() override { return 0; }
  BackKey() {
    frames(90);
    node("UI").add<UICtrl>().AddBackButton(this);
  }
  ~BackKey() override { UICtrl::Inst->RemoveBackButton(this); }
  void key(InputEvent::Kind kind) { device.events.push_back({kind}); }
};

TEST_F(BackKey, HeldForTwoAndAHalfSecondsActsThreeTimes) {
  key(InputEvent::Kind::backDown);
  frames(150);
  key(InputEvent::Kind::backUp);
  frames(150);
  EXPECT_EQ(actions, 3);
}

TEST_F(BackKey, TwoTapsWithinASecondActOnce) {
  for (int tap = 0; tap < 2; tap++) {
    key(InputEvent::Kind::backDown);  // up again before the frame sees it
    key(InputEvent::Kind::backUp);
    frames(30);
  }
  EXPECT_EQ(actions, 1);
}

}  // namespace
