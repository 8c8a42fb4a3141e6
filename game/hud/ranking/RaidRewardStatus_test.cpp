/*
 * Checks which reward tier a place in the raid gets, by filling a small reward table and asking
 * QX_RaidResultPanel::SendRewardList for each case.
 */
#include "game/hud/ranking/RaidRewardStatus.h"

#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/core/TestGame.h"
#include "game/raid/season/QX_RaidResultPanel.h"
#include "game/raid/season/RaidTables.h"

namespace {

TEST(RaidReward, GoesByThePlace) {
  TestGame game;
  TestSheets sheets;
  // The 30 % share stands before the 5 % one, and place 4 of 100 lies within both. It gets its 5
  // coins only when the smaller share is looked at first.
  sheets.tables->dic_BossRaidReward_Fight = TestTable<Excel::BossRaidReward_FightDic>(
      {"Index=1 RankingPercent=30 RewardType=[50] RewardValue=[0] RewardCount=[30]",
       "Index=2 RankingPercent=5 RewardType=[50,4] RewardValue=[0,0] RewardCount=[5,0]",
       "Index=3 FixedLevel=3 RewardType=[50] RewardValue=[0] RewardCount=[300]",
       "Index=4 FixedLevel=1 RewardType=[50] RewardValue=[0] RewardCount=[100]"});
  // With 0 coins no tier may come back at all. Place 2 of 50 lies within 5 % (200 <= 250), yet the
  // first three go by FixedLevel alone. Place 36 of 120 gives 3600 <= 3600 and is in, 37 gives
  // 3700 and is out.
  struct {
    const char* name;
    int rank, total, coins;
  } cases[] = {
      {"the first", 1, 50, 100},
      {"a medal without a reward of its own", 2, 50, 0},
      {"the third", 3, 50, 300},
      {"within the smallest share", 4, 100, 5},
      {"at the end of a share, which is no round number as a float", 36, 120, 30},
      {"one behind", 37, 120, 0},
      {"behind the last share", 100, 100, 0},
      {"the server did not answer", 1, 0, 0},
  };
  for (auto& [name, rank, total, coins] : cases) {
    SCOPED_TRACE(name);
    const RaidRewardStatus* tier = QX_RaidResultPanel::SendRewardList(rank, total);
    ASSERT_EQ(tier != nullptr, coins > 0);
    if (!tier) continue;
    ASSERT_EQ(tier->RewardType.size(), 1u) << "what counts 0 is none";
    EXPECT_EQ(tier->RewardType[0].count, coins);
  }
}

}  // namespace
