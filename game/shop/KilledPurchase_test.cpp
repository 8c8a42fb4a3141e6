// Real processes that earn, spend, and are killed while the save after a purchase runs.
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>

#include "game/account/cloud/TestCloudGame.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"

namespace {

constexpr int price = 10, seconds = 60, boost = 60;

struct Customer : TestCloudGame {
  explicit Customer(const std::filesystem::path& player) : TestCloudGame({}, player) {
    signIn();
    wait(manager().GetUserDB());
  }
  PriceAsset& diamonds() { return Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND); }
  /// All that was ever bought: each time a ticket and a minute of a boost.
  void buy() {
    diamonds().AddCost(3, true);
    diamonds().Calculator(price);
    Account::Inst->ticket->DungeonTicket().AddTicket(1);
    auto& shops = *Account::Inst->shops;
    if (auto* owned = shops.TryGetValue(boost))
      owned->apendNewTime(seconds);
    else
      shops.Add(boost, seconds);
  }
  int tickets() { return Account::Inst->ticket->DungeonTicket().Count() - 5; }
};

/// Buys many times, and reports when it has asked for the save.
[[noreturn]] void shopUntilKilled(const std::filesystem::path& player, int purchases, int report) {
  Customer game(player);
  for (;; purchases = 1) {
    for (int i = 0; i < purchases; i++) game.buy();
    GameEventSubject::SendGameEvent(GameEventType::FirebaseData_ForceUpdate_ShowBoxOpenResult);
    if (write(report, &purchases, sizeof purchases) != sizeof purchases) _exit(1);
    game.frames(3);
  }
}

TEST(KilledPurchase, WhatWasPaidAndItsGoodsAreThereTogetherOrNeitherIs) {
  cloud::TestFolder player;
  Random random(17);
  int kills = std::getenv("KILLS") ? std::atoi(std::getenv("KILLS")) : 10, changed = 0, before = 0;
  for (int round = 0; round < kills; round++) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    int purchases = random.range(1, 60), asked = 0;
    pid_t child = fork();
    if (child == 0) shopUntilKilled(player.path, purchases, ends[1]);
    close(ends[1]);
    ASSERT_EQ(read(ends[0], &asked, sizeof asked), ssize_t(sizeof asked));
    usleep(useconds_t(random.range(0, 3000)));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    close(ends[0]);

    Customer after(player.path);
    ASSERT_TRUE(Account::isSetInst());
    int bought = after.tickets();
    EXPECT_EQ(after.diamonds().Value(), bought * (3 - price));
    ShopBuff* owned = Account::Inst->shops->TryGetValue(boost);
    EXPECT_EQ(owned ? (owned->TTL - TimeControl::Secs() + seconds - 1) / seconds : 0, bought);
    EXPECT_GE(bought, before);
    changed += bought != std::exchange(before, bought);
  }
  RecordProperty("saved", changed);
  EXPECT_GT(changed, 0) << "no save was ever quick enough: nothing was tested";
}

}  // namespace
