#include "game/infinity/ranking/QX_InfinityDGRewardPanel.h"

#include "game/hud/ranking/RankingRow.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/ranking/InfinityRewardStatus.h"
#include "game/infinity/ranking/QX_InfinityDGRankingPanel.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_InfinityDGRewardList_tem);
REGISTER_COMPONENT(QX_InfinityDGRewardPanel);

using Excel::SheetList;

void QX_InfinityDGRewardList_tem::SetItem(const InfinityDGRewardStatus& reward) {
  std::int64_t place = reward.FixedLevel;
  RankingLabel->setText(place <= 0 ? fmt::format("~{}%", reward.RankingPercent) : std::to_string(place));
  ShowMedal(*iconSprite, place);
  InfinityRankColors colors = InfinityRankColors::Of(place);
  RankingLabel->setColor(colors.text);
  BgSprite->setColor(colors.ground);
  for (std::size_t i = 0; i < CreateRewardList.size(); i++) {
    bool shows = i < reward.RewardType.size();
    CreateRewardList[i]->node().setActive(shows);
    if (shows) CreateRewardList[i]->SetReward(reward.RewardType[i], false, false, false);
  }
}

void QX_InfinityDGRewardPanel::InitChild(const PanelData&) {
  if (!SheetList::Inst) return;
  auto tiers = SheetList::Inst->RewardTiers<InfinityDGRewardStatus>(*SheetList::Inst->dic_InfDungeonRakingReward);
  for (std::size_t i = 0; i < rewardInfo.size(); i++) {
    rewardInfo[i]->node().setActive(i < tiers->size());
    if (i < tiers->size()) rewardInfo[i]->SetItem((*tiers)[i]);
  }
  RewardGrid->arrange();
  RewardScroll->invalidateBounds();
  RewardScroll->resetPosition();
}
