/*
 * Defines the tables of the dungeon sheets and the lookups on their rows. The searches go through
 * the rows in sheet order and return a pointer into the table, or null when nothing fits.
 */
#include "game/infinity/InfinityTables.h"

#include <algorithm>

#include "game/infinity/InfinityDGControl.h"

namespace Excel {

TABLE(InfDungeonBase)
TABLE(InfDungeonBuff)
TABLE(InfDungeonData)
TABLE(InfDungeonDebuff)
TABLE(InfDungeonRakingReward)
TABLE(InfDungeonSeason)
TABLE(InfDungeonTile)
TABLE(InfDungeonTreasure)

bool InfDungeonBase::IsBoss() const {
  // The check for an empty list must come before RoundIndex[0] is read.
  return RoundCount == 1 && !RoundIndex.empty() && RoundIndex[0] != InfinityDGControl::StartTileIndex &&
         RoundIndex[0] != InfinityDGControl::EndTileIndex;
}

std::vector<RewardItem> InfDungeonBase::Rewards() const {
  std::vector<RewardItem> rewards;
  if (!HasReward()) return rewards;
  // The three columns may differ in length, so the shortest decides: with 3 kinds, 3 values and 2
  // counts, two rewards are read. Counts of 0 or less are left out.
  for (std::size_t i = 0; i < std::min({RewardType.size(), RewardValue.size(), RewardCount.size()}); i++)
    if (RewardCount[i] > 0) rewards.emplace_back(RewardType[i], RewardValue[i], RewardCount[i]);
  return rewards;
}

const InfDungeonBase* InfDungeonBaseDic::Floor(int stage) const {
  for (const InfDungeonBase& row : Values())
    if (row.Stage == stage) return &row;
  return nullptr;
}

const InfDungeonBase* InfDungeonBaseDic::NextReward(int clearedFloors) const {
  // Takes the first match, so it is the nearest floor only while the rows are sorted by Stage.
  for (const InfDungeonBase& row : Values())
    if (row.Stage > clearedFloors && row.HasReward()) return &row;
  return nullptr;
}

float InfDungeonTile::DebuffSum(int type) const {
  float sum = 0;
  // A debuff listed twice adds up: types 1, 3, 1 with 0.1, 0.2, 0.3 give 0.4 for type 1.
  for (std::size_t i = 0; i < std::min(Debuff_Type.size(), DebuffParameter.size()); i++)
    if (Debuff_Type[i] == type) sum += DebuffParameter[i];
  return sum;
}

}  // namespace Excel
