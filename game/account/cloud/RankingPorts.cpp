/*
 * Finds the ports of a branch in one constant table, whose nameless last row both ends the search
 * and answers for unknown branches.
 */
#include "game/account/cloud/RankingPorts.h"

namespace {
constexpr RankingPorts table[] = {
    {"LIVE", 3000, 3003, 3011, 3031, 3041, 3051},
    {"LIVEESA", 3021, 3022, 3011, 3031, 3024, 3053},
    {"REVIEW", 3001, 3004, 3010, 3031, 3042, 3052},
    {"", 3002, 3005, 3010, 3031, 3040, 3050},  // every other branch: "DEV", and "Review" as well
};
}

const RankingPorts& RankingPorts::Of(std::string_view branch) {
  const RankingPorts* ports = table;
  while (!ports->branch.empty() && ports->branch != branch) ports++;
  return *ports;
}

// Ports shared by branches come more than once: guildRaid gives 3011, 3011, 3010, 3010.
std::vector<int> RankingPorts::All(int RankingPorts::* feature) {
  std::vector<int> all;
  for (auto& ports : table) all.push_back(ports.*feature);
  return all;
}
