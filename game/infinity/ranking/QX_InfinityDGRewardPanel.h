#pragma once
#include "game/raid/season/ranking/QX_RaidRewardPanel.h"

/// What places and shares of the infinity dungeon's ranking earn at the end of the week.
class QX_InfinityDGRewardPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override { rewardList->ReleaseObj(); }
  bool ignoreVolumeDown() const override { return true; }

 private:
  LINK(QX_RaidRewardList, rewardList);
};
