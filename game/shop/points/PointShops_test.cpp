#include "game/shop/points/PointShops.h"

#include <gtest/gtest.h>

#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/shop/TestShops.h"

namespace {

struct PointShops : testing::Test, TestShops {};

TEST_F(PointShops, KnowTheNewBalanceWhenTheyOpenAgain) {
  struct Case {
    UI_PANEL shop;
    REWARD_TYPE currency;
    std::string button, label;
  };
  for (auto& [shop, currency, button, label] :
       {Case{UI_PANEL::QX_VIPShop, REWARD_TYPE::VIP_POINT, "00001_0000004001/confirmBtn", "vipPointLabel"},
        Case{UI_PANEL::QX_GuildShop, REWARD_TYPE::GUILD_COIN, "00001_0000006001/confirmBtn", "nsfPointLabel"},
        Case{UI_PANEL::QX_InfShop, REWARD_TYPE::INFINITY_COIN, "00001_0000008001/confirmBtn", "nsfPointLabel"}}) {
    open(shop);
    close(shop);
    give(currency, 100);
    open(shop);
    EXPECT_EQ(textOf(label), "100") << nameOf(shop);
    EXPECT_TRUE(canPress(button)) << nameOf(shop);
    close(shop);
  }
  EXPECT_EQ(errors(), std::vector<std::string>());
}

TEST_F(PointShops, LeaveTheShopBelowOnItsTab) {
  open(UI_PANEL::QX_ShopPanel, {TabItemList::Shop_Gem});
  std::string product = textOf("PriceLabel");
  open(UI_PANEL::QX_VIPShop);
  pressAndWait("Tickets");
  close(UI_PANEL::QX_VIPShop);
  EXPECT_EQ(textOf("PriceLabel"), product);
  open(UI_PANEL::QX_VIPShop);
  EXPECT_FALSE(findShown(world, "00001_0000004011/confirmBtn").empty()) << "tickets, as he left it";
}

TEST_F(PointShops, SellACostumeOnce) {
  give(REWARD_TYPE::VIP_POINT, 1000);
  open(UI_PANEL::QX_VIPShop);
  pressAndWait("Costume");
  buy("costumeTable/confirmBtn");
  EXPECT_TRUE(live().costumeMap->ContainsKey(10013));
  EXPECT_EQ(has(REWARD_TYPE::VIP_POINT), 700);
  EXPECT_FALSE(canPress("costumeTable/confirmBtn"));
  EXPECT_EQ(errors(), std::vector<std::string>());
}

}  // namespace
