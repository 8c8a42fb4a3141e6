#pragma once
#include "game/core/Prelude.h"
#include "game/ui/lists/TabItemList.h"

/// The track that purchases of a tab fill, beside its products. Stand-in until it is built: a banner shows instead.
class QX_ShopMileage : public Component {
 public:
  void SetShopBanner(TabItemList) {}
};
