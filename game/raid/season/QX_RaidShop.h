#pragma once
#include <array>
#include <string>

#include "engine/widgets/Sprite.h"
#include "game/shop/points/PointShops.h"
#include "game/shop/points/QX_ShopVIPCostume.h"

/// How a costume's tab looks: its colours, and its badge.
struct RaidCostumeLook {
  Color top, bottom, stats;
  std::string badge;
};
bool readSetting(std::string_view text, RaidCostumeLook& look);  ///< "#RRGGBB #RRGGBB #RRGGBB Badge"

class QX_RaidShopCostume : public QX_ShopVIPCostume {
 public:
  void SetImage(TabItemList type) override;

 private:
  LINK(Sprite, LeftTitle);
  LINK(Sprite, StatTitle);
  LINK(Sprite, CharaterIcon);
  LINK(Sprite, CharaterIconBG);
  LINK(Label, LB_CostumeName);
  LINK(Label, LB_StatInfo);
  LINK(Label, LB_CostumeDecTop);
  LINK(Label, LB_CostumeDecBottom);
  SETTING(RaidCostumeLook, look1, {});
  SETTING(RaidCostumeLook, look2, {});
  SETTING(RaidCostumeLook, look3, {});
};

/// What raid coins buy. It always opens with its products.
class QX_RaidShop : public PointShopPanel {
 public:
  QX_RaidShop();
  void EndPanel() override;

 protected:
  void ShowBalances() override;
  bool OpensOnLastTab() const override { return false; }

 private:
  LINK(Label, LB_Cost);
};
