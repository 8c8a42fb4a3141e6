#pragma once
#include "engine/widgets/controls/ScrollView.h"
#include "game/shop/shelves/QX_ShopItem.h"

/// The shelf: a card for each product of a category that is for this player, what can be bought first.
class QX_ShopItemList : public Component {
 public:
  void SetShopItem(const std::vector<int>& itemList);
  void ReSetPosition();
  void destroyed() override { shopItemList.clear(); }

 private:
  Routine ReSetPositionSoon();

  LINK(Arrangement, gridObj);
  LINK(ScrollView, ItemScrollView);
  LINK(QX_ShopItem, originItem);
  LINK_OPTIONAL(Node, NothingHere);  ///< shows while no product does
  std::vector<Ref<QX_ShopItem>> shopItemList;
  std::vector<int> shown;  // the products of the last call
  RoutineHandle settling;
};
