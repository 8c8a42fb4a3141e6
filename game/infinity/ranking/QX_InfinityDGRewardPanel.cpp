/*
 * When the panel opens, fills its list with tiers that RewardTiers() builds from
 * dic_InfDungeonRakingReward; without loaded sheets nothing is filled.
 */
#include "game/infinity/ranking/QX_InfinityDGRewardPanel.h"

#include "game/infinity/InfinityTables.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_InfinityDGRewardPanel);

void QX_InfinityDGRewardPanel::InitChild(const PanelData&) {
  auto& sheets = Excel::SheetList::Inst;
  if (sheets)
    rewardList->SetRaidRewardList(*sheets->RewardTiers<RaidRewardStatus>(*sheets->dic_InfDungeonRakingReward));
}
