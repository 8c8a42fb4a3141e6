#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/ui/BasePanel.h"

namespace Excel {
struct ShopInfo;
}

/// What the turbo gives from now on, after one of its levels was bought.
class QX_TurboBuyResult : public BasePanel {
 public:
  void SetTurboBuyResultData(const Excel::ShopInfo& product);

 private:
  LINK(Label, TitleLabel);
  LINK(Label, InfoLabel);
  LINK(Sprite, IconSprite);
};
