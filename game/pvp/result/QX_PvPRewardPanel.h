#pragma once
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/ranking/RankingRow.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/pvp/PvpTables.h"
#include "game/ui/BasePanel.h"

/// A tier: for which places it is, and what they get.
class QX_PvPRewardInfo : public RewardTierRow {
 public:
  void SetItem(const PvPRewardStatus& tier);

 private:
  void SetRewardInfo(const PvPRewardStatus& tier);

  LINK(Arrangement, RewardTable);
  LINKS(QX_RewardItemView, RewardOrigin);  ///< as many as a tier may have
};

class QX_PvpRewardList : public Component {
 public:
  void SetPvpRewardList(const std::vector<PvPRewardStatus>& tiers);
  void ReleaseObj();
  void destroyed() override { rewardInfo.clear(); }

 private:
  LINK(Arrangement, RewardGrid);
  LINK(ScrollView, RewardScroll);
  std::vector<Ref<QX_PvPRewardInfo>> rewardInfo;
};

/// What the places of the arena earn: after each fight, and at the end of the week. Opened with the id of the tab that
/// it belongs to, whose name is its title.
class QX_PvPRewardPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override { rewardList->ReleaseObj(); }
  void OnclickBattleReward() { Show(false); }
  void OnClickWeeklyReward() { Show(true); }
  CLICK(QX_PvPRewardPanel, OnclickBattleReward);
  CLICK(QX_PvPRewardPanel, OnClickWeeklyReward);

 private:
  void Show(bool ofWeek);

  LINK(Label, PopupLabel);
  LINK(QX_PvpRewardList, rewardList);
  LINK(Button, BattleBtn);
  LINK(Button, WeeklyBtn);
  bool isOfWeek = false;  // the table that was chosen last
};
