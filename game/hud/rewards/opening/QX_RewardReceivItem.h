#pragma once
#include "engine/widgets/controls/Arrangement.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"

/// The large card that comes out of an opened box, in the colours of its grade.
class QX_RewardReceivItem : public QX_RewardItemView {
 public:
  using QX_RewardItemView::SetReward;
  bool SetReward(REWARD_TYPE itemtype, int rewardValue, const BigIntegerExtend& bigInt, bool Snap, bool hideText,
                 bool useOriginalicon, float iconScale, const std::string& adder) override;

  /// Shows that many of the stars that stand in the grid.
  static void ShowStars(Grid& GradeGrid, int stars);

 private:
  void ShowSkillCard(const Excel::Active& skill);
  void ShowWeapon(const Excel::Arms& weapon, const BigIntegerExtend& count);

  LINK(Sprite, BG_Blur);
  LINK(Sprite, Blur);
  LINK(Sprite, Bg_Light);
  SETTING(Color, BG_Blur_BaseColor, (Color{0, 12 / 255.f, 1, 1}));
  SETTING(Color, Blur_BaseColor, (Color{0, 222 / 255.f, 1, 1}));
  SETTING(Color, Bg_LightBaseColor, (Color{0, 204 / 255.f, 1, 150 / 255.f}));
  LINK(Label, LB_UnitName);  ///< whose weapon it is, or which skill
  LINK(Sprite, LB_UnitIcon);
  LINK_OPTIONAL(Grid, GradeGrid);  ///< holds a star for each step of a grade
  LINK(Node, newlabelObject);
  LINK(Sprite, partyIcon);
  LINK_OPTIONAL(Node, Unlimited);  ///< in place of a count: a boost for ever
};
