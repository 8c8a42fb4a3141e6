#include "game/shop/mileage/QX_ShopMileage.h"

#include <gtest/gtest.h>

#include "game/core/events/GameEventSubject.h"
#include "game/shop/TestShops.h"
#include "game/shop/mileage/MileageManager.h"

namespace {

struct ShopMileage : testing::Test, TestShops {
  MileageManager& tracks() { return *live().mileage; }
};

TEST_F(ShopMileage, BetterBoxesComeWithTheirTrack) {
  give(REWARD_TYPE::DIAMOND, 900);
  for (int shown : {2, 2, 3}) {
    live().shopBoxMap->BuyItemRewardGet(Excel::ShopType::normalShop,
                                        1310 + tracks().ShownLevel(MileageManager::BoxLevel));
    EXPECT_EQ(tracks().ShownLevel(MileageManager::BoxLevel), shown);
  }
  EXPECT_EQ(has(REWARD_TYPE::GOTCHA_MILEAGE_POINT), 33);
  EXPECT_EQ(has(REWARD_TYPE::VIP_POINT), 90);
  for (UI_PANEL goods : {UI_PANEL::QX_RewardGetPanel, UI_PANEL::QX_RewardReceivePanel})
    if (isOpen(goods)) close(goods);
  open(UI_PANEL::QX_ShopPanel, {TabItemList::Shop_Package, int(ShopLeftTap::Gacha)});
  pressAndWait("mileageBanner/view/confirmBtn");
  EXPECT_EQ(textOf("levelLabel"), "Level 3");
  pressAndWait("OnClickRight"), pressAndWait("OnClickRight");
  EXPECT_EQ(textOf("levelLabel"), "Level 5");
  EXPECT_TRUE(findShown(world, "OnClickRight").empty());
  EXPECT_EQ(errors(), std::vector<std::string>());
}

TEST_F(ShopMileage, AShelfKeepsItsTrackWhileOthersAreLookedAt) {
  auto title = [&] { return textOf("mileageBanner/view/titleLb"); };
  open(UI_PANEL::QX_ShopPanel, {TabItemList::Shop_Package, int(ShopLeftTap::Gacha)});
  const std::string boxes = title();
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(TabItemList::Shop_Gem));
  GameEventSubject::SendGameEvent(GameEventType::SHOP_TAP_LEFT, int(ShopLeftTap::Upgrade));
  ASSERT_NE(title(), boxes);
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(TabItemList::Shop_Package));
  EXPECT_EQ(title(), boxes);
}

TEST_F(ShopMileage, ALevelPaysItsOwnRewardOnce) {
  open(UI_PANEL::QX_ShopPanel, {TabItemList::Shop_Gem});
  tracks().AddPoint(101, 99);
  EXPECT_TRUE(findShown(world, "mileageBanner/view/confirmBtn").empty());
  tracks().AddPoint(101, 201);
  run(0.1);
  pressAndWait("mileageBanner/view/confirmBtn");
  EXPECT_EQ(has(REWARD_TYPE::STONE), 1000);
  EXPECT_EQ(has(REWARD_TYPE::DICE_COIN), 0);
  close(UI_PANEL::QX_RewardGetPanel);
  pressAndWait("mileageBanner/view/confirmBtn");
  EXPECT_EQ(has(REWARD_TYPE::DICE_COIN), 30);
  EXPECT_EQ(tracks().GetMileage(101).level, 2);
  EXPECT_EQ(tracks().GetMileage(101).GetDisLevelPoint(), 0);
}

}  // namespace
