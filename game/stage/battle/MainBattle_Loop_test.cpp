/*
 * Puts the party at a chosen wave, ends the battle or lets time pass, and checks which wave
 * follows, how many defeats are counted and whether monsters come. CurrentStage is the number of
 * the wave, StageTry the number of defeats in it. Some tests shorten a limit or break a table row
 * to reach a case that is rare in play. The last one lets accidents fall on the road at random,
 * but with fixed seeds, and demands no particular result, just that something changes in time.
 */
#include "game/stage/battle/MainBattle_Loop.h"

#include <gmock/gmock.h>

#include "engine/motion/Tween.h"
#include "engine/widgets/Panel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/battle/party/BarricadeUnit.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/stage/battle/TestRoad.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;
using testing::HasSubstr;

namespace {

struct Road : testing::Test, TestRoad {
  // Sends the event alone; the list of heroes stays as it is unless the test has changed it
  // before.
  void ChangeParty() { GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION_SET); }
};

TEST_F(Road, AWonWaveIsFollowedByTheNextWithinTheFrame) {
  StandAt(2);
  ASSERT_TRUE(Within(60, [&] {
    // Checked each time that Within asks, so a state other than BATTLE between the two waves would
    // be noticed.
    EXPECT_EQ(battle().State, STAGE_STATE::BATTLE);
    EXPECT_EQ(battle().pDesc->Stage, way().CurrentStage);
    return way().CurrentStage == 3;
  }));
  EXPECT_TRUE(Within(1, [&] { return Monsters() > 0; }));
}

/// A party that changes between two battles must not end the last one again.
TEST_F(Road, APartyChangeBehindTheEndOfAStageSkipsNoWave) {
  // Wave 5 is the last of stage 1. Victory leads on to wave 6; defeat leads back to wave 1, where
  // the stage begins, and counts once.
  struct {
    bool won;
    int next, defeats;
  } ends[] = {{true, 6, 0}, {false, 1, 1}};
  for (auto& end : ends) {
    StandAt(5);
    battle().EndBattle(end.won);
    // At most 600 frames, with a party change in every tenth, so that changes fall at different
    // moments of the way out.
    for (int i = 0; i < 60 * 10 && battle().State != STAGE_STATE::BATTLE; i++) {
      if (i % 10 == 0) ChangeParty();
      driver->frames(1);
    }
    EXPECT_EQ(battle().State, STAGE_STATE::BATTLE);
    EXPECT_EQ(way().CurrentStage, end.next);
    EXPECT_EQ(way().StageTry, end.defeats);
    EXPECT_TRUE(Within(10, [&] { return Monsters() > 0; }));
    // Asked again once monsters are there, since a wave skipped late would pass the first check.
    EXPECT_EQ(way().CurrentStage, end.next);
  }
}

TEST_F(Road, AHeroWhoJoinsInAWaveStrengthensTheBarricadeAtOnce) {
  StandAt(2);
  ASSERT_TRUE(BarricadeUnit::inst);
  BigIntegerExtend before = BarricadeUnit::inst->MaxHP();
  StringMapCharacter& heroes = *Account::Inst->characters;
  heroes.AddPC(1002, nullptr, false);
  heroes.S1_SpawnPosition.at(0) = 1002;
  // The new hero was written straight into his slot, so this event is what tells the battle. It
  // acts one frame later, hence the short wait.
  ChangeParty();
  Pass(0.1);
  EXPECT_GT(BarricadeUnit::inst->MaxHP(), before);
  EXPECT_EQ(way().CurrentStage, 2);
}

TEST_F(Road, AWaveThatBeginsWhileItGrowsLightIsNotDark) {
  auto skill = [](bool dark) {
    GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR, dark, 1001);
  };
  StandAt(2);
  skill(true);
  Pass(0.5);
  auto* darkness = battle().DarkBg->node().get<engine::Panel>();
  ASSERT_EQ(darkness->alpha(), 1);
  skill(false);
  // Too short for the dark to clear, so the next wave is loaded while the panel is still growing
  // light.
  Pass(0.1);
  battle().EndBattle(true);
  Pass(1);
  EXPECT_EQ(darkness->alpha(), 0);
}

