#pragma once
// The guild raid's part of the ranking server inside the local cloud. A guild's points are those of the wins in its
// log, so both always agree. All of it runs on the store's thread.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"
#include "game/guildraid/GuildRaidRecords.h"

namespace Excel {
struct GuildBattle;
}

class GuildRaidServer {
 public:
  /// `branch`: "LIVE" stands for both live branches.
  GuildRaidServer(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& moment,
                  std::string_view branch = "LIVE")
      : records(records), moment(moment), branch(branch) {}

  struct Place {
    CurrentGuildRaidData record;        ///< its rank, from 1, is the one in its area
    std::vector<std::string> fighters;  ///< players who belong to the guild and have won for it
    std::int64_t lastWin = 0;
  };
  /// Every guild that has won while the season's battles went on: area by area, the best first. One whose documents
  /// make no sense has no place.
  std::vector<Place> Ranking(const Excel::GuildBattle& season) const;
  bool IsBranch(std::string_view named) const;  ///< whether its guilds fight here

  std::string AreasPath() const;  ///< a collection: which area each guild has chosen, in whatever season
  std::string LogPath(std::string_view guild) const;   ///< what its members have won
  std::string ResultPath(std::int64_t openDay) const;  ///< a collection: the places at a season's end

 private:
  std::optional<Place> PlaceOf(const Excel::GuildBattle& season, const std::string& guild,
                               const engine::Map& choice) const;
  void Rank(std::vector<Place>& all) const;

  engine::cloud::local::Records& records;
  const engine::cloud::local::ServerMoment& moment;
  std::string branch;
};
