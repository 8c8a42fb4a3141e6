#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/ranking/RaidRewardStatus.h"
#include "game/hud/ranking/RankingRow.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/BasePanel.h"

namespace Excel {
class SheetList;
}

/// What one place of the raid's ranking earns, or one share of it.
class QX_RaidRewardInfo : public RewardTierRow {
 public:
  void SetItem(const RaidRewardStatus& tier);
  void SetWidth(float width);  ///< the rewards share the room beside the place
  void destroyed() override { CreateRewardList.clear(); }

 private:
  void SetRewardInfo(const RaidRewardStatus& tier);
  QX_RewardItemView& GetRewardItem(std::size_t index);

  LINK(Widget, TableWidghet);
  LINK(Arrangement, RewardTable);
  LINK(QX_RewardItemView, RewardOrigin);
  std::vector<Ref<QX_RewardItemView>> CreateRewardList;  // the first is the one of the template
  std::size_t isActiveIndex = 0;
};

class QX_RaidRewardList : public Component {
 public:
  void SetRaidRewardList(const std::vector<RaidRewardStatus>& tiers);
  void ReleaseObj();  ///< gives all rows back
  void destroyed() override { rewardInfo.clear(); }

 private:
  void Arrange();
  Routine ArrangeSoon();

  LINK(Arrangement, RewardGrid);
  LINK(ScrollView, RewardScroll);
  std::vector<Ref<QX_RaidRewardInfo>> rewardInfo;
  RoutineHandle settling;
};

/// All that a ranking pays by place: after each fight, and at the end of its season. Opened with the id of the tab that
/// it belongs to, whose name is its title; it shows the list that was looked at last.
class PlaceRewardsPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override { rewardList->ReleaseObj(); }
  void OnclickBattleReward() { Show(false); }
  void OnClickWeeklyReward() { Show(true); }
  CLICK(PlaceRewardsPanel, OnclickBattleReward);
  CLICK(PlaceRewardsPanel, OnClickWeeklyReward);

 protected:
  using Tiers = std::shared_ptr<const std::vector<RaidRewardStatus>>;
  virtual Tiers TiersOf(const Excel::SheetList& sheets, bool ofSeason) const = 0;

 private:
  void Show(bool ofSeason);
  static void ChangeBtnStatus(Button& button, Label& label, bool isChosen);

  LINK(Label, PopupLabel);
  LINK(QX_RaidRewardList, rewardList);
  LINK(Button, battleBtn);
  LINK(Label, battleLabel);
  LINK(Button, weeklyBtn);
  LINK(Label, weeklyLabel);
  bool isSeasonChosen = false;
};

class QX_RaidRewardPanel : public PlaceRewardsPanel {
  Tiers TiersOf(const Excel::SheetList& sheets, bool ofSeason) const override;
};
