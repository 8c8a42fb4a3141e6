/*
 * Fills the reward list with the stone dungeon's tiers in the form of raid rewards, provided the
 * sheets are loaded, and releases that list before the base panel ends.
 */
#include "game/dungeons/stone/ranking/QX_DaeSoongSoongRewardPanel.h"

#include "game/dungeons/stone/StoneTables.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_DaeSoongSoongRewardPanel);

void QX_DaeSoongSoongRewardPanel::InitChild(const PanelData&) {
  auto& sheets = Excel::SheetList::Inst;
  if (sheets)
    rewardList->SetRaidRewardList(*sheets->RewardTiers<RaidRewardStatus>(*sheets->dic_StoneDungeonRankingReward));
}

void QX_DaeSoongSoongRewardPanel::EndPanel() {
  rewardList->ReleaseObj();
  BasePanel::EndPanel();
}
