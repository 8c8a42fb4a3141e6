// Real processes that earn, spend, and are killed while the save after a purchase runs.
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/device/Files.h"
#include "engine/frame/TestKill.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/Base64Zip.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ShopInfo.h"

namespace {

constexpr int price = 10, seconds = 60, boost = 60, weapon = 1002, hero = 1001;

// One run of the game on a player's folder. A later Customer on the same folder sees just what had
// been saved there.
struct Customer : TestCloudGame {
  explicit Customer(const std::filesystem::path& player) : TestCloudGame({}, player) {
    // The game's own, read once for all processes.
    static auto own = std::make_shared<Excel::SheetList>(
        fromJson(Base64Zip::UnZip(*readFile(programFolder() / "data/export"))).map());
    // Published before the sign-in, because the account looks up its boosts in these tables while
    // it loads.
    Excel::SheetList::Publish(own);
    signIn();
    wait(manager().GetUserDB());
  }
  static void give(REWARD_TYPE type, int count, int id = 0) {
    RewardAddControl::ApplyRewardItem({int(type), id, count});
  }
  static PriceAsset& diamonds() { return Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND); }
  /// Each time the same: what a diamond buys in every part of the account.
  static void buy() {
    // Each call changes the diamonds by 3 - 10 = -7. The balance goes below zero, as Calculator
    // does not ask whether the price is covered.
    give(REWARD_TYPE::DIAMOND, 3);
    diamonds().Calculator(price);
    give(REWARD_TYPE::DUNGEON_TICKET, 1);
    give(REWARD_TYPE::SHOP_BUFF, seconds, boost);
    give(REWARD_TYPE::WEAPON, 1, weapon);
    // The hero comes once and gains a level with each purchase, so after 4 purchases he is at
    // level 5.
    if (!Account::Inst->characters->ContainsKey(hero)) give(REWARD_TYPE::CHARACTER, 1, hero);
    Account::Inst->characters->TryGetValue(hero)->UpdateChracterlevel(1);
  }
};

/// Buys many times, asks for the save that follows a bought box, and reports every frame from then on.
[[noreturn]] void shopUntilKilled(const std::filesystem::path& player, int purchases, int report) {
  Customer game(player);
  for (int frame = 0;; frame++) {
    for (int i = 0; i < purchases; i++) game.buy();
    // Only the first frame buys a batch. Later ones add a single purchase, so each save has
    // something new to write.
    purchases = 1;
    GameEventSubject::SendGameEvent(GameEventType::FirebaseData_ForceUpdate_ShowBoxOpenResult);
    // Reported before the frame runs, so that a kill timed by the report can hit the save at work.
    // Apart from the kill, a failed write is the only way out of this loop.
    if (write(report, &frame, sizeof frame) != sizeof frame) _exit(1);
    game.frames();
  }
}

TEST(KilledPurchase, WhatWasPaidAndItsGoodsAreThereTogetherOrNeitherIs) {
  cloud::TestFolder player;
  Random random(17);
  int kills = std::getenv("KILLS") ? std::atoi(std::getenv("KILLS")) : 10, changed = 0, before = 0;
  for (int round = 0; round < kills; round++) {
    // Batch, frame and delay vary from round to round, so that the kills fall on different moments
    // of the save.
    int purchases = random.range(1, 60), frames = random.range(0, 12) + 1, delay = random.range(0, 1000);
    killedAmid(0, frames, delay, [&](int report) { shopUntilKilled(player.path, purchases, report); });

    Customer after(player.path);
    ASSERT_TRUE(Account::isSetInst());
    Account& account = *Account::Inst;
    // Without the 5 tickets that a new account starts with, the rest is the number of purchases,
    // against which every other part is measured.
    int bought = account.GetTicketCount(REWARD_TYPE::DUNGEON_TICKET) - 5;
    EXPECT_EQ(after.diamonds().Value(), bought * (3 - price));
    ShopBuff* owned = account.shops->TryGetValue(boost);
    // Rounded up, because some of the time has run off: with 3 bought and 177 seconds left, (177 +
    // 59) / 60 is 3.
    EXPECT_EQ(owned ? (owned->TTL - TimeControl::Secs() + seconds - 1) / seconds : 0, bought);
    Character* raised = account.characters->TryGetValue(hero);
    EXPECT_EQ(raised ? raised->Level - 1 : 0, bought);
    EXPECT_EQ(account.weaponInven->GetHaveWeaponCount(weapon), bought);
    EXPECT_GE(bought, before);
    // Counts the rounds that found a new state and keeps the number for the next round. If no save
    // ever got through, the checks above would all hold with 0 purchases.
    changed += bought != std::exchange(before, bought);
  }
  RecordProperty("saved", changed);
  EXPECT_GT(changed, 0) << "no save was ever quick enough: nothing was tested";
}

// A product for each way to pay: a gift, diamonds, gold and an ad.
constexpr int gift = 1001, dice = 1512, goldBox = 1521, stones = 1702;

[[noreturn]] void shopFromShelvesUntilKilled(const std::filesystem::path& player, int report) {
  Customer game(player);
  for (int frame = 0;; frame++) {
    Customer::give(REWARD_TYPE::DIAMOND, 20);
    Customer::give(REWARD_TYPE::GOLD, 2000);
    // The 20 diamonds of each frame pay for one purchase of dice, so the count of dice is also the
    // count of frames.
    for (int product : {gift, dice, goldBox, stones})
      Account::Inst->shopBoxMap->BuyItemRewardGet(Excel::ShopType::normalShop, product);
    if (write(report, &frame, sizeof frame) != sizeof frame) _exit(1);
    game.frames();
  }
}

TEST(KilledPurchase, BalanceBagAndCountOfTheShopAgree) {
  cloud::TestFolder player;
  Random random(23);
  int kills = std::getenv("KILLS") ? std::atoi(std::getenv("KILLS")) : 5;
  std::uint64_t last = 0;
  for (int round = 0; round < kills; round++) {
    killedAmid(0, random.range(1, 12), random.range(0, 1000),
               [&](int report) { shopFromShelvesUntilKilled(player.path, report); });
    Customer after(player.path);
    ASSERT_TRUE(Account::isSetInst());
    // A product that was never bought has no record and counts as 0.
    auto bought = [](int product) {
      auto* record = Account::Inst->shopBoxMap->TryGetValue(product);
      return record ? record->TotalBuyCount : 0;
    };
    auto has = [](REWARD_TYPE type) { return Account::Inst->assets->Assets(type).Value(); };
    // The dice use up what each frame gives, so only the 20 diamonds that come with a gift are
    // left.
    EXPECT_EQ(has(REWARD_TYPE::DIAMOND), 20 * bought(gift));
    EXPECT_EQ(has(REWARD_TYPE::DICE_COIN), 10 * bought(dice) + 2 * bought(gift));
    EXPECT_EQ(has(REWARD_TYPE::STONE), 300 * bought(stones) + 500 * bought(gift));
    // After 5 frames with 3 boxes, 2000 * (5 - 3) = 4000 gold are left.
    EXPECT_EQ(has(REWARD_TYPE::GOLD), 2000 * (bought(dice) - bought(goldBox))) << "three boxes a day";
    EXPECT_GE(bought(dice), last);
    last = bought(dice);
  }
  EXPECT_GT(last, 0u) << "no save was ever quick enough: nothing was tested";
}

}  // namespace
