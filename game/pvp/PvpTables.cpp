#include "game/pvp/PvpTables.h"

#include <algorithm>

namespace Excel {

TABLE(PvPAI)
TABLE(PvPCorrect)
TABLE(PvPReward_Fight)
TABLE(PvPReward_Weekly)

const PvPCorrect* PvPCorrectDic::Of(int position) const {
  auto rows = Values();
  auto found = std::ranges::find(rows, position, &PvPCorrect::Position);
  return found == rows.end() ? nullptr : &*found;
}

}  // namespace Excel

const PvPRewardStatus* PvPRewardStatus::Of(const std::vector<PvPRewardStatus>& tiers, std::uint64_t rank,
                                           std::int64_t total) {
  if (rank == 0 || total <= 0) return nullptr;
  auto tier = std::ranges::find_if(tiers, [&](auto& one) { return one.IsFor(std::int64_t(rank), total); });
  return tier == tiers.end() ? nullptr : &*tier;
}
