#pragma once
#include "game/hud/rewards/QX_DungeonEnterItemColor.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/tables/heroes/WeaponGrade.h"

/// A reward on a background in the colours of its grade.
class QX_RewardItemViewBG : public QX_RewardItemView {
 public:
  using QX_RewardItemView::SetReward;
  /// `adder` is counted in, not shown apart.
  bool SetReward(REWARD_TYPE itemtype, int rewardValue, const BigIntegerExtend& bigInt, bool Snap, bool hideText,
                 bool useOriginalicon, float iconScale, const std::string& adder) override;
  void SetGrayScale(bool OnOff) override;

 private:
  LINK(QX_DungeonEnterItemColor::Status, BG);
  LINK(QX_DungeonEnterItemColor::Status, itemBG);
  LINK(QX_DungeonEnterItemColor::Status, BGBlur);
  LINK(Node, BgGlow);
  App::Enum::WEAPON_GRADE grade{};  // of the weapon that it shows
};
