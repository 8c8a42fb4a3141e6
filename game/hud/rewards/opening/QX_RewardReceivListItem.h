#pragma once
#include "engine/widgets/controls/Arrangement.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"

class ParticleCliper;

/// The small card of lists: what boxes and modes have brought, in the colours of its grade.
class QX_RewardReceivListItem : public QX_RewardItemView {
 public:
  using QX_RewardItemView::SetReward;
  /// A weapon that was never shown gets its mark here, once.
  bool SetReward(REWARD_TYPE itemtype, int rewardValue, const BigIntegerExtend& bigInt, bool Snap, bool hideText,
                 bool useOriginalicon, float iconScale, const std::string& adder) override;
  /// After it was filled: whether its effects are cut at the edge of the list around it.
  void SetClipping(bool isClip);

  bool isNotRarityType = false, isPartyPassive = false;

 private:
  void ShowGrade(int grade);
  void ClipEffects(bool isClip);

  LINK(Sprite, BG_Blur);
  LINK(Sprite, BG);
  LINK(Sprite, OutLine);
  LINK(Sprite, BGPartyPassive);
  SETTING(std::string, partyBg, "");  ///< the picture behind shards of party passives
  SETTING(Color, BaseColorBG, (Color{1 / 255.f, 46 / 255.f, 158 / 255.f, 1}));
  SETTING(Color, BaseColorBGBlur, (Color{102 / 255.f, 144 / 255.f, 202 / 255.f, 1}));
  SETTING(Color, BaseColorOutLine, (Color{241 / 255.f, 248 / 255.f, 64 / 255.f, 1}));
  LINK_OPTIONAL(Node, fxCard4);
  LINK_OPTIONAL(Node, fxCard5);
  LINK_OPTIONAL(ParticleCliper, card4Cliper);
  LINK_OPTIONAL(ParticleCliper, card5Cliper);
  LINK(Sprite, WeaponSprite);
  LINK(Node, Unlimited);
  LINK_OPTIONAL(Grid, GradeGrid);
  LINK(Node, FirstGetObj);
  LINK(Sprite, partyPassiveIcon);
};
