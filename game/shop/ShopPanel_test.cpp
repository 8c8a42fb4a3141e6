/*
 * Plays the shop as a player would: opens shelves, presses cards and buttons, lets the screen run,
 * and then reads balances, purchase records and the cards that show. The fixture sets up the game
 * manager, the clock and a new account before each test. Some tests call the purchase records
 * directly to reach a state quickly and look at the panel afterwards. Checks made without a run in
 * between test what must hold at once, the others what the panel does by itself.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/mileage/MileageManager.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/shelves/QX_BuyItemBtn.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/ui/TestPanels.h"

namespace {

// Product ids. The id after a box's is the same box one level higher, such as 1302 after 1301.
constexpr int oneBox = 1301, present = 1001;

struct ShopScreen : testing::Test, TestPanels, ShippedSheets {
  // As a member it is destroyed before the base classes, so the account is gone before the screen
  // and the sheets are.
  std::optional<TestAccount> account;
  ShopScreen() {
    // The order counts: the account comes last because parts of it, such as the tickets, take the
    // present moment when they are made.
    world.make("application").add<GameManager>();
    TimeControl::SetServerTime(1767236400);  // 2026-01-01 12:00 on the game's calendar
    account.emplace();
  }
  // Starts at 0 in a new account, so the tests below can reckon with just what they add.
  PriceAsset& diamonds() { return Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND); }
  ShopBoxMap& records() { return *Account::Inst->shopBoxMap; }
  void open(TabItemList tab, ShopLeftTap category) {
    ui().ShowPanel(UI_PANEL::QX_ShopPanel, {tab, category});
    run(0.3);
  }
  // Asks for one product directly, without its card. The shelf need not be open for this.
  void ask(int product) { ui().ShowPanel(UI_PANEL::QX_BuyItemInfoPanel, {product, 0}), run(0.3); }
  /// Past the cards to all that was in the box.
  void lookInside() { click("skipBtn"), run(2); }
  /// The card of a product, if it shows.
  Node* card(int id) {
    // Names end in an underscore and the id padded to ten digits, as in _0000001301. Null when no
    // button's parent has such a name, which the tests use to say that a product is not on the
    // shelf.
    Node* found = nullptr;
    for (auto& button : ui().GetComponetPanel<BasePanel>(UI_PANEL::QX_ShopPanel)->node().findAll<QX_BuyItemBtn>(false))
      if (Node* above = button->node().parent(); above->name().ends_with(fmt::format("_{:010}", id))) found = above;
    return found;
  }
};

TEST_F(ShopScreen, ABoxIsBoughtFromItsCardAndOnceMoreFromItsResult) {
  RewardAddControl::ApplyRewardItem({int(REWARD_TYPE::CHARACTER), 1001, 1});  // boxes hold weapons of his heroes
  // A box costs 30 diamonds, so 65 pay for two: 35 are left after the first and 5 after the
  // second.
  diamonds().AddCost(65, true);
  open(TabItemList::Shop_Package, ShopLeftTap::Gacha);
  ASSERT_TRUE(card(oneBox));
  EXPECT_FALSE(card(oneBox + 1)) << "boxes of the next level wait";
  ask(oneBox);
  click("confirmBtn");
  EXPECT_EQ(diamonds().Value(), 35);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_BuyItemInfoPanel));
  run(0.5);
  lookInside();
  // The second purchase starts from the result and asks no question again.
  click("buyConfirmBtn");
  run(0.5);
  EXPECT_EQ(diamonds().Value(), 5);
  EXPECT_EQ(records().TryGetValue(oneBox)->count, 2);
  ASSERT_TRUE(isOpen(UI_PANEL::QX_RewardReceivePanel));
  lookInside();
  EXPECT_EQ(textOf("buyConfirmBtn"), "") << "there are not enough diamonds for a third one";
}

TEST_F(ShopScreen, TheLastTapThroughTheCardsBuysNoSecondBox) {
  RewardAddControl::ApplyRewardItem({int(REWARD_TYPE::CHARACTER), 1001, 1});
  // Exactly two boxes' worth, so a purchase by mistake would show as 0 at the first check.
  diamonds().AddCost(60, true);
  ask(oneBox);
  click("confirmBtn");
  run(0.5);
  // Waits for the very frame at which the button appears, because the time until a press counts is
  // measured from there.
  click("skipBtn");
  while (findShown(world, "buyConfirmBtn").empty()) frames();
  run(0.5);
  // This press comes one run(0.5) after the button has appeared and must be ignored: the balance
  // stays at 30. The next one comes after three such runs and buys, which leaves 0.
  click("buyConfirmBtn");
  run(0.5);
  EXPECT_EQ(diamonds().Value(), 30);
  run(0.5);
  click("buyConfirmBtn");
  run(0.5);
  EXPECT_EQ(diamonds().Value(), 0);
}

TEST_F(ShopScreen, TheShelfFollowsTheLevelOfItsBoxes) {
  open(TabItemList::Shop_Package, ShopLeftTap::Gacha);
  ASSERT_TRUE(card(oneBox));
  ASSERT_TRUE(card(oneBox)->activeSelf());
  // Ten points reach the next level. No run follows, so the open shelf has to exchange its cards
  // as soon as the points are added.
  Account::Inst->mileage->AddPoint(MileageManager::BoxLevel, 10);
  EXPECT_FALSE(card(oneBox));
  EXPECT_TRUE(card(oneBox + 1));
}

TEST_F(ShopScreen, OnceMoreOpensABoxOfTheNewLevel) {
  // Buying this product once lifts the box level, so the repeat must be booked under 1312 and
  // leave the count of 1311 at 1.
  constexpr int eleven = 1311;
  RewardAddControl::ApplyRewardItem({int(REWARD_TYPE::CHARACTER), 1001, 1});
  diamonds().AddCost(600, true);
  open(TabItemList::Shop_Package, ShopLeftTap::Gacha);
  ask(eleven);
  click("confirmBtn");
  run(0.5);
  lookInside();
  click("buyConfirmBtn");
  run(0.5);
  EXPECT_EQ(records().TryGetValue(eleven)->count, 1);
  ASSERT_TRUE(records().TryGetValue(eleven + 1));
  EXPECT_EQ(records().TryGetValue(eleven + 1)->count, 1);
}

TEST_F(ShopScreen, ATakenGiftCountsDownUntilMidnight) {
  open(TabItemList::Shop_Package, ShopLeftTap(17));
  // Taken before the gift, as a number to compare with: the test does not depend on how many gifts
  // the sheets hold.
  int gifts = records().GiftsToTake(TabItemList::Shop_Package);
  ask(present);
  // Ten presses with no run between them must give the gift once: 20 diamonds, and one gift fewer
  // to take.
  for (int press = 0; press < 10; press++)
    ui().GetComponetPanel<BasePanel>(UI_PANEL::QX_BuyItemInfoPanel)->node().find<QX_BuyItemBtn>()->OnClick();
  run(0.5);
  EXPECT_EQ(diamonds().Value(), 20);
  EXPECT_EQ(records().GiftsToTake(TabItemList::Shop_Package), gifts - 1);
  // Kept across midnight on purpose: the same button has to become usable again while the shelf
  // stays open.
  auto* button = card(present)->find<QX_BuyItemBtn>();
  EXPECT_FALSE(button->IsEnable());
  // From noon, twelve hours lead exactly to midnight.
  TimeControl::SetServerTime(TimeControl::CurTime + 12 * 3600);
  run(0.2);
  EXPECT_TRUE(button->IsEnable());
  EXPECT_EQ(records().GiftsToTake(TabItemList::Shop_Package), gifts);
}

TEST_F(ShopScreen, ANewDayIsSeenFromOutsideAndBeforeOpenShelves) {
  constexpr int sack = 1501;
  int gifts = records().GiftsToTake(TabItemList::Shop_Package);
  // Goes past the panels, so the shop is still closed when the gift and the four sacks are taken.
  records().BuyItemRewardGet(Excel::ShopType::normalShop, present);
  diamonds().AddCost(1000, true);
  for (int i = 0; i < 4; i++) records().BuyItemRewardGet(Excel::ShopType::normalShop, sack);
  // The purchases may have opened these to show the goods. They are closed before the shelf is
  // looked at.
  for (UI_PANEL goods : {UI_PANEL::QX_RewardGetPanel, UI_PANEL::QX_RewardReceivePanel}) ui().EndPanel(goods);
  // The card is looked up anew at each call, so a shelf that was rebuilt in the meantime does no
  // harm.
  auto price = [&] { return textOf(card(sack)->name() + "/confirmBtn"); };
  open(TabItemList::Shop_Gem, ShopLeftTap::Upgrade);
  EXPECT_EQ(price(), "60");
  TimeControl::SetServerTime(TimeControl::CurTime + 12 * 3600);
  // Checked before any run, so the count itself has to notice the new day. The price on the open
  // shelf may take a run to follow: from 60 after four purchases back to 20.
  EXPECT_EQ(records().GiftsToTake(TabItemList::Shop_Package), gifts) << "nobody has looked at the gifts yet";
  run(0.2);
  EXPECT_EQ(price(), "20");
}

TEST_F(ShopScreen, AQuestionSaysWhatComesWithItsNumbers) {
  constexpr int sack = 1501, stones = 1511, pieces = 1516, supplies = 1612;
  // Closes the panel again, so each text comes from a question that was newly opened.
  auto says = [&](int product) {
    ask(product);
    std::string text = textOf("descLabel");
    ui().EndPanel(UI_PANEL::QX_BuyItemInfoPanel), run(0.2);
    return text;
  };
  EXPECT_THAT(says(stones), testing::HasSubstr("1,000"));
  EXPECT_THAT(says(pieces), testing::HasSubstr("10")) << "of whatever kind each of them is";
  EXPECT_THAT(says(supplies), testing::AllOf(testing::HasSubstr("1,000"), testing::HasSubstr("100")));

  std::string gold = says(sack);
  // With this switched on the same question must say more than before, so the lengths are compared
  // and not the wording.
  Account::Inst->characters->TryGetValue(1000)->SetAutoLevelUp(true);
  EXPECT_GT(says(sack).size(), gold.size()) << "he will have spent it at once";
}

TEST_F(ShopScreen, OnlyGiftsThatStandThereHaveADot) {
  constexpr int gifts[] = {1001, 1002, 1003}, whereTheRoadForks = 121;
  // Opens and closes the shop each time, so the dot is judged on a newly built panel.
  auto hasDot = [&] {
    open(TabItemList::Shop_Package, ShopLeftTap(17));
    bool isThere = !findShown(world, "17_17/notification").empty();
    ui().EndPanel(UI_PANEL::QX_ShopPanel), run(0.2);
    return isThere;
  };
  EXPECT_TRUE(hasDot());
  // With these three taken no dot may show. It comes back once the cleared stage reaches 121,
  // without a new day.
  for (int id : gifts) records().BuyItemRewardGet(Excel::ShopType::normalShop, id);
  for (UI_PANEL goods : {UI_PANEL::QX_RewardGetPanel, UI_PANEL::QX_RewardReceivePanel}) ui().EndPanel(goods);
  EXPECT_FALSE(hasDot()) << "the run mode's coins are for later";
  Account::Inst->loopStageNum->MaxClearStage = whereTheRoadForks;
  EXPECT_TRUE(hasDot());
}

TEST_F(ShopScreen, TheShelfClosesUpWhereAGiftIsGone) {
  constexpr int welcome = 1003, coins = 1406, whereTheRoadForks = 121;
  Account::Inst->loopStageNum->MaxClearStage = whereTheRoadForks;
  open(TabItemList::Shop_Package, ShopLeftTap(17));
  // Noted before the purchase, since the card cannot be found afterwards. The coins' card, which
  // stood further right, must then stand at this x.
  float place = card(welcome)->position().x;
  ASSERT_GT(card(coins)->position().x, place);
  ask(welcome);
  click("confirmBtn");
  run(0.5);
  EXPECT_FLOAT_EQ(card(coins)->position().x, place);
}

TEST_F(ShopScreen, SellsNothingForModesThatAreFarAwayAndComesBackAsItWasLeft) {
  constexpr int ticket = 1401, behindStage30 = 221;
  // At the start of the game this shelf has nothing to offer, and the panel shows another one.
  open(TabItemList::Shop_Gem, ShopLeftTap::Convenience);
  EXPECT_FALSE(card(ticket));
  EXPECT_TRUE(card(1501)) << "another shelf stands in for the empty one";
  EXPECT_EQ(records().GiftsToTake(TabItemList::Shop_Pvp), 0);
  ui().EndPanel(UI_PANEL::QX_ShopPanel);
  frames(2);
  Account::Inst->loopStageNum->MaxClearStage = behindStage30;
  open(TabItemList::Shop_Gem, ShopLeftTap::Convenience);
  ui().EndPanel(UI_PANEL::QX_ShopPanel);
  frames(2);
  // Opened without a tab or category, so the panel has to remember the shelf of the last visit.
  ui().ShowPanel(UI_PANEL::QX_ShopPanel);
  run(0.3);
  EXPECT_TRUE(card(ticket));
}

}  // namespace
