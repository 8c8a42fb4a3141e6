#pragma once
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/rewards/opening/QX_RewardItemInfo.h"
#include "game/tables/RewardItem.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// What the heroes have earned while the player was away: he takes it, or watches an ad and takes twice as much. It is
/// his when it closes, not before: a game that ends while it is open offers it again. It is opened with the seconds
/// (std::int64_t) and the rewards.
class QX_OfflineReward : public BasePanel {
 public:
  void OnClickDoubleReward();

  void InitChild(const PanelData& data) override;
  void EndPanel() override;
  void ChildClearObj() override { rewardInfo->ClearResource(); }

 private:
  Routine CloseSoon();
  Routine ResetAgain();
  void Close() { BasePanel::EndPanel(); }
  static void OnOpenResp(bool isEarned, std::int64_t absence, std::vector<RewardItem> rewards);

  LINK(Label, TimeLabel);
  LINK(Label, tooltip);
  LINK(ConfirmBtnControl, DoubleReward);
  LINK(ScrollView, RewardScroll);
  LINK(QX_RewardItemInfo, rewardInfo);
  std::vector<RewardItem> oFFRewards;
};
