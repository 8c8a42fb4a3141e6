#pragma once
#include "engine/widgets/Label.h"
#include "game/raid/season/ranking/QX_RaidRewardPanel.h"
#include "game/ui/BasePanel.h"

/// What the places of an area earn when the season ends: {area}, or the one where the player's guild fights.
class QX_GuildRewardPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override { rewardList->ReleaseObj(); }

 private:
  LINK(Label, PopupLabel);
  LINK(QX_RaidRewardList, rewardList);
  LINK(Node, overHitObj);  ///< most points are fought for there
};
