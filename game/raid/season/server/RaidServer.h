#pragma once
// The raid's part of the ranking server inside the local cloud: the records of the players, and the place of each. All
// of it runs on the store's thread.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"
#include "game/hud/ranking/Standings.h"
#include "game/raid/season/RaidRecords.h"

namespace Excel {
struct BossRaidMain;
}

class RaidServer {
 public:
  RaidServer(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& moment,
             std::string_view branch)
      : records(records), moment(moment), branch(branch) {}

  /// The one that is open, or was last; raises an error before the first.
  const Excel::BossRaidMain& PresentSeason() const;
  const Excel::BossRaidMain& Season(int idx) const;  ///< raises an error when there is none
  /// When its list is made, and nobody moves any more: an hour after it closes, so that whoever still fights counts.
  static std::int64_t EndOf(const Excel::BossRaidMain& season);
  static constexpr std::size_t Best = 100;  ///< so many are on a list

  struct Entry {
    CurrentUserRaidData record;
    bool isRival = false;  ///< no player: worked out anew at each look
  };
  /// Everybody who has fought in a season.
  Standings<Entry> Ranking(const Excel::BossRaidMain& season) const;

  /// Where a player's record of a season stands: the fields of the record, and "battleLog".
  std::string RecordPath(const Excel::BossRaidMain& season, std::string_view account) const;
  std::string Folder(const Excel::BossRaidMain& season) const;  ///< the collection of all of them

 private:
  std::vector<Entry> Rivals(const Excel::BossRaidMain& season) const;

  engine::cloud::local::Records& records;
  const engine::cloud::local::ServerMoment& moment;
  std::string branch;
};