TEST_F(Road, WhatShouldLeadOutOfAStageMayBeMissing) {
  auto comesToTheNext = [&] {
    battle().EndBattle(true);
    return Within(15, [&] { return battle().pDesc->Stage == 6 && Monsters() > 0; });
  };
  StandAt(5);
  // This is the panel that also serves as the banner of a won stage. It has to be closed and
  // opened anew, or the party would wait for a banner that never finishes.
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_ClearPanel, {"Beware of the king!"});  // the power of its boss
  EXPECT_TRUE(comesToTheNext());
  StandAt(5);
  // With the touch hero gone nobody leads the party out, and BattleState_END has to start the fade
  // itself.
  TouchAttack::Ins->ForceDie();  // with the last monster
  EXPECT_TRUE(comesToTheNext());
}

TEST_F(Road, TheBannerNamesTheStageThatWasWon) {
  int last = int(SheetList::Inst->dic_CONST->Stage_Max);
  struct {
    // In the second case wave 40 has been cleared long ago, yet the banner must name stage 1,
    // which has just been won.
    int wave, highest;
    std::string stage;
  } ends[] = {
      {5, 5, "1"}, {5, 40, "1"}, {last, last, std::to_string((*SheetList::Inst->dic_StageData)[last].STAGE_ID())}};
  for (auto& end : ends) {
    way().MaxClearStage = end.highest;
    StandAt(end.wave);
    battle().EndBattle(true);
    driver->frames(2);
    // The number has to stand alone: for stage 1 neither 10 nor 21 would match.
    EXPECT_THAT(run("text QX_ClearPanel/TextLabel"), testing::ContainsRegex("(^|[^0-9])" + end.stage + "([^0-9]|$)"));
    ASSERT_TRUE(Within(15, [&] { return battle().State == STAGE_STATE::BATTLE; }));
    EXPECT_EQ(UICtrl::Inst->IsActivePanel(UI_PANEL::QX_ToastMessage), end.wave == last) << "that the road ends here";
  }
}

TEST_F(Road, ABossWhoTakesTooLongWinsAndTheStageBeginsAgain) {
  // One second for the boss, bonuses aside, so that his clock runs out before the party can beat
  // him.
  SheetList::Inst->dic_CONST->TimeLimit = 1;
  StandAt(10);
  ASSERT_TRUE(Within(60, [&] { return way().StageTry > 0; }));
  // Wave 10 closes the stage that begins with wave 6.
  EXPECT_EQ(way().CurrentStage, 6);
  EXPECT_TRUE(Within(10, [&] { return battle().pDesc->Stage == 6 && Monsters() > 0; }));
  EXPECT_EQ(way().StageTry, 1);
}

TEST_F(Road, AWaveWhoseLastMonstersNobodyReachesIsLost) {
  run("give CHARACTER 1 1001");
  run("raise 400 9");  // the barricade would hold for ever
  run("stage 130");    // behind the boss come moths
  Pass(2);
  run("close QX_SpeechPanel");
  // The bound is three minutes: 150 seconds of fighting and a last chance of 30.
  ASSERT_TRUE(Within(180, [&] { return way().StageTry > 0; }));
  EXPECT_EQ(way().CurrentStage, 121);
  // A TotalRemainTime of 0 shows that Load has taken the clock away, and that the repeated wave
  // does not start with the old one.
  EXPECT_TRUE(Within(10, [&] { return battle().TotalRemainTime == 0 && Monsters() > 0; }));
}

TEST_F(Road, InAWaveWithoutMonstersThoseOfAnEarlierOneCome) {
  auto& designs = const_cast<Excel::StageData_LevelID&>((*SheetList::Inst->dic_StageData_LevelID)[3]).LevelID;
  // One list has no ids, the other an id without a design. LoadWave must treat both as a wave in
  // which nobody comes.
  for (std::vector<int> broken : {std::vector<int>{}, {987654321}}) {
    designs = broken;
    driver->takeLog();
    StandAt(3);
    EXPECT_EQ(way().CurrentStage, 3);
    EXPECT_THAT(run("log"), HasSubstr("nobody comes in wave 3"));
  }
}

TEST_F(Road, HeIsAskedForAReviewOnceNothingElseIsOpen) {
  auto isAsked = [] { return UICtrl::Inst->IsActivePanel(UI_PANEL::QX_Review); };
  FirebaseManager::Inst->AppVersionUpdateURL = "https://store";
  run("open QX_ShopPanel");
  StandAt(231);
  EXPECT_FALSE(isAsked());
  run("close QX_ShopPanel");
  Pass(1);
  // The question is put in LoadWave, so another wave has to be loaded after the shop is closed.
  battle().EndBattle(true);
  EXPECT_TRUE(Within(30, isAsked));
}

