#include "game/pvp/rivals/RivalTeams.h"

#include <algorithm>
#include <cstdlib>

#include "engine/cloud/local/Records.h"
#include "game/core/text/Base64Zip.h"

RivalTeams::RivalTeams(engine::cloud::local::Records& records) {
  teams = NJson::Decode<std::vector<Team>>(records.live(Place).value_or("[]")).value_or(std::vector<Team>());
}

const RivalTeams::Team& RivalTeams::At(int stage) const {
  static const Team nobody;
  auto nearest = std::ranges::min_element(teams, {}, [&](const Team& one) { return std::abs(one.stage - stage); });
  return nearest == teams.end() ? nobody : *nearest;
}

std::string RivalTeams::Team::Snapshot() const { return Base64Zip::UnZip(packed); }
