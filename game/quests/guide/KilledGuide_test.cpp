// Real processes that follow the guide, and are killed right after a step was paid.
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/frame/TestKill.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/guide/GuideQuest.h"

namespace {

struct Follower : TestBelongings {
  explicit Follower(const std::filesystem::path& player) : TestBelongings(player) {
    // Each step pays 10, so the purse tells how many were paid.
    shipped.tables->dic_GuideQuest = TestTable<Excel::GuideQuestDic>(
        {"Idx=1 QuestRewardType=5 QuestRewardCount=10", "Idx=2 QuestRewardType=5 QuestRewardCount=10",
         "Idx=3 QuestRewardType=5 QuestRewardCount=10", "Idx=4 QuestRewardType=5 QuestRewardCount=10",
         "Idx=5 QuestRewardType=5 QuestRewardCount=10", "Idx=6 QuestRewardType=5 QuestRewardCount=10"});
  }
  GuideQuestControl& guide() { return *live().GuideQuest; }
};

[[noreturn]] void followUntilKilled(const std::filesystem::path& player, int report) {
  Follower game(player);
  game.guide().ReceiveReward();
  for (int frame = 0;; frame++) {
    // _exit runs no destructors, so a game that cannot report gets no orderly end either.
    if (write(report, &frame, sizeof frame) != sizeof frame) _exit(1);
    game.frames();
  }
}

TEST(KilledGuide, TheRewardAndTheNextStepAreThereTogetherOrNeitherIs) {
  // The folder outlives the rounds, so each round goes on from what the killed process left.
  cloud::TestFolder player;
  Random random(5);
  int last = 1;
  for (int round = 0; round < 5; round++) {
    killedAmid(0, random.range(0, 10) + 1, random.range(0, 1000),
               [&](int report) { followUntilKilled(player.path, report); });
    Follower after(player.path);
    // Index 3 means two paid steps and so 20 gold. Gold without the step, or the step without its
    // gold, breaks the equation.
    EXPECT_EQ(after.purse(REWARD_TYPE::GOLD).Value(), 10 * (after.guide().CurrentIndex() - 1));
    last = after.guide().CurrentIndex();
  }
  // If no reward were ever saved, 0 gold at step 1 would pass in every round.
  EXPECT_GT(last, 1) << "nothing was ever written";
}

}  // namespace