TEST_F(Road, AStandstillEndsByItselfButNotOneThatSomebodyHolds) {
  // Standstills are watched from wave 100 on.
  StandAt(101);
  // If the old battle is gone this reference is empty, and whichever battle lives then counts as
  // new.
  Ref<MainBattle> stood = MainBattle::Inst;
  auto isNew = [&] { return MainBattle::Inst && MainBattle::Inst.get() != stood.get(); };
  run("speed 0");
  // These 25 seconds count as quiet, the 60 of the pause do not. The 3 after it make 28, still
  // below the limit of 31, so the restart must fall into the ten seconds that follow.
  Pass(25);
  run("pause on");
  Pass(60);
  EXPECT_FALSE(isNew());
  run("pause off");
  Pass(3);
  EXPECT_FALSE(isNew());
  EXPECT_TRUE(Within(10, isNew));
  EXPECT_EQ(way().CurrentStage, 101);
  // A standstill is no defeat: the wave stays the same and no try is counted.
  EXPECT_EQ(way().StageTry, 0);
  EXPECT_TRUE(Within(10, [&] { return MainBattle::Inst && Monsters() > 0; }));
}

/// After some defeats somebody gives advice, and the battle waits until it is read.
void ReadAdvice() {
  if (UICtrl::Inst && UICtrl::Inst->IsActivePanel(UI_PANEL::QX_TutorialPopUpObject))
    UICtrl::Inst->EndPanel(UI_PANEL::QX_TutorialPopUpObject);
}

/// Whatever happens at whatever moment: soon somebody wins, loses or earns something.
TEST(RoadFullOfAccidents, NeverStandsStill) {
  using Road = TestRoad;
  constexpr std::pair<const char*, void (*)(Road&)> accidents[] = {
      {"won", [](Road& road) { road.battle().EndBattle(true); }},
      {"lost", [](Road& road) { road.battle().EndBattle(false); }},
      {"another party", [](Road&) { GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION_SET); }},
      {"the touch hero falls", [](Road&) { TouchAttack::Ins ? TouchAttack::Ins->ForceDie() : void(); }},
      {"the barricade falls", [](Road&) { BarricadeUnit::inst ? BarricadeUnit::inst->ForceDie() : void(); }},
      {"all monsters fall",
       [](Road& road) {
         for (GameUnit& monster : road.battle().ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) monster.SetUnitDieStatus();
       }},
      {"another wave", [](Road& road) { road.run("stage " + std::to_string(road.Chance(60) + 1)); }},
      {"a new scene", [](Road&) { GameManager::Inst->LoadScene(SceneList::Scenario_Loop, false); }},
      {"a new scene behind a wipe", [](Road&) { GameManager::Inst->LoadScene(SceneList::Scenario_Loop, true); }},
      {"a reset", [](Road& road) { road.battle().ResetCurrentStageInitialized(); }},
  };
  for (int seed : {1, 2, 3}) {
    Road road;
    road.chance.seed(unsigned(seed));
    // Names the seed and each accident so far, so that a failure can be played again.
    std::string story = fmt::format("seed {}", seed);
    auto state = [&] {
      // Gold is compared as it is displayed, so a gain too small to change the text does not count
      // as progress.
      return std::tuple(road.way().CurrentStage, road.way().StageTry, road.Owned(REWARD_TYPE::GOLD).ToDisplay());
    };
    for (int i = 0; i < 100; i++) {
      auto& [name, happens] = accidents[road.Chance(int(std::size(accidents)))];
      story += fmt::format(", {}", name);
      happens(road);
      // Half of the time up to 2.9 seconds pass, else the next accident strikes in the same frame.
      if (road.Chance(2)) road.Pass(road.Chance(30) / 10.);
      // An accident may have changed the scene, and the next one needs a battle to fall upon.
      ASSERT_TRUE(road.Within(5, [] { return bool(MainBattle::Inst); })) << story;
      // Half of the accidents are not waited for, so that several pile up before the road has to
      // recover.
      if (road.Chance(2)) continue;
      auto before = state();
      ASSERT_TRUE(road.Within(150,
                              [&] {
                                ReadAdvice();
                                return state() != before;
                              }))
          << story << road.run("battle");
    }
  }
}

}  // namespace
