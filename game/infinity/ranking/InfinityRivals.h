#pragma once
// How the rivals fare in the infinity dungeon. Nothing of it is stored: it follows from how far each has come on the
// road, and from the time since the week began. They fight on the tiles of the sheets, for their points.
#include <cstdint>
#include <vector>

#include "game/infinity/InfinityTables.h"
#include "game/infinity/ranking/InfinityRanking.h"

class RivalTeams;

class InfinityRivals {
 public:
  InfinityRivals(const Excel::InfDungeonBaseDic& floors, const Excel::InfDungeonTileDic& tiles);

  struct Standing {
    InfinityRanking::CurrentInfinityData record;
    double score = 0;  ///< 0: he is not in there, or has not fought yet
    int stage = 0;     ///< of the road; 0 for a player
    int floor = 0;
  };
  /// `row`: his in the stage ranking. `now` lies in the week, or is its end.
  Standing At(const engine::Map& row, std::int64_t week, std::int64_t now) const;
  /// Adds his heroes and their attack, for those who are looked at.
  static void ShowHeroes(Standing& rival, const RivalTeams& teams);

 private:
  std::vector<int> points;  // of a fight on each floor; 0 where there is none
};
