/*
 * Drives a battle frame by frame and checks who wins, when the end has to wait, how pauses and
 * speeds combine, and how queued work, units, spawn points and waves are handled. The fixture
 * supplies an account, a battle and a set of rules that each test may change. Tests put units on
 * the field with Stand, set the state to BATTLE and call Run, since the outcome is decided inside
 * the frame. The wave test also steps its own list by hand.
 */
#include "game/battle/MainBattle.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/battle/TestBattle.h"
#include "game/battle/units/AppUnitNPC.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "game/ui/TestPanels.h"

using testing::ElementsAre;

namespace {

// Does nothing on its turn, so the units on the field change only through what a test does to
// them.
struct Statue : TestFighter {
  void PlayNextAction() override {}
};

/// A battle whose frames run, with the account that it needs.
struct Battle : testing::Test, TestGame, TestSheets {
  // Members are built in the order in which they are declared, so the account is there before the
  // battle. Without an account MainBattle::update returns at once and no frame would test
  // anything.
  TestAccount account;
  TestBattle& battle = TestBattle::Begin(world);
  BattleRules rules;

  // The battle reads the rules through this pointer, so a test that changes a field of them
  // changes what the next frame decides.
  Battle() { BattleRules::SetNow(&rules); }
  // Each unit gets a record of its own, because the battle reads the type and the boss flag from
  // there: HeroOfType looks for the one, the count of the monsters for the other.
  TestFighter& Stand(UNIT_GENERIC side, UNIT_TYPE type = UNIT_TYPE::Normal, bool boss = false) {
    auto& unit = battle.Add<Statue>();
    unit.side = side;
    unit.unit = std::make_shared<TestUnit>();
    unit.unit->charType = type;
    unit.unit->isBoss = boss;
    unit.isDieUnit = false;
    return unit;
  }
  // The clock moves on after the frame, so that countdowns such as EndDelayTime have time to use
  // up.
  void Run(int count = 1) {
    for (int i = 0; i < count; i++) {
      frames();
      TimeControl::UpdateTime();
    }
  }
};

constexpr auto hero = UNIT_GENERIC::PC_UNIT, monster = UNIT_GENERIC::NPC_UNIT;

TEST_F(Battle, IsWonOrLostByTheRulesOfItsMode) {
  using enum UNIT_TYPE;
  struct Case {
    const char* what;
    ::Anchor anchor;
    std::vector<UNIT_TYPE> heroes;
    int monsters;
    STAGE_STATE after;
  };
  // With the barricade as anchor two standing fighters don't help, and the barricade needs no
  // fighter beside it. With the car as anchor the car itself is not counted, so alone it gives 1 -
  // 1 = 0 and loses.
  for (auto& [what, anchor, heroes, monsters, after] : std::vector<Case>{
           {"both stand", ::Anchor::anyHero, {Normal}, 1, STAGE_STATE::BATTLE},
           {"the last monster fell", ::Anchor::anyHero, {Normal}, 0, STAGE_STATE::DELAY_BATTLE_END},
           {"the last hero fell", ::Anchor::anyHero, {}, 1, STAGE_STATE::DELAY_BATTLE_FAIL},
           {"nobody is left", ::Anchor::anyHero, {}, 0, STAGE_STATE::DELAY_BATTLE_FAIL},
           {"the barricade fell", ::Anchor::barricade, {Normal, Normal}, 1, STAGE_STATE::DELAY_BATTLE_FAIL},
           {"the barricade stands alone", ::Anchor::barricade, {Barricade}, 1, STAGE_STATE::BATTLE},
           {"the car stands alone", ::Anchor::car, {Car}, 1, STAGE_STATE::DELAY_BATTLE_FAIL},
           {"the car and a fighter", ::Anchor::car, {Car, Normal}, 1, STAGE_STATE::BATTLE},
           {"nobody can lose it", ::Anchor::never, {}, 1, STAGE_STATE::BATTLE},
       }) {
    battle.RemoveAll();
    rules.lostWithout = anchor;
    for (UNIT_TYPE type : heroes) Stand(hero, type);
    for (int i = 0; i < monsters; i++) Stand(monster);
    // Besides the state this resets the mark that the battle has ended. Without that, every case
    // after the first decided one would find EndBattle deaf.
    battle.SetBattleStatus(STAGE_STATE::BATTLE);
    Run();
    EXPECT_EQ(int(battle.State), int(after)) << what;
  }
}

TEST_F(Battle, WaitsForABossToFallForAPauseAndForTheTouchHero) {
  Stand(hero);
  auto& driver = Stand(hero, UNIT_TYPE::Car);
  auto& boss = Stand(monster, UNIT_TYPE::Normal, true);
  auto& other = Stand(monster);
  other.isDieUnit = boss.isDieUnit = true;
  battle.SetBattleStatus(STAGE_STATE::BATTLE);
  Run();
  EXPECT_EQ(battle.State, STAGE_STATE::BATTLE) << "its fall is part of the battle";
  // While he is in this state CheckClear returns before it counts anybody, so the missing monsters
  // don't yet mean a victory.
  driver.SetState(UNIT_STATE::SPAWN_MOVE);
  driver.isDieUnit = false;
  battle.DelUnit(boss);
  Run();
  EXPECT_EQ(battle.State, STAGE_STATE::BATTLE) << "he drives in";
  driver.isDieUnit = true;
  // Anything counted can hold a battle; the driver merely serves as the holder here. The field is
  // already won, and the pause alone keeps the state at BATTLE.
  battle.StopTimeScale(driver);
  Run();
  EXPECT_EQ(battle.State, STAGE_STATE::BATTLE);
  battle.ResetTimeScale(driver);
  Run();
  EXPECT_EQ(battle.State, STAGE_STATE::DELAY_BATTLE_END);
  // The delay is half a second, and the frame that decided the battle has already used up a part
  // of it.
  Run(31);
  EXPECT_EQ(battle.State, STAGE_STATE::END);
}

TEST_F(Battle, EndsOnce) {
  struct Counting : TestBattle {
    int ends = 0;
    bool tutorial = false;
    void OnBattleEnd(bool pcWin) override { ends++, TestBattle::OnBattleEnd(pcWin); }
    // Puts the end off once: the exchange hands out true and leaves false behind, so the next call
    // to EndBattle goes through.
    bool EndWaits(bool) override { return std::exchange(tutorial, false); }
  };
  auto& counting = node("other").add<Counting>();
  counting.SetBattleStatus(STAGE_STATE::BATTLE);
  counting.tutorial = true;
  counting.EndBattle(true);
  EXPECT_EQ(counting.ends, 0) << "a tutorial comes first";
  // IDLE doesn't clear the mark of an ended battle, as BATTLE does. The end that was put off still
  // goes through from here, since EndBattle doesn't ask for the state.
  counting.SetBattleStatus(STAGE_STATE::IDLE);
  counting.EndBattle(true);
  // Has to be dropped entirely: a second end would turn the victory into a defeat, which the state
  // below would show.
  counting.EndBattle(false);  // the touch hero's death comes a frame after the time was up
  EXPECT_EQ(counting.ends, 1);
  EXPECT_EQ(counting.State, STAGE_STATE::DELAY_BATTLE_END);
  counting.SetBattleStatus(STAGE_STATE::BATTLE);
  counting.EndBattle(false);
  EXPECT_EQ(counting.ends, 2);
}

TEST_F(Battle, GoesOnWhenNobodyHoldsItAtTheSpeedThatWasSetMeanwhile) {
  Ref<Node> story = node("story"), network = node("network");
  battle.StopTimeScale(*story);
  battle.StopTimeScale(*network);
  // Set while two hold the battle, so it shows up only after the second has let go.
  battle.SetTimeScale(0.3f);
  battle.ResetTimeScale(*story);
  EXPECT_EQ(battle.TimeScale(), 0) << "somebody still holds it";
  battle.ResetTimeScale(*network);
  EXPECT_FLOAT_EQ(battle.TimeScale(), 0.3f);
  battle.StopTimeScale(*story);
  battle.SetTimeScale();
  // The story never calls ResetTimeScale. Its destruction alone has to lift the hold, and the
  // speed is the usual 1, as the call without a value gave back the 0.3.
  story->destroy();
  EXPECT_FLOAT_EQ(battle.TimeScale(), 1) << "whoever is gone holds nothing";
  auto& own = Stand(hero);
  // The unit's own speed applies while the battle runs, but a held battle stops the unit as well,
  // whatever its own speed is.
  own.SetTimeScale(2);
  EXPECT_EQ(own.TimeScale(), 2);
  battle.StopTimeScale(*network);
  EXPECT_EQ(own.TimeScale(), 0);
}

TEST_F(Battle, CarriesOutWhatWasQueuedInOrderAndOneNumberAFrame) {
  std::vector<std::string> done;
  battle.AddQueAction([&] {
    done.push_back("first");
    // Added while the queue is being worked off, it goes behind what was already waiting, yet it
    // still runs within the same frame.
    battle.AddQueAction([&] { done.push_back("queued by the first"); });
  });
  // The exception must stay with this one action: "last" stands behind it in the queue and has to
  // run all the same.
  battle.AddQueAction([] { throw std::runtime_error("costs nobody else anything"); });
  battle.AddQueAction([&] { done.push_back("last"); });
  Run();
  EXPECT_THAT(done, ElementsAre("first", "last", "queued by the first"));
}

TEST_F(Battle, ClearsAwayWhoLeavesAndWhoWalksOverTheListMeetsNobodyTwice) {
  auto &first = Stand(monster), &second = Stand(monster);
  Stand(hero);
  int met = 0;
  for (GameUnit& unit : battle.ctrlList.GetUnit(monster)) {
    met++;
    // Leaving twice must count as leaving once. The walk passes over the second monster from now
    // on, but it stays in the count until the next frame clears it away.
    second.SetTerminated();
    second.SetTerminated();
    if (&unit == &first) Stand(monster);  // a newcomer waits for the next walk
  }
  EXPECT_EQ(met, 1);
  // The first monster, the second that is leaving, the hero and the newcomer make 4; the frame
  // that follows takes one away.
  EXPECT_EQ(battle.UnitCount(), 4u);
  Run();
  EXPECT_EQ(battle.UnitCount(), 3u);

  // Swallows the request to leave, so it doesn't get onto the list of those to be cleared, and a
  // frame leaves it standing. DelUnit works on the list of units directly and doesn't need its
  // consent.
  struct Stubborn : Statue {
    void SetTerminated() override {}
  };
  auto& stays = battle.Add<Stubborn>();
  stays.SetTerminated();
  Run();
  EXPECT_EQ(battle.UnitCount(), 4u);
  battle.DelUnit(stays);
  EXPECT_EQ(battle.UnitCount(), 3u) << "the battle clears it away all the same";
}

/// 21.33 units are seen on every screen up to 2 to 1; the heroes' line begins 1.5 inside of it, the monsters' 1.5
/// beyond.
TEST_F(Battle, LaysItsPointsOutBesideTheView) {
  // The second row repeats group 1 and number 1 and must be ignored; its -9 would otherwise become
  // the leftmost place and shift the whole line. The heroes' points move together: 2 goes to 1.5 -
  // half, so 3 goes to 2.5 - half and the flag's 4.5 to 4 - half.
  tables->dic_Spwan = TestTable<Excel::SpwanDic>({
      "Idx=1 Group=1 Pos=1 posX=2 posY=-1 PosType=1",
      "Idx=2 Group=1 Pos=1 posX=-9 posY=-9 PosType=1",
      "Idx=3 Group=1 Pos=2 posX=3 posY=-2 PosType=1",
      "Idx=4 Group=3 Pos=1 posX=4.5 posY=-2 PosType=1",
      "Idx=5 Group=4 Pos=11 posX=8 posY=-1 PosType=1",
      "Idx=6 Group=4 Pos=12 posX=3 posY=-2 PosType=2",
      "Idx=7 Group=4 Pos=13 posX=4 posY=-3 PosType=3",
  });
  struct Screen {
    Vec2 size;
    float half, height;
  };
  // Up to 2 to 1 the width is fixed and the height follows: 10.6667 / (1280 / 960) = 8. The widest
  // screen keeps the height of 6 and sees more to the sides: 6 * 2400 / 1080 = 13.3333.
  for (auto [size, half, height] :
       {Screen{{1920, 1080}, 10.666667f, 6}, Screen{{1280, 960}, 10.666667f, 8}, Screen{{2400, 1080}, 13.333333f, 6}}) {
    device.size = size;
    auto& camera = node("camera").add<engine::Camera>();
    battle.AdjustCameraScale(camera);
    EXPECT_NEAR(battle.cameraWidth, half, 1e-4);
    EXPECT_NEAR(camera.size, height, 1e-4);
    EXPECT_NEAR(battle.GetSpawnPC(1)->SpawnMove.x, 1.5f - half, 1e-4) << "the first row of a number counts";
    EXPECT_NEAR(battle.GetSpawnPC(2)->SpawnMove.x, 2.5f - half, 1e-4);
    EXPECT_NEAR(battle.GetSpawnPC(1)->Spawn.x, -4 - half, 1e-4);
    EXPECT_NEAR(battle.GetSpawnNPC(11)->SpawnMove.x, half + 1.5f, 1e-4);
    EXPECT_NEAR(battle.GetSpawnNPC(12)->SpawnMove.x, 3, 1e-4) << "a jump lands where the sheet says";
    EXPECT_TRUE(battle.GetSpawnNPC(12)->isJumpPos);
    EXPECT_NEAR(battle.GetSpawnNPC(13)->SpawnMove.x, 4, 1e-4);
    EXPECT_NEAR(battle.FlagPosition, 4 - half, 1e-4);
    EXPECT_EQ(battle.GetSpawnNPC(99), nullptr);
    // One frame is too short for the new shape to count as resting, so the points stay where they
    // are and just the lens has to keep the full width in view.
    device.size = {1000, 1000};
    Run();
    EXPECT_NEAR(camera.lens().halfWidth(), half, 1e-4) << "nobody is out of view in a window of another shape";
  }
  // Once the window rests the field is laid out for it.
  device.size = {1920, 1080};
  for (int i = 0; i < 30; i++) Run();
  EXPECT_NEAR(battle.MainCamera->size, 6, 1e-4);
  EXPECT_NEAR(battle.GetSpawnPC(1)->SpawnMove.x, 1.5f - 10.666667f, 1e-4);
}

TEST_F(Battle, WavesComeOneAfterAnotherWhileTheTouchHeroStandsThere) {
  Excel::LevelDesign design;
  // The 0 is an empty place and is skipped together with its position 12, so three monsters remain
  // and the second of them stands at 13.
  design.ID = {10101, 0, 10102, 10103};
  design.POS = {11, 12, 13, 14};
  auto record = [](int) { return std::make_shared<TestUnit>(); };
  struct Monster : AppUnitNPC {
    void SetSkinSystem() override {}
  };
  SpawnList wave(design, record, 1);
  ASSERT_EQ(wave.spawnControls.size(), 3u);
  EXPECT_EQ(wave.spawnControls[1].spawPos, 13);
  // Gold and soul are divided among the three monsters and cut after four decimals, 10 / 3 =
  // 3.3333 and 5 / 3 = 1.6666. Experience is cut to a whole number but not divided.
  wave.SetDrops(10, 7.9, 5);
  EXPECT_EQ(wave.DropGold.ToOriginString(false), "3.3333");
  EXPECT_EQ(wave.DropExp, 7);
  EXPECT_EQ(wave.DropSoul.ToOriginString(false), "1.6666");
  // A share of 2 / 3 and an experience of 0.5 would both fall below 1 and are raised to it. The
  // wave without monsters further down gets 0.
  wave.SetDrops(2, 0.5, 0);
  EXPECT_EQ(wave.DropGold, 1);
  EXPECT_EQ(wave.DropExp, 1);
  SpawnList nobody;
  nobody.SetDrops(10, 1, 1);
  EXPECT_EQ(nobody.DropGold, 0);

  int came = 0;
  wave.comes = [&](auto&) { return came++, false; };
  SpawnAllList waves(battle, [](int idx, MainBattle& in) { return BaseUnit::CreateObject<Monster>(idx, in); });
  waves.Add(wave), waves.Add(wave);
  // This list belongs to the test and not to the battle, whose update therefore doesn't step it.
  auto step = [&](int count) {
    for (int i = 0; i < count; i++) {
      Run();
      waves.Step();
    }
  };
  waves.CallSpawnObj();
  step(90);
  EXPECT_EQ(came, 0) << "nobody waits for them yet";
  Stand(hero, UNIT_TYPE::Car);
  step(30);
  // The 30 frames that have passed are lost: after 58 more nobody has come, though the first start
  // lies 88 frames back with the car on the field. Then one wave of 3 comes, not two.
  waves.CallSpawnObj();  // a clock that is started anew has only one wave to call
  step(58);
  EXPECT_EQ(came, 0);
  step(4);
  EXPECT_EQ(came, 3);
  // Needs no clock: the second wave comes within the call, which makes 6, and nothing is left to
  // call.
  waves.CallSpawnList();  // early: the field is empty
  EXPECT_EQ(came, 6);
  EXPECT_TRUE(waves.Empty());
}

}  // namespace
