#pragma once
// How the rivals fare in the infinity dungeon. Nothing of it is stored: it follows from how far each has come on the
// road, and from the time since the week began. They fight on the tiles of the sheets, for their points.
#include <cstdint>
#include <vector>

#include "game/infinity/InfinityRanking.h"
#include "game/infinity/InfinityTables.h"
#include "game/tables/heroes/Characters.h"

class InfinityRivals {
 public:
  InfinityRivals(const Excel::InfDungeonBaseDic& floors, const Excel::InfDungeonTileDic& tiles,
                 const Excel::CharacterDic& heroes);

  struct Standing {
    InfinityRanking::CurrentInfinityData record;
    double score = 0;  ///< 0: he is not in there, or has not fought yet
  };
  /// `row`: his in the stage ranking. `now` lies in the week, or is its end.
  Standing At(const engine::Map& row, std::int64_t week, std::int64_t now) const;

 private:
  std::vector<InfinityRanking::CharacterInfo> Heroes(std::size_t kind, int stage, int floor) const;

  std::vector<int> points;  // of a fight on each floor; 0 where there is none
  const Excel::CharacterDic& heroes;
};
