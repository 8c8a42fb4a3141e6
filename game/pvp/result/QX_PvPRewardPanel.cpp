/*
 * Picks the table behind the inherited panel's tiers: the weekly one if `ofWeek` is set, otherwise
 * the one for single fights.
 */
#include "game/pvp/result/QX_PvPRewardPanel.h"

#include "game/pvp/PvpTables.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_PvPRewardPanel);

PlaceRewardsPanel::Tiers QX_PvPRewardPanel::TiersOf(const Excel::SheetList& sheets, bool ofWeek) const {
  return ofWeek ? sheets.RewardTiers<PvPRewardStatus>(*sheets.dic_PvPReward_Weekly)
                : sheets.RewardTiers<PvPRewardStatus>(*sheets.dic_PvPReward_Fight);
}
