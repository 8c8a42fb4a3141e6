#pragma once
// The stone dungeon's part of the ranking server inside the local cloud: the damage of each player's week, and his
// place. All of it runs on the store's thread.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"
#include "game/dungeons/stone/ranking/StoneRecords.h"
#include "game/hud/ranking/Standings.h"

class StoneServer {
 public:
  StoneServer(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment&,
              std::string_view branch)
      : records(records), branch(branch) {}

  struct Entry {
    DaesoongsoongDungeonData record;
    BigIntegerExtend damage;
    bool isRival = false;  ///< no player: worked out anew at each look
  };
  /// Everybody who has dealt damage in the week that begins then, as it stands at `now`, with their places.
  Standings<Entry> Ranking(std::int64_t week, std::int64_t now) const;

  /// The players' rows of a week, and one of them.
  std::string Folder(std::int64_t week) const;
  std::string RecordPath(std::int64_t week, std::string_view account) const;

 private:
  std::vector<Entry> Rivals(std::int64_t week, std::int64_t now) const;

  engine::cloud::local::Records& records;
  std::string branch;
};
