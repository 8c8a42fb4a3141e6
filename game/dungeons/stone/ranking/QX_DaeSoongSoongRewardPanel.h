#pragma once
#include "game/raid/season/ranking/QX_RaidRewardPanel.h"
#include "game/ui/BasePanel.h"

/// What each place of the stone dungeon's ranking earns when the week ends.
class QX_DaeSoongSoongRewardPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void EndPanel() override;

 private:
  LINK(QX_RaidRewardList, rewardList);
};
