/*
 * Follows a buff from its draw to its end on two levels. The StageBuffs tests move the clock over
 * a sheet of their own and check times, counts and storage on the object itself. The BuffOffer
 * tests stand in a battle of the road and drive the panels by commands, to see what the player
 * reads, pays and gains. Draws are left to chance, so the tests compare with the offer that came
 * or repeat until each row has been seen.
 */
#include "game/stage/buffs/StageBuff.h"

#include <gtest/gtest.h>

#include "engine/widgets/pointer/Inspect.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/core/GameManager.h"
#include "game/shop/TestPurse.h"
#include "game/stage/battle/TestRoad.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/stages/StageBuffs.h"

namespace {

// The two ratios add up to 10000, so a draw cannot come back empty, and with two rows a reroll has
// exactly one other offer to find.
struct StageBuffs : testing::Test, TestPurse {
  StageBuff& buffs() { return *live().stage_buff; }
  void SetUp() override {
    live().statusUpdate = true;  // there is no battle whose stats could change
    tables->dic_CONST->BuffRefreshCount = 3;
    // The fraction is there to be cut off: a taken buff must last 2 times as long.
    tables->dic_CONST->RandomBuffEncounterTimeBonus = 2.9f;
    sheet("Idx=1 BuffEncounterRatio=5000 BuffEncounterTime=300 BuffEncounterCoolTime=600",
          "Idx=2 BuffEncounterRatio=5000 BuffEncounterTime=300 BuffEncounterCoolTime=600");
  }
  template <class... Row>
  void sheet(Row... rows) {
    tables->dic_StageTimerBuff = TestTable<Excel::StageTimerBuffDic>({rows...});
  }
  // Draws only when nothing is on offer, so asking again gives the same index and changes nothing.
  // -1 means that chance brought none.
  int offer() {
    const Excel::StageTimerBuff* row = nullptr;
    return buffs().SetNextNewBuff(row) ? row->Idx : -1;
  }
};

TEST_F(StageBuffs, AnOfferRipensRunsAndMakesRoomForTheNext) {
  int first = offer();
  ASSERT_GT(first, 0);
  EXPECT_TRUE(changed());
  EXPECT_EQ(buffs().CoolTime(), 600);
  pass(600);
  EXPECT_EQ(offer(), first);  // it stays
  buffs().SetNewBuff(false);
  EXPECT_EQ(buffs().RemainTime(), 300);
  EXPECT_EQ(buffs().Running()->Idx, first);
  EXPECT_FALSE(buffs().Offered());
  // Of 300 seconds one is left, and the buff must stay. The next second brings it to 0, which
  // already counts as over.
  pass(299);
  EXPECT_FALSE(buffs().EndWhenOver());
  pass(1);
  EXPECT_TRUE(buffs().EndWhenOver());
  EXPECT_FALSE(buffs().Running());
  EXPECT_GT(offer(), 0);
  // The cool time counts from this draw, not from the moment when the last buff was taken.
  EXPECT_EQ(buffs().CoolTime(), 600);
}

/// The answer may come when the player has taken the same offer plainly, or another one stands there.
TEST_F(StageBuffs, AnAdvertBringsWhatItWasAbout) {
  int first = offer();
  buffs().SetNewBuff(false);
  // The plain take has emptied the offer, so this works only because the index is handed in. The
  // time starts anew: 600 seconds, not 300 and 600 together.
  buffs().SetNewBuff(first, true);
  EXPECT_EQ(buffs().Running()->Idx, first);
  EXPECT_EQ(buffs().RemainTime(), 600);  // twice, not 2.9 times
}

TEST_F(StageBuffs, ARerollBringsAnotherOneAFewTimesADay) {
  int before = offer();
  for (int i = 1; i <= 3; i++) {
    ASSERT_TRUE(buffs().CanRerollBuff());
    buffs().RerollNewBuff();
    // The exchange hands back the offer of the round before and keeps the present one for the next
    // round.
    EXPECT_NE(offer(), std::exchange(before, offer()));
    EXPECT_EQ(buffs().RefreshCount(), i);
  }
  EXPECT_FALSE(buffs().CanRerollBuff());
  pass(31 * day);  // the same day of the next month
  // This question itself sets the count back, so it has to come before the count is read as 0.
  EXPECT_TRUE(buffs().CanRerollBuff());
  EXPECT_EQ(buffs().RefreshCount(), 0);
}

TEST_F(StageBuffs, WithoutAnotherOfferNothingIsRerolled) {
  // The first row uses up all of the 10000. The second would begin at a sum of 10000, beyond any
  // number drawn, and its 500 count for nothing.
  sheet("Idx=1 BuffEncounterRatio=10000 BuffEncounterCoolTime=600", "Idx=2 BuffEncounterRatio=500");
  EXPECT_EQ(offer(), 1);
  EXPECT_FALSE(buffs().HasAnotherBuff());
  buffs().RerollNewBuff();
  EXPECT_EQ(offer(), 1);
  EXPECT_EQ(buffs().RefreshCount(), 0);
}

TEST_F(StageBuffs, AreStoredAndForgiveABrokenCount) {
  offer();
  // Gives the count and the moment of the last reroll values of their own, so that the round trip
  // below has more than defaults to keep.
  buffs().RerollNewBuff();
  engine::Map stored = buffs().GetAllData();
  EXPECT_EQ(StageBuff("stage_buff", stored).GetAllData(), stored);
  stored.set("_rc", "three");
  EXPECT_EQ(StageBuff("stage_buff", stored).RefreshCount(), 0);
  // An index is held to its type, unlike the count: a broken one stops the loading.
  stored.set("nextBuff", "three");
  EXPECT_THROW(StageBuff("stage_buff", stored), StoredFields::Error);
}

struct BuffOffer : testing::Test, TestRoad {};

TEST_F(BuffOffer, NamesWhatItRaises) {
  StandAt(30);
  StageBuff& buffs = *Account::Inst->stage_buff;
  std::set<int> seen;
  const Excel::StageTimerBuff* offer = nullptr;
  for (int i = 0; i < 60 && buffs.SetNextNewBuff(offer); i++, buffs.RerollNewBuff()) {
    // Skips only the look at the panel. The reroll sits in the head of the loop and still happens.
    if (!seen.insert(offer->Idx).second) continue;
    run("open QX_ScenarioRandomBuff");
    std::string line = run("text LB_Now");
    EXPECT_GT(line.find(':'), 2u) << "offer " << offer->Idx << ": " << line;
    run("close QX_ScenarioRandomBuff");
  }
  // A row that never came was never read, so the test asks for the whole sheet within its 60
  // offers.
  EXPECT_EQ(seen.size(), Excel::SheetList::Inst->dic_StageTimerBuff->Count());
}

/// "Twice the attack": for who has a strong weapon, as much again as his bare hands would be nothing.
TEST_F(BuffOffer, RaisesStrongHeroesAsMuchAsItSays) {
  constexpr int hero = 1001, weapon = 1017, sharpenedBlades = 1;
  StandAt(30);
  run("give CHARACTER 1 1001");
  run("give WEAPON 1 1017");
  // The hero names his weapon and the weapon knows that it is worn; both are set before the first
  // reading.
  Account::Inst->characters->TryGetValue(hero)->SetWeaponId(weapon, true);
  Account::Inst->weaponInven->TryGetValue(weapon)->SetEquip(true);
  // Calculated from the account each time, so the second reading can hold the buff that was taken
  // in between.
  auto attack = [&] {
    return Status_Calculator::ClacStatus(*Account::Inst).characters.at(hero)[App::Enum::STATS::ATK].ToFloat();
  };
  const float before = attack();
  ASSERT_GT(before, 2);
  Account::Inst->stage_buff->SetNewBuff(sharpenedBlades, false);
  EXPECT_NEAR(attack() / before, 2, 0.01);
}

/// Gold wins no fight.
TEST_F(BuffOffer, IsWhatAHeroRemindsTheBeatenOf) {
  constexpr int loosePurses = 4;
  StandAt(30);
  auto steps = Excel::SheetList::Inst->dic_Tutorial->Values();
  auto step = std::ranges::find(steps, "AGiftOfTheRoadWaits", &Excel::Tutorial::value);
  ASSERT_TRUE(step != steps.end());
  StageBuff& buffs = *Account::Inst->stage_buff;
  const Excel::StageTimerBuff* offer = nullptr;
  ASSERT_TRUE(buffs.SetNextNewBuff(offer));
  EXPECT_FALSE(DefeatAdvice::Helps(*step)) << "it is not ripe";
  // Rerolls leave the cool time alone, so one call makes all the offers of the loop ripe, and only
  // their kind decides the advice.
  buffs.RemoveCoolTime();
  std::set<int> seen;
  for (int i = 0; i < 60 && buffs.SetNextNewBuff(offer); i++, buffs.RerollNewBuff()) {
    seen.insert(offer->Idx);
    EXPECT_EQ(DefeatAdvice::Helps(*step), offer->Idx != loosePurses);
  }
  // Without this the exception for gold could go untested by chance.
  EXPECT_TRUE(seen.contains(loosePurses));
}

/// Whoever marches on hours later reads nothing of a buff that is over.
TEST_F(BuffOffer, IsAnnouncedOnce) {
  constexpr int sharpenedBlades = 1;
  StandAt(30);
  run("give CHARACTER 1 1002");
  Pass(1);
  run("press 640 100");  // he has introduced himself
  run("release");
  Pass(1);
  StageBuff& buffs = *Account::Inst->stage_buff;
  buffs.SetNewBuff(sharpenedBlades, false);
  auto isNamed = [this] { return !findShown(world, "LB_BuffSum").empty(); };
  // The hero's line is awaited first, and the buff is given its own 10 seconds after that.
  EXPECT_TRUE(Within(2, [&] { return !findShown(world, "LB_Main").empty(); })) << "a hero speaks first";
  EXPECT_TRUE(Within(10, isNamed));
  Pass(10);
  EXPECT_FALSE(isNamed());
  buffs.RemoveCurBuff();
  // Neither of two fresh battles may name the buff again once it was cleared away.
  for (int battle : {1, 2}) {
    GameManager::Inst->LoadScene(SceneList::Scenario_Auto, false);
    EXPECT_FALSE(Within(8, isNamed)) << "battle " << battle;
  }
}

TEST_F(BuffOffer, AsksBeforeItIsChangedForDiamonds) {
  StandAt(30);
  run("give DIAMOND 200");
  StageBuff& buffs = *Account::Inst->stage_buff;
  const Excel::StageTimerBuff* offer = nullptr;
  ASSERT_TRUE(buffs.SetNextNewBuff(offer));
  run("open QX_ScenarioRandomBuff");
  auto press = [this](const char* button) { run(std::string("click ") + button), Pass(0.5); };
  press("rerollBtn");
  // The first press only opens the question: the offer is the same row and no diamond is gone.
  EXPECT_EQ(buffs.Offered(), offer);
  EXPECT_EQ(Owned(REWARD_TYPE::DIAMOND), 200);
  press("QX_NoticePanel/Btn_Confirm");
  EXPECT_NE(buffs.Offered(), offer);
  // The confirmed change has cost 50 of the 200.
  EXPECT_EQ(Owned(REWARD_TYPE::DIAMOND), 150);
  Pass(6);
  press("rerollBtn");
  buffs.RerollNewBuff();  // what the question was about is gone
  press("QX_NoticePanel/Btn_Confirm");
  EXPECT_EQ(Owned(REWARD_TYPE::DIAMOND), 150);
}

TEST_F(BuffOffer, IsTakenOnceWhenTheAdEndsBehindAChangeOfScenes) {
  StandAt(30);
  StageBuff& buffs = *Account::Inst->stage_buff;
  const Excel::StageTimerBuff* offer = nullptr;
  ASSERT_TRUE(buffs.SetNextNewBuff(offer));
  run("advert late");
  run("open QX_ScenarioRandomBuff");
  run("click rightBtn");
  Pass(0.2);
  // The scene goes while the advert still runs, and with it the battle in which the button was
  // pressed.
  GameManager::Inst->LoadScene(SceneList::Scenario_Auto, false);
  EXPECT_TRUE(Within(40, [&] { return buffs.Running() == offer; }));
  // The advert's bonus makes it three times the plain time, counted from the answer.
  EXPECT_EQ(buffs.RemainTime(), 3 * offer->BuffEncounterTime);
  Pass(2);
  // The battle of the new scene must hold the buff as well, not just the account.
  EXPECT_TRUE(battle().BuffGroupList);
}

}  // namespace
