#pragma once
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/events/GameEventHandler.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/kingdom/KingdomTables.h"

/// One thing that a floor pays, with what the player's bonuses add to it.
class QX_CKSlotItem : public Component {
 public:
  void SetCkSlotItem(const Excel::KingdomReward& reward);

 private:
  LINK(QX_RewardItemView, rewardItem);
  LINK(Widget, bgSprite);
  SETTING(Color, defaltColor, (Color{53 / 255.f, 73 / 255.f, 160 / 255.f, 1}));
  SETTING(Color, badgeColor, Color::white());  ///< of the badges that the kingdom's own shop takes
};

/// All that every victory on a floor pays.
class QX_CKSlot : public Component {
 public:
  void SetRewards(const Excel::KingdomRewards* group);  ///< none: nothing
  void destroyed() override { rows.clear(); }

 private:
  LINK(Arrangement, grid);
  LINK(ScrollView, scrollView);
  std::vector<Ref<QX_CKSlotItem>> rows;
};
