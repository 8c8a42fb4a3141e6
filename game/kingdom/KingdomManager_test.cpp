/*
 * Checks the rules of the ladders on tiny sheets, without screens: how a victory moves the record,
 * what is stored, which rows pay and how bonuses add up. The fixture gives the kingdom three
 * floors and the cellar one, with no first prizes; tests that need rewards put in their own sheet.
 */
#include "game/kingdom/KingdomManager.h"

#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/core/TestGame.h"
#include "game/guild/GuildControl.h"
#include "game/kingdom/CKRewardBonus.h"
#include "game/kingdom/KingdomLadder.h"
#include "game/shop/AccountShopMap.h"

namespace {

using GAME_MODE = CKStatus::GAME_MODE;
using GAME_MODE::Basement, GAME_MODE::NowKingdom;

struct Ladders : testing::Test, TestGame, TestSheets {
  TestAccount account;

  Ladders() {
    tables->dic_NineSnake_Now = TestTable<Excel::NineSnake_NowDic>({"Stage=1", "Stage=2", "Stage=3"});
    tables->dic_NineSnake_Other = TestTable<Excel::NineSnake_OtherDic>({"Stage=1"});
    tables->dic_NineSnake_Now_FirstReward = std::make_shared<Excel::NineSnake_Now_FirstRewardDic>();
  }
};

TEST_F(Ladders, AVictoryOpensTheNextFloorOnce) {
  Kingdom ladder;
  // Floor 1 is chosen and 0 are cleared, so nothing higher may be chosen yet.
  EXPECT_FALSE(ladder.CanElevateLv(NowKingdom));
  for (int floor = 1; floor <= 3; floor++) {
    EXPECT_EQ(ladder.curLv, floor);
    EXPECT_TRUE(ladder.TryLvUp(NowKingdom));
  }
  EXPECT_EQ(ladder.lastClearLv, 3);
  EXPECT_EQ(ladder.curLv, 3) << "there is no fourth";
  EXPECT_FALSE(ladder.TryLvUp(NowKingdom));
  ladder.curLv = 1;
  // Winning floor 1 again with 3 cleared changes nothing: 1 is not 3 + 1.
  EXPECT_FALSE(ladder.TryLvUp(NowKingdom));
  EXPECT_EQ(ladder.lastClearLv, 3);
  EXPECT_TRUE(ladder.CanElevateLv(NowKingdom));
  // The same record is at the top of the cellar, which has a single floor.
  EXPECT_FALSE(ladder.CanElevateLv(Basement));
}

TEST_F(Ladders, AFloorThatIsGoneBecomesTheHighest) {
  // The sheet ends at 3, so floor 8 is replaced by 3. With 7 cleared that is no first victory.
  Kingdom ladder{.lastClearLv = 7, .curLv = 8};
  ladder.ChooseExisting(NowKingdom);
  EXPECT_EQ(ladder.curLv, 3);
  EXPECT_FALSE(ladder.IsFirstCall());
  ladder.curLv = 2;
  ladder.ChooseExisting(NowKingdom);
  EXPECT_EQ(ladder.curLv, 2);
}

TEST_F(Ladders, AreStoredAndBegunOnce) {
  // Numbers are read both as numbers and as text, and the unreadable party of the cellar becomes
  // an empty one.
  KingdomManager kingdom("kingdom",
                         {{"_m", 5}, {"_c", "6"}, {"_j", engine::List{1003, "-1"}}, {"_i", 0}, {"_bj", "?"}});
  EXPECT_EQ(kingdom.kingdom.lastClearLv, 5);
  EXPECT_EQ(kingdom.kingdom.curLv, 6);
  EXPECT_EQ(*kingdom.kingdom.joins, (std::vector{1003, -1}));
  EXPECT_TRUE(kingdom.basement.joins->empty());
  kingdom.InitMonthFirstDay();
  EXPECT_EQ(kingdom.kingdom.lastClearLv, 0);
  // Beginning again takes the floors but not the party.
  EXPECT_EQ(kingdom.kingdom.joins->size(), 2u);
  kingdom.kingdom.TryLvUp(NowKingdom);
  // The second call finds the mark set and leaves the new victory alone.
  kingdom.InitMonthFirstDay();
  EXPECT_EQ(kingdom.kingdom.lastClearLv, 1);
  engine::Map stored = kingdom.GetAllData();
  // Levels are written as text, the mark as a number.
  EXPECT_EQ(stored["_m"], engine::Value("1"));
  EXPECT_EQ(stored["_i"], engine::Value(300));
  EXPECT_EQ(stored["_bc"], engine::Value("1"));
}

/// The first higher floor ends the search, and a reward of another floor's group is never shown as this one's.
TEST_F(Ladders, PayInTheOrderOfTheSheet) {
  tables->dic_NineSnake_Now_Reward = TestTable<Excel::NineSnake_Now_RewardDic>(
      {"Index=1 RewardID=1 EventType=44 RewardCount=2", "Index=2 RewardID=3 EventType=44 RewardCount=3",
       "Index=3 RewardID=1 EventType=44 RewardCount=4"});
  KingdomLadder ladder(NowKingdom);
  // The row with Index 3 also belongs to floor 1 but stands behind that of floor 3, where the
  // search has ended. Group finds both.
  EXPECT_EQ(ladder.Rewards(1).size(), 1u);
  EXPECT_EQ(ladder.Rewards(2).size(), 0u);
  EXPECT_EQ(ladder.Group(1)->size(), 2u);
  EXPECT_FALSE(ladder.Group(2));
  EXPECT_FALSE(ladder.FirstReward(1));
}

/// A boost that doubles karma adds one share, not two.
TEST_F(Ladders, ABoostAddsItsPartAboveOne) {
  tables->dic_ShopBuff = TestTable<Excel::ShopBuffDic>({"BuffID=70 BuffType=7 BuffParameter=2"});
  tables->dic_NineSnake_Now_Reward = TestTable<Excel::NineSnake_Now_RewardDic>(
      {"Index=1 RewardID=1 EventType=30 RewardCount=400", "Index=2 RewardID=1 EventType=44 RewardCount=3"});
  account->AccountState.Set(App::Enum::STATS::AC_STAGE_KARMA_GET_UP, 0.25f);
  // 400 and a quarter more are 500.
  EXPECT_EQ(CKRewards(NowKingdom, 1, 1)[0].count, 500);
  account->shops->Add(70, 600);
  account->shops->ResetShopBuff();
  // 0.25 from the stat and 2 - 1 from the boost make 1.25, so 400 becomes 400 + 500 = 900.
  EXPECT_EQ(CKRewardBonus(REWARD_TYPE::KARMA), BigIntegerExtend(1.25f));
  EXPECT_EQ(CKRewards(NowKingdom, 1, 1)[0].count, 900);
  EXPECT_EQ(CKRewards(NowKingdom, 1, 10)[0].count, 9000);
  // The second reward has no bonus: ten victories pay 3 * 10.
  EXPECT_EQ(CKRewards(NowKingdom, 1, 10)[1].count, 30);
}

}  // namespace
