#pragma once
// The main shop: tabs above, categories on the left, and a card for each product. It comes back as it was left. It may
// be opened with a tab and a category.
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/OrderedMap.h"
#include "game/core/time/DateTime.h"
#include "game/shop/assetbar/QX_PriceAssetList.h"
#include "game/shop/mileage/QX_ShopMileage.h"
#include "game/shop/shelves/QX_ShopItemList.h"
#include "game/shop/shelves/QX_ShopLeftTap.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

class QX_ShopPanel : public BasePanel {
 public:
  QX_ShopPanel();
  void SetLeftTapList(TabItemList tab);
  void OnClickVIPShop();
  CLICK(QX_ShopPanel, OnClickVIPShop);

  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;
  bool ignoreVolumeDown() const override { return true; }
  void OnDestroyed() override { copyObjList.clear(); }

 private:
  void ChooseTab(const PanelData& data);
  void ShowProducts();
  Routine SendTabAgain();

  LINK(QX_Game_TabList, tabList);
  LINK(QX_ShopLeftTap, originItem);
  LINK(Arrangement, LeftGrid);
  LINK(ScrollView, LeftScrollView);
  LINK(QX_ShopItemList, shopItemList);
  LINK(QX_PriceAssetList, priceAssetList);
  LINK_OPTIONAL(QX_ShopMileage, mileageBanner);
  LINKS(Node, particles);  ///< what moves by itself; another panel over the shop may hide it

  bool FirstCall = false;
  DateTime day;  ///< that the shelves are of
  TabItemList LastSelectTab{17};
  OrderedMap<TabItemList, ShopLeftTap> LastSelectLeftTap;
  std::vector<Ref<QX_ShopLeftTap>> copyObjList;
};
