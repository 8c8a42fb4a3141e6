/*
 * Reads the rivals' teams once from the cloud's records, with an empty list when they are missing
 * or unreadable, and finds the one nearest to a stage or strength.
 */
#include "game/pvp/rivals/RivalTeams.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/cloud/local/Records.h"
#include "game/core/text/Base64Zip.h"

RivalTeams::RivalTeams(engine::cloud::local::Records& records) {
  teams = NJson::Decode<std::vector<Team>>(records.live(Place).value_or("[]")).value_or(std::vector<Team>());
}

const RivalTeams::Team& RivalTeams::Nearest(auto distance) const {
  // Static, because callers get a reference that must outlive the call.
  static const Team nobody;
  auto nearest = std::ranges::min_element(teams, {}, distance);
  return nearest == teams.end() ? nobody : *nearest;
}

const RivalTeams::Team& RivalTeams::At(int stage) const {
  return Nearest([&](const Team& one) { return std::abs(one.stage - stage); });
}

const RivalTeams::Team& RivalTeams::Near(double strength) const {
  return Nearest([&](const Team& one) { return std::abs(one.Strength() - strength); });
}

double RivalTeams::StrengthOf(std::string_view teamAttack) {
  constexpr std::size_t exact = 15;  // digits
  double first = std::strtod(std::string(teamAttack.substr(0, exact)).c_str(), nullptr);
  // Each digit beyond the first 15 adds one: 18 followed by 16 zeros gives 14.26 + 3 = 17.26.
  return first < 1 ? 0 : std::log10(first) + double(teamAttack.size() - std::min(teamAttack.size(), exact));
}

std::string RivalTeams::Team::Snapshot() const { return Base64Zip::UnZip(packed); }
