/*
 * Checks rules of the account against a started test game: spending tickets, switching stages,
 * recalculating stats, drawing abilities and looking up skill costs. The fixture starts the game,
 * makes a test account and counts the status events sent from then on. The stat tests request a
 * calculation, let frames pass and then read that count, because the result comes in later frames
 * and not in the call. The table tests first replace whole tables with tab-separated rows.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/Start.h"
#include "game/account/TestAccount.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/core/GameManager.h"
#include "game/core/TestGame.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/TestQuests.h"
#include "game/run/RunStageNum.h"
#include "game/shop/TicketBaseMap.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/heroes/SkillCosts.h"

namespace {

using Excel::TableReader;

struct AccountRules : testing::Test, TestGame, TestSheets {
  // The handler is a plain function pointer that can capture nothing, so its counter has to be
  // static.
  static inline int told;

  AccountRules() {
    for (const char* scene : {"Scenes/Logo", "Scenes/AppMain", "Scenes/MainBattle"}) addTemplate(scene);
    addTemplate("Scenes/Application", "<node class='GameManager CoroutineHelper'/>");
    startGame(world);
    frames(3);
    TestAccount();
    // Being static, the counter outlives a test and must go back to 0 for the next one.
    told = 0;
    GameEventSubject::RegisterHandler(GameEventType::CHARACTER_STATUS_UPDATE, +[](GameEvent&) { told++; });
  }
  Account& live() { return *Account::Inst; }
};

TEST_F(AccountRules, ATicketIsSpentAndItsUseCounted) {
  using State = AchievementManager::State;
  auto& counted = TestReports::Listen().LastUpdate;
  // However many raid tickets the account starts with, the loop uses them up. None of these uses
  // may show in the reports, while the single PVP ticket below does.
  while (live().GetTicketCount(REWARD_TYPE::Raid_Ticket) > 0)
    EXPECT_TRUE(live().TryUseTicket(REWARD_TYPE::Raid_Ticket));
  EXPECT_FALSE(live().TryUseTicket(REWARD_TYPE::Raid_Ticket));
  EXPECT_EQ(counted, TestReports::Update{});
  EXPECT_TRUE(live().TryUseTicket(REWARD_TYPE::PVP_TICKET));
  EXPECT_EQ(counted, (TestReports::Update{State::Battle_PvP, 1, -1, true}));
  EXPECT_EQ(live().GetTicketCount(REWARD_TYPE::GOLD), 0);
  EXPECT_FALSE(live().TryUseTicket(REWARD_TYPE::GOLD));
}

TEST_F(AccountRules, StagesBelongToTheModeThatIsPlayed) {
  AccountLevel& profile = *live().accountLV;
  // The 9 stays as it is while isRun is false, since the stage then goes to loopStageNum. With
  // isRun set, ChangeStage turns the 9 into 1 and uses runStageNum1, whereas a 4 is kept and leads
  // to runStageNum4.
  profile.runAreaStageType = 9;
  live().ChangeStage(5);
  EXPECT_EQ(live().loopStageNum->CurrentStage, 5);
  EXPECT_EQ(profile.runAreaStageType, 9);

  profile.isRun = true;
  live().ChangeStage(6);
  EXPECT_EQ(profile.runAreaStageType, 1);
  EXPECT_EQ(live().runStageNum1->CurrentStage, 6);
  profile.runAreaStageType = 4;
  live().ChangeStage(7);
  EXPECT_EQ(live().runStageNum4->CurrentStage, 7);
  EXPECT_EQ(live().GetCurrentStage(), 7);
  profile.isRun = false;
  EXPECT_EQ(live().GetCurrentStage(), 5);
}

TEST_F(AccountRules, StatsAreCalculatedOnceForAllWhoAskInTime) {
  live().ModifyStats();
  live().ModifyStats();
  frames(5);
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(live().statusUpdate);
  EXPECT_TRUE(live().AccountState.TryGetValue(App::Enum::STATS::AC_LEVEL_GOLD_INCREASE));
}

TEST_F(AccountRules, AChangeDuringTheCalculationIsNotMissed) {
  live().ModifyStats();
  // The callback requests new stats while the first calculation is being served. That request must
  // lead to a second event and not be counted as part of the first.
  Status_Calculator::AddCalcStatus(live(), [this](auto, auto) { live().ModifyStats(); });  // after ours is served
  frames(10);
  EXPECT_EQ(told, 2);
  EXPECT_FALSE(live().statusUpdate);
}

TEST_F(AccountRules, ACalculationThatIsDroppedBeginsAnew) {
  live().ModifyStats();
  // No further ModifyStats follows, so the one event expected below must come from the account
  // beginning again by itself.
  Status_Calculator::ClearList();  // as a change of scenes does
  frames(10);
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(live().statusUpdate);
}

TEST_F(AccountRules, AbilitiesAreDrawnByTheirRatios) {
  using namespace Excel;
  // Three rows of index, grade and ratio: grade 1 has ratio 0, grade 4 has 3 and grade 5 has 1.
  // Grade 4 is thus drawn three times out of four.
  tables->dic_AbilityGradeRatio = TableReader::Read<AbilityGradeRatioDic>("1\t1\t0\t2\t4\t3\t3\t5\t1");
  tables->dic_AbilityPassiveList = TableReader::Read<AbilityPassiveListDic>(
      "10\t1\t\t1\t1\t1\t0\t9\t40\t4\t\t1\t1\t1\t0\t1\t41\t4\t\t1\t1\t1\t0\t0\t50\t5\t\t1\t1\t1\t0\t1\t51\t5\t\t1\t1\t1"
      "\t0\t3");
  std::map<int, int> drawn;
  for (int i = 0; i < 16000; i++) drawn[live().GetRandomCharAbilityPassiveIndex()]++;
  // Of 16000 draws, 12000 go to grade 4, where 41 has ratio 0 and leaves them all to 40. The other
  // 4000 are shared 1 to 3 between 50 and 51, giving 1000 and 3000. ElementsAre allows no further
  // key, so a single 10 or 41 fails the test.
  EXPECT_THAT(drawn, testing::ElementsAre(testing::Pair(40, testing::AllOf(testing::Gt(11600), testing::Lt(12400))),
                                          testing::Pair(50, testing::AllOf(testing::Gt(850), testing::Lt(1150))),
                                          testing::Pair(51, testing::AllOf(testing::Gt(2750), testing::Lt(3250)))));
  tables->dic_AbilityPassiveList_Costume = TableReader::Read<AbilityPassiveList_CostumeDic>("7\t1\t\t1\t1\t1\t0\t1");
  EXPECT_EQ(live().GetRandomCostumeAbilityPassiveIndex(), 1);  // no ability of the drawn grade
  tables->dic_AbilityGradeRatio = TableReader::Read<AbilityGradeRatioDic>("");
  EXPECT_EQ(live().GetRandomCostumeAbilityPassiveIndex(), 7);  // without ratios, grade 1
}

TEST_F(AccountRules, WhatASkillCosts) {
  using namespace Excel;
  // Both rows are for skill 70, and the lookup must return the first.
  tables->dic_ActiveSkillUnlock = TableReader::Read<ActiveSkillUnlockDic>(
      "1\t70\t[2]\t[5]\t[1]\t[5]\t[0]\t[9]\t2\t70\t[2]\t[6]\t[1]\t[5]\t[0]\t[9]");
  tables->dic_ActiveSkillLvUp =
      TableReader::Read<ActiveSkillLvUpDic>("1\t70\t1\t[5]\t[0]\t[10]\t2\t70\t2\t[5]\t[0]\t[20]");
  ASSERT_TRUE(Account::GetS2_ActiveSkillUnlock(70));
  EXPECT_EQ(Account::GetS2_ActiveSkillUnlock(70)->idx, 1);
  EXPECT_FALSE(Account::GetS2_ActiveSkillUnlock(71));

  EXPECT_FALSE(Account::GetS2_ActiveSkillLvUp(1001, 70));
  // A hero who is owned but has no entry for the skill gets no row, just like a missing hero. The
  // entry's value 2 then selects the second row.
  auto& hero = *(live().characters->Data[1001] = std::make_shared<::Character>(live().characters.get(), 1001));
  EXPECT_FALSE(Account::GetS2_ActiveSkillLvUp(1001, 70));
  hero.active["70"] = 2;
  ASSERT_TRUE(Account::GetS2_ActiveSkillLvUp(1001, 70));
  EXPECT_EQ(Account::GetS2_ActiveSkillLvUp(1001, 70)->idx, 2);
}

}  // namespace
