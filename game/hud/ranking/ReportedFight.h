#pragma once
#include <cstdint>
#include <string>

#include "engine/cloud/local/Records.h"

/// A fight is reported until the server has answered, so its report may come twice, and late. It counts once.
struct ReportedFight {
  std::int64_t ended = 0;  ///< by the player's clock; names it among his

  /// Since when it belongs to his week or season: a clock that runs ahead changes nothing.
  std::int64_t Moment(std::int64_t now) const;
  /// Whether it has not been counted yet in a player's row of that season; from now on it has.
  bool CountsIn(engine::cloud::local::Records& records, const std::string& row) const;
};
