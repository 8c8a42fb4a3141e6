#pragma once
#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/shop/assetbar/QX_PriceAssetList.h"
#include "game/ui/BasePanel.h"

/// The main screen over the battle. Stand-in for most of it until it is built: where the player is, what a boss leaves
/// him of time, what he owns, the rewards of the road, and the touch pad.
class QX_AssetPanel : public BasePanel {
 public:
  QX_AssetPanel();
  void OnClickStageReward();
  CLICK(QX_AssetPanel, OnClickStageReward);

  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;

 private:
  void ShowStage(int wave);
  void ShowBadge();
  void ShowBoss(int defenceType);

  LINK(QX_PriceAssetList, bar);
  LINK(Label, StageLabel);
  LINK(Node, BossGauge);
  LINK(Sprite, BossTime);
  LINK(Label, BossSeconds);
  LINK_OPTIONAL(TweenScale, BossTick);  ///< each of the last seconds
  LINK_OPTIONAL(Sprite, BossIcon);      ///< what the boss is made of
  LINK(Node, RewardBadge);  ///< a reward of the road can be taken
  int shownSeconds = -1;
};
