/*
 * Checks the wallet on a live test account, then the loading and the logs of a whole account
 * through a simulated cloud. `told` collects the events in their order, and `changed` says whether
 * a save was asked for since the last question. Amounts keep their fraction in memory but are
 * written as whole numbers, so the expected balances and stored texts can differ.
 */
#include "game/shop/PriceAssetList.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/value/Json.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/shop/TestPurse.h"

namespace {

using testing::ElementsAre;
using STATS = App::Enum::STATS;

struct Wallet : testing::Test, TestPurse {};

TEST_F(Wallet, EveryChangeIsSavedAndTold) {
  assets(REWARD_TYPE::DIAMOND).AddCost(100, false);
  EXPECT_TRUE(changed());
  EXPECT_TRUE(assets(REWARD_TYPE::DIAMOND).CheckCost(100));
  EXPECT_FALSE(assets(REWARD_TYPE::DIAMOND).CheckCost(101));
  assets(REWARD_TYPE::DIAMOND).Calculator(30);
  EXPECT_TRUE(changed());
  live().assets->SetAsset({int(REWARD_TYPE::GOLD), 0, 12.5});
  assets(REWARD_TYPE::KARMA).AddCost(10, true);
  EXPECT_EQ(assets(REWARD_TYPE::DIAMOND).Value(), 70);
  EXPECT_EQ(assets(REWARD_TYPE::GOLD).Value(), 12.5);
  EXPECT_EQ(assets(REWARD_TYPE::KARMA_ACCUM).Value(), 10);
  // Karma is told twice, for itself and then for KARMA_ACCUM, while CheckCost tells nothing.
  EXPECT_THAT(told, ElementsAre("DIAMOND", "DIAMOND", "gold", "karma", "KARMA_ACCUM"));

  // 100 were bought and 30 spent. Reset as earned, the totals are 30, 0 and 30, so the data no
  // longer show a purchase.
  assets(REWARD_TYPE::DIAMOND).ResetRemainingAmount(true);
  EXPECT_EQ(assets(REWARD_TYPE::DIAMOND).Value(), 0);
  EXPECT_EQ(toJson(live().assets->GetAllData()),
            R"({"DIAMOND":{"freeValue":"30","priceValue":"0","useValue":"30"},)"
            R"("GOLD":{"freeValue":"12","priceValue":"0","useValue":"0"},)"
            R"("KARMA":{"freeValue":"10","priceValue":"0","useValue":"0"},)"
            R"("KARMA_ACCUM":{"freeValue":"10","priceValue":"0","useValue":"0"}})");
}

TEST_F(Wallet, FirstApplesGrowByTheBonusOfTheAccount) {
  // Only apples that come in after the bonus grow: 100 + 100 * 1.25 = 225.
  assets(REWARD_TYPE::FirstApple).AddCost(100, true);
  live().AccountState.Set(STATS::AC_FIRST_APPLE_GET_UP, 0.25);
  assets(REWARD_TYPE::FirstApple).AddCost(100, true);
  assets(REWARD_TYPE::GOLD).AddCost(100, true);
  EXPECT_EQ(assets(REWARD_TYPE::FirstApple).Value(), 225);
  EXPECT_EQ(assets(REWARD_TYPE::GOLD).Value(), 100);
}

/// "No further level" costs -1: a screen that forgets to ask for it is heard of, but the game goes on.
TEST_F(Wallet, APriceBelowNothingIsReported) {
  PriceAsset& gold = assets(REWARD_TYPE::GOLD);
  // -1 is below the balance of 0 and so counts as covered. Paying it makes the spent total -1, and
  // the balance 0 - (-1) = 1.
  EXPECT_TRUE(gold.CheckCost(-1));
  gold.Calculator(-1);
  EXPECT_EQ(gold.Value(), 1);
  ASSERT_EQ(logged.size(), 1u);
  EXPECT_EQ(logged[0].level, log::Level::error);
}

TEST_F(Wallet, AStoredWalletLoadsWhateverItsFormIs) {
  // Amounts come as numbers or as texts, and a currency by its name or its number. An empty entry
  // still makes its currency, with a balance of 0.
  PriceAssetList loaded("assets", fromJson(R"({
    "GOLD": {"freeValue": 5, "priceValue": "7", "useValue": "2"},
    "4": {"freeValue": "123456789012345678901234567890"},
    "STONE": {"freeValue": 3.75},
    "KARMA": {},
    "MoonDust": {"freeValue": "99"}})")
                                      .map());
  EXPECT_EQ(loaded.Assets(REWARD_TYPE::GOLD).Value(), 10);
  EXPECT_EQ(loaded.Assets(REWARD_TYPE::DIAMOND).Value(), BigIntegerExtend("123456789012345678901234567890"));
  EXPECT_EQ(loaded.Assets(REWARD_TYPE::STONE).Value(), 3.75);
  // These are GOLD, DIAMOND, STONE and KARMA. The lines above ask only for stored currencies,
  // since Assets would add any other and change the count.
  EXPECT_EQ(loaded.Data().size(), 4u);  // nobody can own what the game does not know
  // An amount that is no number makes the load fail instead of counting as 0.
  EXPECT_THROW(PriceAssetList("assets", fromJson(R"({"GOLD": {"freeValue": "lots"}})").map()), StoredFields::Error);
}

