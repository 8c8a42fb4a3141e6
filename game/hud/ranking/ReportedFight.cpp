/*
 * Settles to which time a reported fight belongs, and notes in the player's row which fights have
 * been counted, each named by its end.
 */
#include "game/hud/ranking/ReportedFight.h"

#include <algorithm>

std::int64_t ReportedFight::Moment(std::int64_t now) const {
  constexpr std::int64_t latest = 28 * 86400;  // no game reports a fight so late
  // With now at day 100, an end at day 60 is moved up to day 72, and one at day 101 becomes now.
  return ended > 0 && ended < now ? std::max(ended, now - latest) : now;
}

bool ReportedFight::CountsIn(engine::cloud::local::Records& records, const std::string& row) const {
  constexpr const char* field = "Counted";
  constexpr std::size_t most = 1000;  // far more than anybody has tickets for
  // Without an end the fight has no name to be found by, so it counts and nothing is noted.
  if (ended <= 0) return true;
  auto stored = records.get(row);
  engine::List known = stored ? (*stored)[field].list() : engine::List();
  if (std::ranges::count(known, engine::Value(ended))) return false;
  known.push_back(ended);
  // New ends are appended, so the first is the one noted longest ago.
  if (known.size() > most) known.erase(known.begin());
  records.merge(row, {{field, std::move(known)}});
  return true;
}
