#pragma once
#include <vector>

#include "engine/motion/Particles.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/OrderedMap.h"
#include "game/core/Prelude.h"
#include "game/tables/REWARD_TYPE.h"

namespace Excel {
struct AbilitySlotUnlock;
}

/// Whether the player has come so far that heroes may fill this slot.
bool IsReached(const Excel::AbilitySlotUnlock& slot);

/// What a new roll of abilities costs, by currency (a REWARD_TYPE): more for each one that is kept.
class AbilityPrice {
 public:
  OrderedMap<int, int> dicTotalPrice;

  static AbilityPrice Of(const std::vector<int>& keptGrades);
  bool IsCovered() const { return Missing() == REWARD_TYPE::NONE; }
  REWARD_TYPE Missing() const;  ///< the first currency that does not cover it
  void Pay() const;
};

/// Shows such a price: <node id="Price" class="AbilityPriceView">
class AbilityPriceView : public Component {
 public:
  void Show(const AbilityPrice& price);
  void Twinkle();

 private:
  LINK(Arrangement, PriceGrid);
  LINKS(Node, PriceLine);
  LINKS(Sprite, PriceSpriteList);
  LINKS(Label, PriceLabelList);
  LINKS(Particles, FS_EffectTwinkle);
};