TEST_F(Wallet, LongBalancesAreShortened) {
  // The letter a stands for thousands and c for thousands of millions. Digits after the second
  // decimal are cut, not rounded: 99.999a is shown as 99.99a.
  struct {
    const char *balance, *bar, *counter;
  } cases[] = {{"0", "0", "0"},
               {"99999", "99,999", "99.99a"},
               {"100000", "100a", "100a"},
               {"999990000000", "999.99c", "999.99c"}};
  for (auto& [balance, bar, counter] : cases) {
    // Brings the balance back to 0, so that each case starts afresh.
    assets(REWARD_TYPE::GOLD).ResetRemainingAmount(true);
    assets(REWARD_TYPE::GOLD).AddCost(balance, true);
    EXPECT_EQ(live().assets->AssetsToDisplay(REWARD_TYPE::GOLD, false), bar);
    EXPECT_EQ(live().assets->AssetsToDisplay(REWARD_TYPE::GOLD, true), counter);
  }
}

/// By an older game, and by hand.
TEST(PurseLoad, AWholeAccountLoadsWhateverItsFormIs) {
  TestCloudGame game;
  game.signIn();
  // Stored before GetUserDB runs, so that it finds this account instead of beginning a new one.
  game.store(game.manager().Origin(), fromJson(R"({
               "accountLV": {"uid": "me"},
               "assets": {"GOLD": {"freeValue": 5}, "DIAMOND": {"priceValue": "7", "useValue": 2}, "MoonDust": {}},
               "shops": {"OnOff": {"AUTO_TOUCH": "0"}, "buffList": {"60": {"TTL": "99999999999"}}}})")
                                          .map());
  game.wait(game.manager().GetUserDB());
  ASSERT_TRUE(Account::isSetInst());
  Account& account = *Account::Inst;
  EXPECT_EQ(account.UID(), "me");
  EXPECT_EQ(account.assets->Assets(REWARD_TYPE::GOLD).Value(), 5);
  EXPECT_EQ(account.assets->Assets(REWARD_TYPE::DIAMOND).Value(), 5);
  EXPECT_TRUE(account.shops->TryGetValue(60)->IsRunning());
  // No tickets are stored above, so the account has the 5 of a new player.
  EXPECT_EQ(account.GetTicketCount(REWARD_TYPE::DUNGEON_TICKET), 5);
  EXPECT_EQ(game.popup(), "");
}

/// What support asks for: every VIP point and every raid ticket that came or went.
TEST(PurseLog, PointsAndRaidTicketsLeaveATrace) {
  TestCloudGame game;
  game.signIn();
  game.wait(game.manager().GetUserDB());
  Account& account = *Account::Inst;
  account.assets->Assets(REWARD_TYPE::VIP_POINT).AddCost(12.5, false);
  // Takes one of the 5 raid tickets, hence GetCount -1 and baseTicket 4. The 2 added next show up
  // in priceTicket, and the dungeon tickets leave no entry.
  account.TryUseTicket(REWARD_TYPE::Raid_Ticket);
  account.ticket->RaidTicket().AddTicket(2);
  account.ticket->DungeonTicket().AddTicket(2);
  // The points are logged without anyone waiting for the result, so some frames must pass before
  // the entries can be read.
  game.frames(10);
  auto entries = [&](const char* collection) {
    std::vector<std::string> texts;
    for (auto& document : game.wait(game.faults->documents().find(game.manager().Origin() + "/" + collection))) {
      Map fields = document.fields;
      // The two logs spell this field differently. It is set to 0 because the moment changes with
      // each run.
      for (const char* moment : {"time", "Time"})
        if (fields.contains(moment)) fields.set(moment, 0);
      texts.push_back(toJson(fields));
    }
    return texts;
  };
  EXPECT_THAT(entries("VIP_LOG"), ElementsAre(R"({"time":0,"count":"12"})"));
  EXPECT_THAT(entries("RAID_TICKET_LOG"),
              testing::UnorderedElementsAre(
                  R"({"GetCount":-1,"priceTicket":0,"baseTicket":4,"TotalUseTicket":1,"Time":0,"isPriceValue":false})",
                  R"({"GetCount":2,"priceTicket":2,"baseTicket":4,"TotalUseTicket":1,"Time":0,"isPriceValue":true})"));
}

}  // namespace
