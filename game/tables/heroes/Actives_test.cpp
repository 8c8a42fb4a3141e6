/*
 * Checks how actions find their parts, rates and clip numbers, which ids count as self-working,
 * and how skill prices are looked up. The action tests share a fixture with a registry whose
 * tables each test fills as needed. The price tests read their tables directly and need no
 * registry.
 */
#include "game/tables/heroes/Actives.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/core/GameManager.h"
#include "game/core/TestGame.h"
#include "game/tables/Looks.h"
#include "game/tables/RewardItem.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/sheets/TestTable.h"

namespace Excel {
namespace {

using testing::ElementsAre;

struct Actions : testing::Test, TestGame {
  TestSheets sheets;
  // Mode is static, so a value left behind would leak into the next test.
  ~Actions() override { GameManager::Mode = ::SceneList::Logo; }
};

TEST_F(Actions, TakeTheirRateFromTheLastShownProjectile) {
  // Group() looks up parts and projectiles through the registry, so both tables go there before an
  // action is asked. The action table itself can stay local.
  sheets.tables->dic_ActiveDataGroup =
      TestTable<ActiveDataGroupDic>({"ID=1 KeyEvent=11 InterfaceView=1", "ID=2 KeyEvent=12 InterfaceView=1",
                                     "ID=3 KeyEvent=13", "ID=4 KeyEvent=99 InterfaceView=1"});
  sheets.tables->dic_Projectile =
      TestTable<ProjectileDic>({"Idx=11 AtkRate=1.5", "Idx=12 AtkRate=2", "Idx=13 AtkRate=7"});
  auto actions = TestTable<ActiveDic>(
      {"ID=1 ActiveDataGroup=[1,2,3,4]", "ID=2 ActiveDataGroup=[9,3]", "ID=3 ActiveDataGroup=[9]"});
  // Part 1 sets 1.5 and part 2 replaces it with 2. Part 3 is not shown, so its 7 is ignored, and
  // projectile 99 does not exist.
  EXPECT_EQ((*actions)[1].AtkRate(), 2);
  EXPECT_THAT((*actions)[2].Group(), ElementsAre(testing::Field(&ActiveDataGroup::ID, 3)));
  // Part 9 is missing and part 3 is not shown, so the rate keeps its initial 1.
  EXPECT_EQ((*actions)[2].AtkRate(), 1);
  EXPECT_TRUE((*actions)[3].Group().empty());
}

TEST_F(Actions, HaveANumberOfTheirOwnInTheRunMode) {
  auto actions = TestTable<ActiveDic>({"ID=1 SeqNo=5", "ID=2 SeqNo_S2=7", "ID=3 SeqNo=5 SeqNo_S2=7"});
  auto numbers = [&] {
    return std::tuple((*actions)[1].GetSeqNo(), (*actions)[2].GetSeqNo(), (*actions)[3].GetSeqNo());
  };
  GameManager::Mode = ::SceneList::Scenario_Loop;
  EXPECT_EQ(numbers(), std::tuple(5, 7, 5));
  GameManager::Mode = ::SceneList::Scenario_Run;
  // Only the action with both numbers changes with the mode; the others use the one they have.
  EXPECT_EQ(numbers(), std::tuple(5, 7, 7));
}

TEST_F(Actions, OfEveryHeroWorkByThemselves) {
  // The last digits must run from 1 to 13 without 12. 104001 belongs to another kind: less 103000
  // it leaves 1001.
  for (auto& [id, expected] : std::map<int, bool>{{103000, false},
                                                  {103001, true},
                                                  {103011, true},
                                                  {103012, false},
                                                  {103013, true},
                                                  {103014, false},
                                                  {104001, false}})
    EXPECT_EQ(ActiveDic::IsActiveinPassive(id), expected) << id;
  EXPECT_TRUE(ActiveDic::IsActiveInPassive4(104013));
  EXPECT_TRUE(ActiveDic::IsActiveInPassive5(105001));
}

TEST(SkillPrices, EndBeforeTheHighestLevel) {
  auto prices = TableReader::Read<SkillLvUpDic>("1\t[10,100]\t2\t[20,200]\t3\t[30]\t9\t[90]");
  struct {
    // The expected prices fit a row of start + level, but at least 1: start -5 at level 3 reads
    // row 1 and costs 10. The group picks the entry in that row's list, from 1. level + free must
    // stay below most, so free 7 at level 2 has a price and free 8 has none. -1 stands for no
    // price.
    int group, start, free, most, level, price;
  } cases[] = {{1, 0, 0, 10, 2, 20}, {2, 0, 0, 10, 2, 200}, {1, -5, 0, 10, 3, 10}, {1, 1, 0, 10, 2, 30},
               {1, 0, 0, 10, 9, 90}, {1, 0, 0, 9, 9, -1},   {1, 0, 7, 10, 2, 20},  {1, 0, 8, 10, 2, -1},
               {0, 0, 0, 10, 2, -1}, {2, 0, 0, 10, 3, -1},  {1, 0, 0, 10, 4, -1}};
  for (auto& one : cases)
    EXPECT_EQ(prices->GetCost(one.group, one.start, one.free, one.most, one.level).value_or(-1), one.price)
        << one.group << ' ' << one.start << ' ' << one.free << ' ' << one.most << ' ' << one.level;
}

TEST(SkillPrices, InItemsComeFromTheFirstRowOfALevel) {
  // Two rows share group 5 and level 1, to show that the second one is passed over.
  auto prices = TestTable<ActiveSkillLvUpDic>(
      {"idx=1 GroupID=5 SkillLv=1 SkillOffer_Type=[56,4] SkillOffer_Value=[301,0] SkillOffer_Count=[3,50]",
       "idx=2 GroupID=5 SkillLv=1 SkillOffer_Type=[4]"});
  auto price = prices->TryGetCost(5, 1);
  ASSERT_TRUE(price);
  EXPECT_EQ(price->Type(), REWARD_TYPE::S2_SKILL_CARD);
  EXPECT_EQ(price->value, 301);
  EXPECT_EQ(price->count, 3);
  EXPECT_FALSE(prices->TryGetCost(5, 2));
  EXPECT_FALSE(prices->TryGetCost(6, 1));
}

}  // namespace
}  // namespace Excel
