#pragma once
// What a place in a ranking earns: in the raids, the arena and the dungeons.
#include <cstdint>
#include <vector>

#include "game/tables/RewardItem.h"

struct RaidRewardStatus {
  std::int64_t FixedLevel = 0;         ///< the place that it is for; 0 or less: a share of the ranking
  int RankingPercent = 0;              ///< up to where that share reaches
  std::vector<RewardItem> RewardType;  ///< what there is

  /// Of a row of either reward sheet.
  template <class Row>
  explicit RaidRewardStatus(const Row& row) : FixedLevel(row.FixedLevel), RankingPercent(row.RankingPercent) {
    std::size_t count = std::min({row.RewardCount.size(), row.RewardType.size(), row.RewardValue.size()});
    for (std::size_t i = 0; i < count; i++)
      if (row.RewardCount[i] > 0) RewardType.emplace_back(row.RewardType[i], row.RewardValue[i], row.RewardCount[i]);
  }

  /// Whether a place (from 1) gets it, unless a tier before this one is for it, too. The first three have rewards of
  /// their own, or none.
  bool IsFor(std::int64_t rank, std::int64_t total) const {
    return rank <= 3 ? FixedLevel == rank : IsWithin(rank, total, RankingPercent);
  }

  /// The one of a list for a place (from 1) among so many; none when nobody is ranked or no tier is for it. The tiers
  /// are in the order of Excel::SortRewardList.
  template <class Tier>
  static const Tier* Of(const std::vector<Tier>& tiers, std::int64_t rank, std::int64_t total) {
    if (rank < 1 || total < 1) return nullptr;
    for (const Tier& tier : tiers)
      if (tier.IsFor(rank, total)) return &tier;
    return nullptr;
  }

  /// Whether a place (from 1) among all lies within a share. In whole numbers: 36 of 120 are 30 %, and not a little
  /// more.
  static bool IsWithin(std::int64_t rank, std::int64_t total, int percent) { return rank * 100 <= percent * total; }

  /// The first share in the rows of a reward sheet that a place lies within, in percent; 0: in none.
  template <class Rows>
  static int ShareOf(Rows&& rows, std::int64_t rank, std::int64_t total) {
    for (auto& row : rows)
      if (IsWithin(rank, total, row.RankingPercent)) return row.RankingPercent;
    return 0;
  }
};
