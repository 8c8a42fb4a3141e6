// Real processes that win lists of rewards, and are killed at any moment.
#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/frame/TestKill.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/Season2SkillCard.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/characters/collections/weapons/StoneInven.h"

namespace {

using enum REWARD_TYPE;

// A game on a player's folder that can win one fixed list and count what has arrived. The list
// holds one of each of seven kinds, which are read back from different parts of the account. After
// n whole lists each number in won() is therefore n, and numbers that differ show a list that was
// kept in part.
struct Winner : TestBelongings {
  using TestBelongings::TestBelongings;

  void win() {
    std::vector<RewardItem> list;
    for (auto [type, id] : {std::pair(GOLD, 0),
                            {WEAPON, 1005},
                            {CONVER_STONE, 20101},
                            {ARMS_BOX, 1},
                            {PartyPassive_Piece, 1},
                            {ACCESSORY_COST, 1},
                            {S2_SKILL_CARD, 100003}})
      list.emplace_back(int(type), id, 1);
    RewardAddControl::ApplyRewardList(list);
  }
  /// How often each part of the account has won.
  std::vector<int> won() {
    auto* shards = live().accountSkill->TryGetValue(1);
    auto& boxes = *live().boxInven;
    // Before the first list is kept there may be no box and no shards; both then count as 0.
    return {purse(GOLD).Value().ToInt(),
            live().weaponInven->GetHaveWeaponCount(1005),
            live().stoneInven->GetHaveCount(20101),
            boxes.begin() == boxes.end() ? 0 : boxes.begin()->second.nowValue,
            shards ? shards->ToInt() : 0,
            live().Accessory->GetHaveMoney(1),
            live().s2SkillCard->GetHaveCount(100003).ToInt()};
  }
};

/// Reports each list, and saves now and then.
[[noreturn]] void winUntilKilled(const std::filesystem::path& player, int report) {
  Winner game(player);
  // Goes on from what the loaded account holds: with 4 lists kept, the next one is the fifth.
  for (int lists = game.won()[0] + 1;; lists++) {
    game.win();
    // The save is not waited for, so the kill can fall before, during or after it.
    if (lists % 3 == 0) game.live().UpdateDataForceAsync().forget();
    // The report follows the win, so a kill between the two leaves one list more than was
    // reported.
    if (write(report, &lists, sizeof lists) != sizeof lists) _exit(1);
    game.frames();
  }
}

// The rounds share one folder, so each starts from what the last kill has left. The numbers drawn
// come from a fixed seed, while the exact moment of a kill still depends on the machine.
TEST(KilledGrant, AListIsThereAsAWholeOrNotAtAll) {
  cloud::TestFolder player;
  Random random(23);
  // Ten rounds, unless the environment variable KILLS asks for another number.
  int kills = std::getenv("KILLS") ? std::atoi(std::getenv("KILLS")) : 10, before = 0, kept = 0;
  for (int round = 0; round < kills; round++) {
    int wins = random.range(1, 30), delay = random.range(0, 3000);
    int lists = killedAmid(0, wins, delay, [&](int report) { winUntilKilled(player.path, report); });

    Winner after(player.path);
    ASSERT_TRUE(Account::isSetInst());
    std::vector<int> won = after.won();
    EXPECT_THAT(won, testing::Each(won[0]));
    // What an earlier round found saved must not be lost again.
    EXPECT_GE(won[0], before);
    EXPECT_LE(won[0], lists + 1);
    // The exchange hands back the old number and stores the new one, so kept counts the rounds in
    // which a save has brought progress.
    kept += won[0] != std::exchange(before, won[0]);
  }
  EXPECT_GT(kept, 0) << "no save was ever quick enough: nothing was tested";
}

}  // namespace
