#pragma once
// How the rivals of the stage ranking fare in a raid. Nothing of it is stored: it follows from how far each has come on
// the road, and from the time since the season opened.
#include <cstdint>
#include <vector>

#include "engine/value/Value.h"
#include "game/raid/season/RaidRecords.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/heroes/Characters.h"

class RaidRivals {
 public:
  RaidRivals(const Excel::BossRaidMain& season, std::vector<const Excel::BossRaidGroup*> chain,
             const Excel::CharacterDic& heroes)
      : season(season), chain(std::move(chain)), heroes(heroes) {}

  /// `row`: his in the stage ranking. Who has not fought yet has the progress "0"; nobody kills the last boss.
  CurrentUserRaidData At(const engine::Map& row, std::int64_t now) const;

 private:
  std::vector<RaidPartyUnit> Team(std::size_t kind, int stage) const;

  const Excel::BossRaidMain& season;
  std::vector<const Excel::BossRaidGroup*> chain;
  const Excel::CharacterDic& heroes;
};
