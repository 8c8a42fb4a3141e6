#pragma once
#include "game/shop/points/PointShops.h"

/// What the badges of the capsule kingdom buy.
class QX_CKShop : public PointShopPanel {
 public:
  QX_CKShop() : PointShopPanel({TabItemList::CK_Gem, TabItemList::CK_Shop_Costume}, TabItemList::CK_Gem) {}

 protected:
  void ShowBalances() override { ShowBalance(*nsfPointLabel, REWARD_TYPE::NSF_Badge); }

 private:
  LINK(Label, nsfPointLabel);
};
