/*
 * Checks the rewards of the road twice over: through the static calls that pay them, and through
 * the open panel with its buttons and texts. The fixture puts a small reward table into a copy of
 * the game's sheets and makes a fresh account on it. The tests then set the wave reached and the
 * step taken by hand, and read the result from the diamonds or from what is on the screen.
 */
#include "game/stage/track/QX_StageReward.h"

#include <gmock/gmock.h>

#include "game/account/TestAccount.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/stages/StageRewards.h"
#include "game/ui/TestPanels.h"
#include "game/ui/lists/TabItemList.h"

namespace {

/// The game's own road, with rewards of our own: 10, 20, 30 ... diamonds behind the waves 5, 10, 15 ...
struct RoadRewards : testing::Test, TestPanels {
  RoadRewards() {
    // A copy, so that the sheets shared with other tests keep their own rewards.
    auto sheets = std::make_shared<Excel::SheetList>(*ReadLocalJsonData::TotalReadJsonString);
    sheets->dic_StageReward3 = TestTable<Excel::StageReward3Dic>(
        {"ID=1 Stage=5 EventType=4 RewardCount=10", "ID=2 Stage=10 EventType=4 RewardCount=20",
         "ID=3 Stage=15 EventType=4 RewardCount=30", "ID=4 Stage=20 EventType=4 RewardCount=40",
         "ID=5 Stage=25 EventType=4 RewardCount=50", "ID=6 Stage=30 EventType=4 RewardCount=60"});
    Excel::SheetList::Publish(sheets);
    // Made after the sheets are published, since parts of an account, such as MenuNotifi, read
    // them while they are built.
    account.emplace();
  }
  ~RoadRewards() { Excel::SheetList::Publish(nullptr); }
  LoopStageNum& way() { return *Account::Inst->loopStageNum; }
  BigIntegerExtend diamonds() { return Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).Value(); }
  std::optional<TestAccount> account;
};

TEST_F(RoadRewards, ArePaidOnceInTheirOrderAndOnlyBehindTheirWave) {
  // Waves 5 and 10 are won, 15 is not: the rewards 1 and 2 can be had, 10 + 20 diamonds, and the
  // third is refused.
  way().MaxClearStage = 15;  // reached, not won
  EXPECT_FALSE(QX_StageReward::StagebossrewardTake(2)) << "the first one comes first";
  EXPECT_TRUE(QX_StageReward::StagebossrewardTake(1));
  EXPECT_FALSE(QX_StageReward::StagebossrewardTake(1)) << "a second quick tap";
  EXPECT_EQ(diamonds(), 10);
  EXPECT_TRUE(QX_StageReward::StagebossrewardTake(2));
  EXPECT_FALSE(QX_StageReward::CanTake());
  EXPECT_FALSE(QX_StageReward::StagebossrewardTake(3));
  EXPECT_EQ(diamonds(), 30);

  // Now 15, 20 and 25 are won as well. The first call pays the steps 3 to 5, and the second must
  // add nothing.
  way().MaxClearStage = 26;
  QX_StageReward::GetAllStageReward();
  QX_StageReward::GetAllStageReward();
  EXPECT_EQ(diamonds(), 10 + 20 + 30 + 40 + 50);
  EXPECT_EQ(way().TakedStageMaxRewardStep, 5);

  // Step 6 lies behind wave 30, the last. No higher wave can be reached to prove it won, so
  // isRoadWon has to.
  way().MaxClearStage = 30;
  EXPECT_FALSE(QX_StageReward::CanTake());
  way().isRoadWon = true;
  EXPECT_TRUE(QX_StageReward::CanTake()) << "the last wave has none behind it";
}

TEST_F(RoadRewards, TwoQuickTapsOnTheListTakeOne) {
  way().MaxClearStage = 26;
  ui().ShowPanel(UI_PANEL::QX_RewardPanel, {TabItemList::Reward_StageClear});
  frames(30);
  press("Btn_Receive"), release();
  // Kind first, then id. It is sent before another frame has run; paying twice would show as 20
  // diamonds.
  GameEventSubject::SendGameEvent(GameEventType::ACHIVEMENT_GET_ITEM, 1, 1);  // the first row once more
  frames(30);
  EXPECT_EQ(diamonds(), 10);
  press("AllReceiveBtn"), release();
  frames(30);
  // The button pays the other four at once: 20 + 30 + 40 + 50 on top of the 10.
  EXPECT_EQ(diamonds(), 150);
  EXPECT_TRUE(findShown(world, "AllReceiveBtn").empty()) << "nothing is left to take";
}

TEST_F(RoadRewards, TheListBeginsWithWhatWasTakenLastAndSaysHowFarTheNextOneIs) {
  auto texts = [&](const char* id) {
    std::vector<std::string> all;
    for (auto& one : findShown(world, id)) all.push_back(one.text);
    return all;
  };
  way().MaxClearStage = 18;
  way().TakedStageMaxRewardStep = 3;
  // The second opening must look like the first: where the list stands comes from the account, not
  // from how it was left.
  for (int opening = 0; opening < 2; opening++) {
    ui().ShowPanel(UI_PANEL::QX_RewardPanel, {TabItemList::Reward_StageClear});
    frames(30);
    // Step 3 lies behind wave 15, which is called 3-5, and stands on top. The row above it, 2-5,
    // has been scrolled out of sight.
    EXPECT_THAT(texts("LB_Num"), testing::Contains("3-5"));
    EXPECT_THAT(texts("LB_Num"), testing::Not(testing::Contains("2-5")));
    EXPECT_THAT(texts("LB_Next"), testing::ElementsAre("Waves left: 3"));
    // Of the three that are taken only the last is in view, and the locked ones are those behind
    // 25 and 30.
    EXPECT_EQ(findShown(world, "stamp").size(), 1u);
    EXPECT_EQ(findShown(world, "Lock").size(), 2u);
    ui().EndPanel(UI_PANEL::QX_RewardPanel);
    frames(5);
  }
}

}  // namespace
