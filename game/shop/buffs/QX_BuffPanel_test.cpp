#include "game/shop/buffs/QX_BuffPanel.h"

#include <gtest/gtest.h>

#include "game/core/events/GameEventSubject.h"
#include "game/shop/ShopBuff.h"
#include "game/shop/TestShops.h"
#include "game/stage/TurboMode.h"

namespace {

struct BuffPanel : testing::Test, TestShops {
  BuffPanel() { give(REWARD_TYPE::DIAMOND, 5000); }
  static std::string card(int place) { return fmt::format("originItem_{:03}/", place); }
};

TEST_F(BuffPanel, SellsHalfHoursThatAddUpAndWhatIsForEverOnce) {
  open(UI_PANEL::QX_BuffPanel);
  buy(card(1) + "confirmBtn");
  const ShopBuff* speed = live().shops->TryGetValue(11);
  ASSERT_TRUE(speed);
  std::int64_t end = speed->TTL;
  buy(card(1) + "confirmBtn");
  EXPECT_EQ(live().shops->TryGetValue(11)->TTL, end + 1800);
  EXPECT_TRUE(canPress(card(1) + "confirmBtn"));
  buy(card(5) + "confirmBtn");
  EXPECT_FALSE(canPress(card(5) + "confirmBtn")) << "skills by themselves are his";
  EXPECT_EQ(has(REWARD_TYPE::DIAMOND), 5000 - 2 * 150 - 300);
  EXPECT_EQ(errors(), std::vector<std::string>());
}

TEST_F(BuffPanel, KeepsItsOrderAfterALookAtTheTurbo) {
  open(UI_PANEL::QX_BuffPanel);
  Vec2 before = placeOf(card(0) + "confirmBtn");
  for (TabItemList tab : {TabItemList::BUFFSHOP_TURBOMODE, TabItemList::BUFFSHOP_DIAMOND}) {
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(tab));
    run(0.3);
  }
  EXPECT_EQ(placeOf(card(0) + "confirmBtn"), before);
}

TEST_F(BuffPanel, TheTurboForEverCanBeRaised) {
  open(UI_PANEL::QX_BuffPanel, {TabItemList::BUFFSHOP_TURBOMODE});
  buy(card(1) + "confirmBtn");
  ASSERT_TRUE(live().turboMode->IsUnlimited());
  double first = *live().turboMode->TryGetValue(ShopBuff::TIME_SCALE);
  for (int level = 1; level <= 5; level++) {
    buy(card(0) + "confirmBtn", UI_PANEL::QX_BuyTurboInfoPanel);
    ASSERT_TRUE(isOpen(UI_PANEL::QX_TurboBuyResult));
    double speed = first + 0.05 * level;
    EXPECT_NEAR(*live().turboMode->TryGetValue(ShopBuff::TIME_SCALE), speed, 1e-5);
    EXPECT_NE(textOf("InfoLabel").find(fmt::format("+{:.0f}%", (speed - 1) * 100)), std::string::npos)
        << textOf("InfoLabel");
    close(UI_PANEL::QX_TurboBuyResult);
  }
  EXPECT_FALSE(canPress(card(0) + "confirmBtn"));
  EXPECT_TRUE(canPress(card(1) + "confirmBtn"));
  EXPECT_EQ(errors(), std::vector<std::string>());
}

}  // namespace
