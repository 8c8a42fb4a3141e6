/*
 * Fights battles against the local ranking server and checks the week's total that it hands back.
 * A fight sends its damage, asks for an account save, lets both settle and moves the clock on. The
 * total is asked for anew and read after the same settling.
 */
#include "game/dungeons/DungeonRankingControl.h"

#include <gmock/gmock.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/core/time/GameWeek.h"
#include "game/dungeons/stone/ranking/StoneServer.h"

namespace {

/// The real server of the local cloud, whose answers can be lost.
struct Ranked : TestBelongings {
  using TestBelongings::TestBelongings;
  DungeonRankingControl& ranking() { return *live().dungeonRanking; }
  void fight(int damage) {
    ranking().SendRankingData(damage);
    live().UpdateDataForceAsync().forget();
    settle();
    TimeControl::CurTime += 2;  // no two end in the same second
  }
  void settle() {
    // The comma keeps both calls in the loop body, so work set off in one round gets its turn in a
    // later one.
    for (int i = 0; i < 40; i++) frames(1), world.queue().settle();
  }
  std::string total() {
    ranking().GetMyRankingData();
    settle();
    return ranking().myRankingData->TotalDamage;
  }
};
struct StoneRankingTest : testing::Test, Ranked {};

TEST_F(StoneRankingTest, ABattleIsAddedToTheWeek) {
  ranking().GetMyRankingData();
  settle();
  EXPECT_FALSE(ranking().IsRanked());
  fight(1000);
  fight(234);
  EXPECT_EQ(total(), "1234");
  EXPECT_TRUE(ranking().IsRanked());
  EXPECT_EQ(ranking().myRankingData->totalRankCount, 1);
}

TEST(StoneRankingDevice, ABattleCountsOnceWhateverFails) {
  cloud::TestFolder player;
  {
    Ranked game(player.path);
    game.fight(1000);
    game.faults->add({.call = "http.post", .path = "*SetMyLog"});
    game.fight(50);
    EXPECT_TRUE(game.ranking().IsCounting());
    game.fight(7);
  }
  Ranked game(player.path);
  // 1000 + 50 + 7 = 1057, asked twice: neither the failed call nor the new game may drop or double
  // a battle.
  for (int i = 0; i < 2; i++) EXPECT_EQ(game.total(), "1057");
}

TEST_F(StoneRankingTest, AWeekBeginsWithNothing) {
  fight(1000);
  EXPECT_TRUE(ranking().IsRanked());
  // No request follows, so IsRanked has to see the new week from the clock alone.
  TimeControl::CurTime = double(GameWeek::NextAfter(TimeControl::Secs()));
  EXPECT_FALSE(ranking().IsRanked());
}

}  // namespace
