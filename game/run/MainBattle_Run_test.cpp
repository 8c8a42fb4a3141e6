/*
 * Plays the run mode frame by frame and checks where it leads: laps, bosses, areas that close, the
 * camera, the standstill and the party. The cases of the fixture wait with ArrivesAt until a wave
 * is there, then end battles, press buttons or turn the clock, and look at the progress, the coins
 * and the field. The two plain tests at the end of their subjects build a game of their own.
 */
#include "game/run/MainBattle_Run.h"

#include <gmock/gmock.h>

#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/run/RunAreas.h"
#include "game/run/RunPcUnit.h"
#include "game/run/TestRun.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/SleepTimeoutPanel.h"

using Excel::SheetList;

namespace {

struct Running : testing::Test, TestRun {
  SandClockManager& clock() { return *Account::Inst->sandClock; }
  /// At this time of the game's calendar.
  void SetClock(int day, int hour, int minute) {
    // GapTime is taken off beforehand so that UTCNOW shows the wanted day and hour.
    TimeControl::SetServerTime(double(DateTime::Of(2026, 1, day, hour, minute) - TimeControl::BaseTime) -
                               TimeControl::GapTime);
  }
};

TEST_F(Running, ALapGoesOnByItself) {
  // After wave 9 comes wave 1 again: without a try at the boss wave 10 is left out.
  for (int wave : {1, 2, 3, 4, 5, 6, 7, 8, 9, 1, 2}) {
    ASSERT_TRUE(ArrivesAt(wave)) << wave;
    running().EndBattle(true);
    driver->frames(2);
    run("expect-none QX_ClearPanel");  // the boss still waits
  }
  EXPECT_EQ(way().MaxClearStage, 121) << "the main road stays as it is";
}

/// Wherever the lap has led: whoever runs back to its beginning leaves the player before an empty field.
TEST_F(Running, AfterALapEverybodyComesToTheTouchHero) {
  // Nobody calls EndBattle here, so the ninth wave has to be won by fighting. By then the touch
  // hero must be beyond 60, or the way back to the beginning would prove nothing.
  ASSERT_TRUE(ArrivesAt(9, 120));
  ASSERT_TRUE(Within(60, [&] { return running().State == STAGE_STATE::DELAY_BATTLE_END; }));
  ASSERT_GT(TouchAttack::Ins->TargetPosition.x, 60);
  EXPECT_TRUE(ArrivesAt(1, 8));
}

TEST_F(Running, AWonBossOpensTheNextStageAndTheBannerNamesHis) {
  run("give S2_BOSS_COIN 2");
  ASSERT_TRUE(ArrivesAt(1));
  run("open QX_TimePanel 0");
  driver->frames(20);
  run("click QX_TimePanel/BossConfirm");
  ASSERT_TRUE(ArrivesAt(10));
  EXPECT_EQ(Owned(REWARD_TYPE::S2_BOSS_COIN), 1);
  EXPECT_GT(running().TotalRemainTime, 0);
  running().EndBattle(true);
  driver->frames(2);
  // The 1 has to stand alone as a number. A plain search would also accept 10, the wave, or 11,
  // the next one.
  EXPECT_THAT(run("text QX_ClearPanel/TextLabel"), testing::ContainsRegex("(^|[^0-9])1([^0-9]|$)"));
  EXPECT_THAT(run("text QX_Season2ClearPanel/DungeonLevel"), testing::HasSubstr("1"));
  // Of the two coins one was paid at the button, and the victory brought one.
  EXPECT_EQ(Owned(REWARD_TYPE::S2_BOSS_COIN), 2);
  EXPECT_TRUE(ArrivesAt(11));
}

TEST_F(Running, ABossWhoIsNotBeatenInTimeLeadsBack) {
  // With so short a limit the boss is lost by time, without a call of EndBattle.
  SheetList::Inst->dic_CONST->TimeLimit = 1;
  ASSERT_TRUE(ArrivesAt(1));
  // Stage 40 with its boss means wave 400, the last of its ten.
  clock().ActivateSandClock(40, true);
  ASSERT_TRUE(ArrivesAt(400));
  ASSERT_TRUE(ArrivesAt(1, 60));
  EXPECT_EQ(progress().StageTry, 1);
  Pass(5);
  // The lost try is counted once; the waves that follow the defeat add nothing.
  EXPECT_EQ(progress().StageTry, 1);
  EXPECT_FALSE(clock().isActivate);
}

TEST_F(Running, AnAreaThatClosesLeadsBackAndEndsTheReplay) {
  SetClock(4, 12, 0);  // a Sunday: the first area is open, and on Monday, too
  ASSERT_EQ(TimeControl::UTCNOW().DayOfWeek(), 0);
  ASSERT_TRUE(ArrivesAt(1));
  // With progress up to wave 31 the replay may go back to stage 2, which begins at wave 11.
  progress().MaxClearStage = 31;
  clock().ActivateSandClock(2, false);
  ASSERT_TRUE(ArrivesAt(11));
  SetClock(5, 23, 59);
  // One minute and one second after 23:59 it is Tuesday, and the first area is closed.
  Pass(61);
  ASSERT_FALSE(RunAreas::IsOpen(1));
  // The condition also does work: whenever monsters stand in the run, it wins the wave, so that
  // the battle soon comes to the point where the area is asked about. It holds once the main stage
  // has monsters of its own.
  ASSERT_TRUE(Within(120, [&] {
    if (IsRunning() && running().State == STAGE_STATE::BATTLE && Monsters() > 0) running().EndBattle(true);
    return !IsRunning() && MainBattle::isOnInst() && Monsters() > 0;
  }));
  EXPECT_FALSE(GameManager::IsRun());
  EXPECT_FALSE(clock().isActivate);
  EXPECT_EQ(progress().CurrentStage, 31);
  int wave = way().CurrentStage;
  // A won wave shows that the main road goes on as usual, without a rest of the replay.
  battle().EndBattle(true);
  Pass(1);
  EXPECT_EQ(way().CurrentStage, wave + 1);
}

TEST_F(Running, WhoPaysForABossAfterTheAreaHasClosedHasHisCoinAgain) {
  run("give S2_BOSS_COIN 2");
  SetClock(5, 23, 59);
  SleepTimeoutPanel::ReSetLastTouchTime();
  ASSERT_TRUE(ArrivesAt(1));
  run("open QX_TimePanel 0");
  // The panel was opened on Monday and stays open over midnight, so the button is pressed when the
  // area is closed already.
  SetClock(6, 0, 0);
  ASSERT_FALSE(RunAreas::IsOpen(1));
  driver->frames(20);
  run("click QX_TimePanel/BossConfirm");
  ASSERT_TRUE(Within(20, [&] { return !IsRunning() && MainBattle::isOnInst() && Monsters() > 0; }));
  // The coin was paid and then given back, which leaves the two from the beginning.
  EXPECT_EQ(Owned(REWARD_TYPE::S2_BOSS_COIN), 2);
  EXPECT_FALSE(clock().isBossTryActive);
}

TEST_F(Running, TheCameraClosesATenthOfTheWayInEachFrame) {
  ASSERT_TRUE(ArrivesAt(1));
  // Both methods are protected. A derived class may name them through itself, and the pointers
  // still belong to MainBattle_Run, so they can be called on the real battle; no Steps is ever
  // made.
  struct Steps : MainBattle_Run {
    static void Begin(MainBattle_Run& battle) { (battle.*&Steps::PutCameraBack)(); }
    static void Frame(MainBattle_Run& battle) { (battle.*&Steps::BattleState_BATTLE)(); }
  };
  auto& now = running();
  Steps::Begin(now);
  TouchAttack::Ins->TargetPosition.x = 10;
  // The goal is 10 + 2 = 12, and after n frames the camera is at 12 * (1 - 0.9^n): 1.2, then 2.28,
  // and about 7.82 after ten.
  for (int frame = 1; frame <= 10; frame++) {
    Steps::Frame(now);
    float x = now.MainCamera->node().worldPosition().x;
    if (frame == 1) EXPECT_NEAR(x, 1.2, 1e-3);
    if (frame == 2) EXPECT_NEAR(x, 2.28, 1e-3);
    if (frame == 10) EXPECT_NEAR(x, 7.82, 0.005);
  }
}

TEST_F(Running, AfterADashEverybodyStrikesAgain) {
  ASSERT_TRUE(ArrivesAt(1));
  // So much life that no monster dies and the wave lasts through the whole test.
  for (GameUnit& monster : running().ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) monster.setNowHp("1000000000000000");
  auto party = [&] {
    std::map<int, GameUnit*> heroes;
    for (GameUnit& hero : running().ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
      if (dynamic_cast<RunPcUnit*>(&hero)) heroes[hero.Data().Idx()] = &hero;
    return heroes;
  };
  ASSERT_EQ(party().size(), 5u);
  ASSERT_TRUE(Within(10, [&] { return party()[1001]->State() == UNIT_STATE::ATTACK_ING; }));
  TouchAttack& leader = *TouchAttack::Ins;
  // The leader and the monsters move by the same 25, so they stay as far from each other as
  // before, while the heroes are left behind and have to catch up.
  leader.SetPosition(leader.MainTF().position() + Vec3{25, 0, 0});
  for (GameUnit& monster : running().ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    monster.SetPosition(monster.MainTF().position() + Vec3{25, 0, 0});
  Pass(0.5);
  std::set<int> struck;
  // They need not strike in the same frame, so whoever does is collected. The result of Within is
  // left aside, because the check below names those who are missing.
  Within(6, [&] {
    for (auto& [id, hero] : party())
      if (hero->State() == UNIT_STATE::ATTACK_ING) struck.insert(id);
    return struck.size() == 5;
  });
  EXPECT_THAT(struck, testing::SizeIs(5));
}

/// All at once: for a moment nobody but the touch hero stands there.
TEST_F(Running, AnotherPartyIsNoDefeat) {
  ASSERT_TRUE(ArrivesAt(1));
  auto& places = Account::Inst->characters->S2_SpawnPosition;
  auto before = places;
  places = {1005, -1, -1, -1, -1};
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION_SET);
  Pass(1);
  places = {1001, 1002, 1003, -1, -1};
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION_SET);
  Pass(1);
  // A defeat would have been counted as a try.
  EXPECT_EQ(progress().StageTry, 0);
  EXPECT_EQ(running().State, STAGE_STATE::BATTLE);
}

/// The party of the first day would come along otherwise, and who runs has to choose it himself from then on.
TEST(RunParty, IsWhoFightsWhenThePlayerFirstRuns) {
  TestRoad game;
  for (int id : {1001, 1002, 1003, 1005, 1006, 1007}) game.run("give CHARACTER 1 " + std::to_string(id));
  game.run("skip-tutorial");
  auto& heroes = *Account::Inst->characters;
  auto run = [&](SceneList scene) {
    GameManager::Inst->LoadScene(scene, false);
    game.driver->frames(3);
  };
  // The party of the main road has gaps; in the run the same heroes move up to the front places,
  // in the same order.
  heroes.S1_SpawnPosition = {1007, -1, 1002, -1, -1};
  heroes.UpdateRealSpawnPosition_S1();
  run(SceneList::Scenario_Run);
  EXPECT_EQ(heroes.S2_SpawnPosition, (std::vector{1007, 1002, -1, -1, -1}));
  // Now he chooses for himself. The main road still has 1007 and 1002, so a second takeover on his
  // return would show.
  heroes.S2_SpawnPosition = {1003, -1, -1, -1, -1};
  heroes.UpdateRealSpawnPosition_S2();
  run(SceneList::Scenario_Loop);
  run(SceneList::Scenario_Run);
  EXPECT_EQ(heroes.S2_SpawnPosition, (std::vector{1003, -1, -1, -1, -1}));
}

TEST_F(Running, PushesHoldTheBattleForAMoment) {
  ASSERT_TRUE(ArrivesAt(1));
  // Counts the frames that the battle stands still, at 60 a second, and gives up after 100. The
  // tolerance of 0.018 is a little more than one frame.
  auto held = [&] {
    int count = 0;
    for (; running().OnPauseTime() && count < 100; count++) driver->frames(1);
    return count / 60.;
  };
  running().HitStop(true);
  EXPECT_NEAR(held(), 0.075, 0.018);
  running().HitStop(true);
  running().HitStop(true);
  EXPECT_NEAR(held(), 0.1125, 0.018);
  // Without a limit this would be 0.075 + 89 * 0.0375, more than 3 seconds; it ends at 1.
  for (int i = 0; i < 90; i++) running().HitStop(true);
  EXPECT_NEAR(held(), 1, 0.035);
}

TEST(RunAreas, CloseAtTheFirstMidnightThatTheyDoNotOpen) {
  TestRun game;
  auto at = [&](int day, int hour) {
    TimeControl::SetServerTime(double(DateTime::Of(2026, 1, day, hour) - TimeControl::BaseTime) - TimeControl::GapTime);
  };
  constexpr int hours = 3600;
  // Two hours are left of Sunday. The first area is open on Monday too, which makes 26; the fourth
  // closes at midnight, and the second is closed already.
  at(4, 22);  // Sunday
  EXPECT_NEAR(double(RunAreas::SecondsLeft(1)), 26 * hours, 5);
  EXPECT_NEAR(double(RunAreas::SecondsLeft(4)), 2 * hours, 5);
  EXPECT_EQ(RunAreas::SecondsLeft(2), 0);
  // Friday has 23 hours left, and Saturday adds 24.
  at(9, 1);  // Friday
  EXPECT_NEAR(double(RunAreas::SecondsLeft(5)), 47 * hours, 5);
}

}  // namespace
