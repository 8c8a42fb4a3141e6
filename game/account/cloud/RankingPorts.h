#pragma once
#include <string_view>
#include <vector>

/// On which ports the ranking server of a branch listens, one for each feature.
struct RankingPorts {
  std::string_view branch;
  int general;  ///< stage ranking, PvP
  int raid;
  int guildRaid;
  int unify;  ///< the stage ranking over both live servers
  int dungeon;
  int infinity;

  static constexpr int weaponNotice = 3007;  ///< of "WeaponHave", whatever the branch

  static const RankingPorts& Of(std::string_view branch);
  /// Those of one feature on all branches, for whoever answers its commands: All(&RankingPorts::raid).
  static std::vector<int> All(int RankingPorts::* feature);
};
