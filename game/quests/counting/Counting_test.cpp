/*
 * Checks how reports turn into progress and progress into rewards. The fixture sets up small
 * tables and a new account; the tests send reports through did() and read back counts, states and
 * diamonds. Time is moved by hand where the change of day matters.
 */
#include "game/quests/AchievementManager.h"

#include <gtest/gtest.h>

#include "engine/value/Json.h"
#include "game/quests/counting/Quests.h"
#include "game/shop/TestPurse.h"

namespace {

using enum AchievementManager::State;
using Quest = DailyQuest::State;

struct Counting : testing::Test, TestPurse {
  Counting() {
    tables->dic_Achievement = TestTable<Excel::AchievementDic>(
        {"ID=1 MaxLevel=3 Type=102 Type_2=1 RewardType=4 Ach_Level=[10,25,50] Reward=[5,8,12]",
         "ID=2 MaxLevel=2 Type=205 Type_2=1001 RewardType=4 Ach_Level=[10,10] Reward=[1,1]",
         "ID=3 MaxLevel=1 Type=116 RewardType=4 Ach_Level=[3] Reward=[1]",
         "ID=4 MaxLevel=1 Type=117 Type_2=3 RewardType=4 Ach_Level=[9] Reward=[1]",
         "ID=5 MaxLevel=1 Type=102 Type_2=2 RewardType=4 Ach_Level=[9] Reward=[1]"});
    tables->dic_DailyQuest = TestTable<Excel::DailyQuestDic>(
        {"Idx=1 QuestType=105 QuestParameter=1 QuestRewardType=4 QuestRewardCount=10",
         "Idx=2 QuestType=105 QuestParameter=2 QuestRewardType=4 QuestRewardCount=10",
         "Idx=3 QuestType=105 QuestParameter=3 QuestRewardType=4 QuestRewardCount=10",
         "Idx=4 QuestType=105 QuestParameter=3 QuestRewardType=4 QuestRewardCount=10",
         "Idx=5 QuestType=113 QuestParameter=10 QuestRewardType=4 QuestRewardCount=10",
         "Idx=7 QuestType=114 QuestParameter=10 QuestRewardType=4 QuestRewardCount=10",
         "Idx=9 QuestType=110 QuestParameter=2 QuestRewardType=4 QuestRewardCount=10",
         "Idx=10 QuestType=1001 QuestParameter=3 QuestRewardType=4 QuestRewardCount=50"});
    // The tables are filled first, because the quests of a day are created from their keys.
    account.emplace();
    // Asking also clears the mark, so a test sees only the changes that it makes itself.
    changed();
  }
  AchievementManager& quests() { return *live().achievement; }
  void did(AchievementManager::State what, int count = 1, int kind = -1) {
    quests().UpdateQuestData(what, count, kind, true);
  }
  // Answers -1 when nothing was ever counted, which differs from a count of 0.
  int value(int id) {
    auto* progress = quests().Achievements().TryGetValue(id);
    return progress ? progress->value((*tables->dic_Achievement)[id]) : -1;
  }
  DailyQuest& quest(int id) { return *quests().DailyQuests().TryGetValue(id); }
  int diamonds() { return int(assets(REWARD_TYPE::DIAMOND).Value().ToLong()); }
};

TEST_F(Counting, ClaimingAllPaysEveryReachedLevel) {
  int before = diamonds();
  did(BossKill, 60, 1);
  // Two levels are within reach, but the achievement counts once.
  EXPECT_EQ(quests().Achievements().GetReceiveItem(), 1);
  quests().ReceiveAchiveMentAll(true);
  // 60 pays 5 at threshold 10 and leaves 50, which pays 8 at 25 and leaves 25, too few for the 50
  // of the third level.
  EXPECT_EQ(diamonds(), before + 13);
  EXPECT_EQ(value(1), 25);
  EXPECT_EQ(value(5), -1) << "a plain monster is no boss";
  quests().ReceiveAchiveMentAll(true);
  EXPECT_EQ(diamonds(), before + 13);
  // 25 and 100 make 125, enough for the third level and its 12; the second claim finds no level
  // left.
  did(BossKill, 100, 1);
  quests().ReceiveAchiveMent(1, true);
  quests().ReceiveAchiveMent(1, true);
  EXPECT_EQ(diamonds(), before + 25) << "there is no fourth level";
}

TEST_F(Counting, WhatIsReachedIsToldAsItStands) {
  did(CharacterLevelUpNew, 30, 1001);
  // The row asks for 1001, so the 99 of 1002 must not show in it.
  did(CharacterLevelUpNew, 99, 1002);
  EXPECT_EQ(value(2), 30);
  quests().ReceiveAchiveMent(2, true);
  // The total of 30 stays stored, and the 10 already paid for are taken off when it is read. The
  // later report of 35 therefore gives 25.
  EXPECT_EQ(value(2), 20);
  did(CharacterLevelUpNew, 35, 1001);
  EXPECT_EQ(value(2), 25);
  // A report of kind -1 reaches this row although it names kind 3.
  did(Stage_50_100_Clear, 7, -1);
  EXPECT_EQ(value(4), 7);

  did(AccountLevelUp, 12);
  EXPECT_TRUE(changed());
  did(AccountLevelUp, 12);
  EXPECT_FALSE(changed()) << "each save reports the level, and must not ask for the next one";
  quests().ReceiveAchiveMent(3, true);
  // A level that is told as a total is not used up by a claim.
  EXPECT_EQ(value(3), 12);
}

TEST_F(Counting, CountsStopAtTheGreatestNumber) {
  did(BossKill, 2147483647, 1);
  did(BossKill, 5, 1);
  EXPECT_EQ(value(1), 2147483647);
}

TEST_F(Counting, ReportsThatFinishSeveralQuestsReachTheFinalOneToo) {
  int before = diamonds();
  // Two waves finish quests 1 and 2, one short of the three that the final quest wants.
  did(WaveClear, 2);
  EXPECT_EQ(quest(10).value(), 2);
  EXPECT_EQ(quest(10).state(), Quest::Idle);
  did(WaveClear);  // the third and the fourth at once
  // Quests 3 and 4 finish together, so the count jumps from 2 to 4 and never stands at 3.
  EXPECT_EQ(quest(10).value(), 4);
  EXPECT_EQ(quest(10).state(), Quest::RewardGetEnable);
  for (int i = 0; i < 3; i++) quests().ReceiveDailyQuest(10, true);
  EXPECT_EQ(diamonds(), before + 50);
  quests().ReceiveDailyQuestAll(true);
  quests().ReceiveDailyQuestAll(true);
  // The final 50 was paid once, and the four others add 10 apiece.
  EXPECT_EQ(diamonds(), before + 90);
}

TEST_F(Counting, ClaimingAllTakesTheFinalQuestAlong) {
  int before = diamonds();
  did(WaveClear, 5);
  quests().ReceiveDailyQuestAll(true);
  EXPECT_EQ(diamonds(), before + 90);
}

TEST_F(Counting, AtMidnightAllQuestsBeginAnew) {
  // One minute before midnight; passing 120 seconds lands one minute into the next day.
  clock(noon + 12 * hour - 60);
  did(WaveClear, 2);
  EXPECT_EQ(quest(1).state(), Quest::RewardGetEnable);
  pass(120);
  did(UseTouchSkill);
  // The reward left unclaimed is gone, while the report that came after midnight counts for the
  // new day.
  EXPECT_EQ(quest(1).state(), Quest::Idle);
  EXPECT_EQ(quest(1).value(), 0);
  EXPECT_EQ(quest(7).value(), 1);
  EXPECT_EQ(quests().DailyQuests().GetReceiveItem(), 0);
}

TEST_F(Counting, TheNearestQuestShowsFirst) {
  did(UseCharacterSkill);
  did(UseTouchSkill, 2);
  did(BossKill, 1, 2);
  did(WaveClear);
  // The final quest leads; the rest follow by their share done: 1 is complete, 2 and 9 are at a
  // half, 3 and 4 at a third, 7 at two tenths, 5 at one tenth.
  EXPECT_EQ(tables->dic_DailyQuest->KeyList, (std::vector{10, 1, 2, 9, 3, 4, 7, 5}));
  quests().ReceiveDailyQuest(1, true);
  EXPECT_EQ(tables->dic_DailyQuest->KeyList.back(), 1);
  // A sort needs a key to be equal to itself.
  for (int x : tables->dic_DailyQuest->KeyList) EXPECT_EQ(quests().SortedAchive(x, x), 0);
}

TEST_F(Counting, ProgressComesBackAsItWas) {
  did(BossKill, 12, 1);
  quests().ReceiveAchiveMent(1, true);
  did(WaveClear, 1);
  std::string stored = toJson(quests().GetAllData());
  // Of 12 kills the claim used 10, which leaves 2 at level 1.
  EXPECT_EQ(stored, R"({"_a":{"1":{"_v":"2","_l":"1","_c":"0"}},"_d":{"_T":1767236400,"1":{"_s":1,"_v":"1"},)"
                    R"("2":{"_s":0,"_v":"1"},"3":{"_s":0,"_v":"1"},"4":{"_s":0,"_v":"1"},"5":{"_s":0,"_v":"0"},)"
                    R"("7":{"_s":0,"_v":"0"},"9":{"_s":0,"_v":"0"},"10":{"_s":0,"_v":"1"}},"_v":0})");
  EXPECT_EQ(toJson(AchievementManager("achievement", fromJson(stored).map()).GetAllData()), stored);
  // Odd stored values must not stop loading: a negative count becomes 0.
  AchievementManager odd("achievement", fromJson(R"({"_a":{"1":{"_v":-5}},"_v":"soon"})").map());
  EXPECT_EQ(odd.Achievements().TryGetValue(1)->value((*tables->dic_Achievement)[1]), 0);
}

}  // namespace
