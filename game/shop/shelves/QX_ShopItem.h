#pragma once
#include "game/core/events/GameEventHandler.h"
#include "game/shop/shelves/QX_BuyItemBtn.h"
#include "game/shop/shelves/QX_ShopMiniItem.h"

/// A product on the shelf of the main shop.
class QX_ShopItem : public Component {
 public:
  void SetItem(int index);
  void RefreshItem();  ///< draws it anew while it shows
  void SetHeight(float height) { mainSprite->setHeight(height - frame); }
  void OnClick_Buy();
  /// Some products are for those who have certain heroes, or who have not: anybody else is told so.
  static bool IsForPlayer(const Excel::ShopInfo& product);
  /// Whether a product hides itself, by its ProductHideCondition and what its buy button answers.
  static bool IsHidden(int condition, bool hides, int period);

  void created() override;
  void destroyed() override { CreateObj.clear(); }

 private:
  void ShowFrame();
  void ShowContent();
  void ShowOwned();

  LINK(Sprite, mainSprite);
  LINK(Sprite, seriseUISprite);
  LINK(QX_BuyItemBtn, confirmBtn);
  LINK(Sprite, PriceIcon);
  LINK(Sprite, PriceBigIcon);
  LINK(Label, PriceLabel);
  LINK(Label, PriceDescription);
  LINK(Sprite, Bg_Ribbon);
  LINK(Label, LB_Title);
  LINK(Label, productFlyCountLb);
  LINK(Sprite, badgeIcon);
  LINK(Sprite, box_effectSprite);
  LINK(Arrangement, itemList);
  LINK(QX_ShopMiniItem, originMiniItem);
  LINK(Sprite, Product_Right_Icon);
  LINK(Sprite, Product_Right_Icon2);
  LINK(Sprite, Product_Right_Icon3);
  LINK(Label, Product_Icon_calendar);
  LINK(Node, Product_Right_Obj5);
  LINK(Sprite, Prituct_Right_Sprite5);
  LINK(Sprite, ChanceUpIcon);
  LINK(Sprite, productCoverSprite);
  LINK(Sprite, edgeTexture);
  // Of offers that take turns, and of all others.
  SETTING(std::string, seriesSpriteName, "Bg_ShopSlot02");
  SETTING(std::string, defaultSpriteName, "Bg_ShopSlot");
  SETTING(Color, seriesColor, (Color{92 / 255.f, 62 / 255.f, 122 / 255.f, 1}));
  SETTING(Color, defaultColor, (Color{60 / 255.f, 77 / 255.f, 108 / 255.f, 1}));
  // The room for the description, alone and above a row of things.
  SETTING(float, descriptionHeight, 100);
  SETTING(float, descriptionAboveItems, 40);
  SETTING(float, frame, 10);  ///< around the background

  int SelectItemIndex = 0;
  const Excel::ShopInfo* SelectShopItem = nullptr;
  QX_ShopMiniItem::List CreateObj;
};

/// Draws its card anew after each purchase.
class QX_ShopItemRefresher : public GameEventHandler {
 public:
  void Initialize(QX_ShopItem& partner) { shopItem = &partner, UpdateAllInfo(); }
  std::vector<GameEventType> EventList() override { return {GameEventType::REFRESH_SHOP_ITEM}; }
  void HandleGameEvent(GameEvent&) override {
    if (shopItem) shopItem->RefreshItem();
  }

 private:
  Ref<QX_ShopItem> shopItem;
};
