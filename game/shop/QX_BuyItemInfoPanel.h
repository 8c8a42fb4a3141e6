#pragma once
// Stands between a product and its purchase, in every shop: what it is, what it may hold, what it costs.
//
//   UICtrl::Inst->ShowPanel(UI_PANEL::QX_BuyItemInfoPanel, {productID, 0});     // of the main shop; 1: of the boosts
//   UICtrl::Inst->ShowPanel(UI_PANEL::QX_BuyItemInfoPanel, {product, 2});       // of a shop for points: its ShopInfo
//
// When it has closed, REFRESH_SHOP_ITEM tells all shops to draw their products anew.
#include "engine/widgets/controls/ScrollView.h"
#include "game/shop/shelves/QX_BuyItemBtn.h"
#include "game/shop/shelves/QX_BuyItemDesc.h"
#include "game/shop/shelves/QX_ShopMiniItem.h"
#include "game/ui/BasePanel.h"

namespace Excel {
enum class ShopType : int;
}

class QX_BuyItemInfoPanel : public BasePanel {
 public:
  void OnClick_Buy();
  /// The odds in place of the description, and back.
  void OnClickToggleInfoBtn();
  CLICK(QX_BuyItemInfoPanel, OnClickToggleInfoBtn);

  void created() override;
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override { showing++; }
  void EndPanel() override;
  bool ignoreVolumeDown() const override { return true; }
  void OnDestroyed() override { descList.clear(), CreateObj.clear(); }

 private:
  void BuyItemInterfaceSet(const Excel::ShopInfo& product);
  void BuyItemInterfaseSetVip(const Excel::ShopInfo& product);
  void BuyItemInterfaceSetBuff(const Excel::ShopInfo& product);
  void ShowProduct(const Excel::ShopInfo& product);
  void ShowContent(const Excel::ShopInfo& product);
  void ShowDescription(std::string text, Color color);
  void ShowGoods(std::string text, const Excel::ShopInfo& product);
  void ScrollToStart();
  Routine CloseSoon();

  LINK(Sprite, PriceIcon);
  LINK(Sprite, PriceBigIcon);
  LINK(Node, teamTicketObj);
  LINK(Sprite, teamTicketSprite);
  LINK(Label, PriceLabel);
  LINK(QX_BuyItemBtn, confirmBtn);
  LINK(Label, InfoDescLabel);
  LINK(ScrollView, scrollView);
  LINK(Arrangement, twoColumngrid);  ///< the odds,
  LINK(QX_BuyItemDesc, twoColumnDesc);
  LINK(Arrangement, descGrid);  ///< and the description
  LINK(Label, descLabel);
  LINK(QX_ShopMiniItem, originMiniItem);
  LINK(Node, itemScroll);
  LINK(Arrangement, itemList);
  LINK(Label, floatingCountLb);
  LINK(Node, toggleInfoBtn);
  LINK(Sprite, Product_Icon_LT);
  LINK(Sprite, Product_Icon_RB);
  LINK(Sprite, Product_Icon_BIG);
  LINK(Label, Product_Icon_calendar);
  LINK(Node, Product_icon5Obj);
  LINK(Sprite, Product_icon5Sprite);
  LINKS(Node, iconStarList);
  LINK(Arrangement, starGrid);
  LINK(Sprite, badgeIcon);
  LINK(Sprite, ChanceUpIcon);
  SETTING(Color, BaseColor, (Color{160 / 255.f, 238 / 255.f, 1, 1}));
  SETTING(Color, NewColor, (Color::white()));

  QX_BuyItemBtn::BuyType BuyType{};
  int BuyItemIndex = 0;
  Excel::ShopType ShopType{};
  bool useInfoToggle = false;
  int showing = 0;  // counts the openings: an ad may be answered after its panel shows something else
  QX_BuyItemDesc::List descList;
  QX_ShopMiniItem::List CreateObj;
};
