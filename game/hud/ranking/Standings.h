#pragma once
// What the ranking servers inside the local cloud have in common. All of it runs on the store's thread.
#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/ServerWork.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/core/time/GameWeek.h"

/// Where a player stands in a ranking that is in its order, from 0; behind all others when he is not in it.
template <class Entry>
std::size_t PlaceIn(const std::vector<Entry>& ranking, std::string_view account) {
  auto found = std::ranges::find(ranking, account, [](const Entry& entry) -> auto& { return entry.record.account; });
  return std::size_t(found - ranking.begin());
}

/// A fight is reported until the server has answered, so its report may come twice, and late. It counts once.
struct ReportedFight {
  std::int64_t ended = 0;  ///< by the player's clock; names it among his

  /// Since when it belongs to his week or season: a clock that runs ahead changes nothing.
  std::int64_t Moment(std::int64_t now) const { return ended > 0 && ended < now ? ended : now; }
  /// Whether it has not been counted yet in a player's row of that season; from now on it has.
  bool CountsIn(engine::cloud::local::Records& records, const std::string& row) const;
};

/// What the server does on Monday at midnight: `end` pays everybody who has a place in the week that began then. Who
/// stays away for long finds a letter for each week in which he has fought.
///
///   const WeekEnd<End> weekEnd("StoneWeekEnd");
template <void (*end)(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& now,
                      std::string_view branch, std::int64_t week)>
struct WeekEnd : engine::cloud::local::ServerWork {
  explicit WeekEnd(const char* name)
      : ServerWork(
            name,
            [](engine::cloud::local::Records&, const engine::cloud::local::ServerMoment&, std::int64_t before) {
              return std::optional(GameWeek::NextAfter(before));
            },
            [](engine::cloud::local::Records& records, const Turn& turn) {
              for (std::int64_t over = GameWeek::NextAfter(turn.since); over <= turn.moment; over += GameWeek::Length)
                for (std::string_view branch : RankingPorts::live) end(records, turn, branch, over - GameWeek::Length);
            }) {}
};
