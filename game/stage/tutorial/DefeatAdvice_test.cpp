/*
 * Checks which advice is chosen after a defeat, with a small Tutorial sheet in place of the
 * game's. The fixture starts from an account without heroes and with wave 9 reached, so each test
 * adds just what makes a condition true: a box, levels, places or switches. Steps are compared by
 * their ids, in the order in which they are given.
 */
#include "game/stage/tutorial/DefeatAdvice.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/core/TestGame.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/heroes/LevelLimits.h"
#include "game/tables/stages/StageRewards.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Defeats : testing::Test, TestGame, TestSheets {
  TestAccount account;

  Defeats() {
    // The types 4 and 5 count as advice here and 9 does not, so row 6 must never turn up. The rows
    // 3 to 5 compete for every fifth defeat, in this order. The values 6 and 0 name no condition,
    // so those steps always help.
    tables->dic_Tutorial = TestTable<Excel::TutorialDic>({
        "ID=1 Type=5 stageId=1 value=6",
        "ID=2 Type=4 stageId=5 value=ABoxWaits",
        "ID=3 Type=4 stageId=1 viewStageStartOrEnd=5 value=SomebodyIsBehind",
        "ID=4 Type=4 stageId=1 viewStageStartOrEnd=5 value=ABoxWaits",
        "ID=5 Type=4 stageId=1 viewStageStartOrEnd=5 value=0",
        "ID=6 Type=9 stageId=1",
    });
    tables->dic_LvUpLimit = TestTable<Excel::LvUpLimitDic>({"idx=1 LvLimit_Char=10 LvLimit_CharGrade=5"});
    tables->dic_ArmsBox = TestTable<Excel::ArmsBoxDic>({"EventID=1 BoxID=7 EventType=4 Ratio=999999"});
    tables->dic_CONST->nCharacter_LevelGaugeValue = 10;
    // Without heroes nobody is behind in level until a test adds some.
    account->characters->Data.clear();
    account->loopStageNum->MaxClearStage = 9;
  }
  static std::vector<int> Ids(const DefeatAdvice::Steps& steps) {
    std::vector<int> ids;
    for (auto* step : steps) ids.push_back(step->ID);
    return ids;
  }
};

TEST_F(Defeats, AreExplainedOnceAndOnlyByWhatHelps) {
  // Row 2 fails for want of a box, and the rows 3 to 5 belong to After.
  EXPECT_THAT(Ids(DefeatAdvice::WhenTheBarricadeFalls()), ElementsAre(1));
  account->boxInven->AddBoxInven(7, 1);
  EXPECT_THAT(Ids(DefeatAdvice::WhenTheBarricadeFalls()), ElementsAre(1, 2));
  // The key is the id of the step as text: row 1 has been heard now. Row 2 drops out for another
  // reason: its stageId 5 is no longer below MaxClearStage, although the box still waits.
  account->menuNotifi->UpdateMenunotifi("1");
  account->loopStageNum->MaxClearStage = 5;
  EXPECT_THAT(Ids(DefeatAdvice::WhenTheBarricadeFalls()), IsEmpty());
}

TEST_F(Defeats, BringTheBestAdviceEachTimeThatSomebodyIsStuck) {
  // 0 can be divided by 5, yet no defeat must bring no advice.
  EXPECT_THAT(Ids(DefeatAdvice::After(0)), IsEmpty());
  EXPECT_THAT(Ids(DefeatAdvice::After(4)), IsEmpty());
  // Nobody is behind and no box is there, so the rows 3 and 4 fail and the one without a condition
  // remains.
  EXPECT_THAT(Ids(DefeatAdvice::After(5)), ElementsAre(5));
  account->boxInven->AddBoxInven(7, 1);
  account->menuNotifi->UpdateMenunotifi("4");
  EXPECT_THAT(Ids(DefeatAdvice::After(10)), ElementsAre(4)) << "heard before, and still true";

  // Only 1001 has a place, so it is his level that the others are measured by. The box is still
  // there, but row 3 stands before row 4 and wins.
  account.Own(1001).Level = 100, account.Own(1001).pos = 0;
  account.Own(1002).Level = 60;
  account.Own(1003).Level = 30;
  EXPECT_THAT(Ids(DefeatAdvice::After(15)), ElementsAre(3));
  EXPECT_EQ(WhoIsBehindInLevel(100), &account.Own(1003)) << "the lowest of those who are behind";
  EXPECT_EQ(WhoIsBehindInLevel(60), nullptr);
}

/// With a hero who reaches them, no flyer is the reason, whoever else waits along the road.
TEST_F(Defeats, AreNotBlamedOnFlyersWhomSomebodyReaches) {
  // Wave 5 is won at MaxClearStage 9, so this hero waits in both halves of the test; only the
  // places change.
  tables->dic_StageReward3 = TestTable<Excel::StageReward3Dic>({"ID=1 Stage=5 EventType=6 Class_Type=1002"});
  tables->dic_Tutorial = TestTable<Excel::TutorialDic>({"ID=1 Type=4 stageId=1 value=AHeroForFlyersWaits"});
  account->characters->S1_SpawnPosition = {1001, -1, -1, -1, -1};
  EXPECT_THAT(Ids(DefeatAdvice::WhenTheBarricadeFalls()), ElementsAre(1));
  // Index 2 is the first place behind the two in front.
  account->characters->S1_SpawnPosition = {-1, -1, 1001, -1, -1};
  EXPECT_THAT(Ids(DefeatAdvice::WhenTheBarricadeFalls()), IsEmpty());
}

TEST_F(Defeats, TellWhoseSwitchHoldsUpTheOthers) {
  // With 1 each defeat counts, so an empty answer can come from the condition alone.
  tables->dic_Tutorial =
      TestTable<Excel::TutorialDic>({"ID=1 Type=4 stageId=1 viewStageStartOrEnd=1 value=ASwitchIsOff"});
  Character &rises = account.Own(1001), &low = account.Own(1002);
  rises.Level = 100, low.Level = 1;
  EXPECT_THAT(Ids(DefeatAdvice::After(1)), IsEmpty()) << "nobody rises by himself";
  rises.isAutoLevelUp = true;
  EXPECT_THAT(Ids(DefeatAdvice::After(1)), ElementsAre(1));
  EXPECT_EQ(WhoHoldsUpTheSwitches(), &low);
  low.isAutoLevelUp = true;
  EXPECT_THAT(Ids(DefeatAdvice::After(2)), IsEmpty()) << "he will follow";
}

}  // namespace
