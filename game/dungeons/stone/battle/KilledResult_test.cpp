// Real processes whose player is paid for a battle with the giant, and are killed around that.
#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/frame/TestKill.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/dungeons/RouletteDungeon.h"

namespace {

struct Winner : TestBelongings {
  using TestBelongings::TestBelongings;
  RouletteDungeon& day() { return *live().rouletteDungeon; }
  int stones() {
    int sum = 0;
    for (int kind = 1; kind <= 5; kind++) sum += live().stoneInven->GetHaveCount(20001 + 100 * kind);
    return sum;
  }
};

/// Draws, saves that with a coin to count it by, and is paid: one of the first stone each time.
[[noreturn]] void fightUntilKilled(const std::filesystem::path& player, int report) {
  Winner game(player);
  for (int battles = 1;; battles++) {
    game.day().BeginDay();
    game.day().StoneRouletteResult = 211;
    game.purse(REWARD_TYPE::GOLD).AddCost(1, true);
    game.save();
    if (write(report, &battles, sizeof battles) != sizeof battles) _exit(1);
    game.day().BookBattle(0);
    game.frames(4);
  }
}

TEST(KilledStoneResult, StonesAndAnEmptyRollOrNeither) {
  cloud::TestFolder player;
  Random random(29);
  int kills = std::getenv("KILLS") ? std::atoi(std::getenv("KILLS")) : 10, stones = 0, coins = 0, paid = 0;
  for (int round = 0; round < kills; round++) {
    int battles = random.range(1, 12), delay = random.range(0, 3000);
    killedAmid(0, battles, delay, [&](int report) { fightUntilKilled(player.path, report); });
    Winner after(player.path);
    ASSERT_TRUE(Account::isSetInst());
    int won = after.stones() - std::exchange(stones, after.stones()),
        now = after.purse(REWARD_TYPE::GOLD).Value().ToInt();
    int drawn = now - std::exchange(coins, now);
    EXPECT_EQ(won, drawn - (after.day().StoneRouletteResult != 0)) << "round " << round;
    paid += won > 0;
  }
  EXPECT_GT(paid, 0) << "nobody was ever paid: nothing was tested";
}

}  // namespace
