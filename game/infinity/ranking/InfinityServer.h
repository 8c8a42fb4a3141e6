#pragma once
// The infinity dungeon's part of the ranking server inside the local cloud. All of it runs on the store's thread.
//
// It keeps the scores itself: of each report it takes what the fight has brought, and adds it to the whole points that
// it knows. Fractions only order those who have as many; they never add up.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"
#include "game/hud/ranking/Standings.h"
#include "game/infinity/ranking/InfinityRivals.h"

class InfinityServer {
 public:
  InfinityServer(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& moment,
                 std::string_view branch)
      : records(records), moment(moment), branch(branch) {}

  struct Entry : InfinityRivals::Standing {
    bool isRival = false;  ///< no player: worked out anew at each look
  };
  /// Everybody who has scored in the week that begins then, as it stands at `now`; with their places.
  Standings<Entry> Ranking(std::int64_t week, std::int64_t now) const;

  /// The players' rows of a week, and one of them.
  std::string Folder(std::int64_t week) const;
  std::string RecordPath(std::int64_t week, std::string_view account) const;
  double Score(std::int64_t week, std::string_view account) const;
  void SetScore(std::int64_t week, const InfinityRanking::CurrentInfinityData& record, double score);

 private:
  engine::cloud::local::Records& records;
  const engine::cloud::local::ServerMoment& moment;
  std::string branch;
};
