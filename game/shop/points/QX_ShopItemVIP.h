#pragma once
#include "game/core/events/GameEventHandler.h"
#include "game/shop/shelves/QX_BuyItemBtn.h"

/// A product of a shop for points.
class QX_ShopItemVIP : public GameEventHandler {
 public:
  void SetItem(const Excel::ShopInfo* info);
  void OnClickBuy();

  void created() override;
  void update() override;  ///< only while a limit returns
  std::vector<GameEventType> EventList() override { return {GameEventType::REFRESH_SHOP_ITEM}; }
  void HandleGameEvent(GameEvent&) override {
    if (active()) SetItem(product);
  }

 private:
  void InitializeItem();
  void ShowPicture();
  void ShowLimit();
  void ShowCount();

  LINK(Label, itemTitleLabel);
  LINK(Label, itemCountLabel);
  LINK(Arrangement, starGrid);
  LINKS(Node, starObj);
  LINK(Sprite, containerSprite);
  LINK(Sprite, costumeSprite);
  LINK(Sprite, goodsSprite);
  LINK(Node, skillObj);
  LINK(Sprite, skillSprite);
  LINK(Sprite, rightSprite);
  LINK(Sprite, backEffectSprite);
  LINK(Label, itemLimitLabel);
  LINK(QX_BuyItemBtn, confirmBtn);
  SETTING(std::string, purple, "Bg_ShopVip");
  SETTING(std::string, blue, "Bg_ShopVipCostume");

  const Excel::ShopInfo* product = nullptr;
  std::int64_t cooldownTime = 0;  // when the limit returns
};

namespace PointShop {
/// What a product costs, or that the player has the costume already.
void ShowPrice(QX_BuyItemBtn& button, const Excel::ShopInfo& product);
/// Opens the confirmation of a product, or tells for whom it is.
void Buy(const Excel::ShopInfo& product);
}  // namespace PointShop
