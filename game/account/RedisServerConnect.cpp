/*
 * Sends request bodies by HTTP post to one host, with a port for each kind of content and a path
 * that mostly begins with a branch. The ports are static state: SetPorts copies one row of the
 * table into them, and every later request uses what it left there. The named senders only choose
 * port and branch; all of them end in the RedisServerConnectData that takes a port, where the
 * request leaves. The answer goes to the completion, and nothing here waits for it.
 */
#include "game/account/RedisServerConnect.h"

#include "engine/cloud/Cloud.h"
#include "engine/cloud/Http.h"
#include "engine/frame/World.h"
#include "game/account/FirebaseManager.h"
#include "game/core/Game.h"

namespace {

struct Ports {
  std::string_view branch;
  int general, raid, guildRaid, unify, dungeon, infinity;
};
// SetPorts stops at the first row without a name, so that row has to stay last: without it the
// search would run past the end, and a row below it would never be found.
constexpr Ports table[] = {
    {"LIVE", 3000, 3003, 3011, 3031, 3041, 3051},
    {"LIVEESA", 3021, 3022, 3011, 3031, 3024, 3053},
    {"REVIEW", 3001, 3004, 3010, 3031, 3042, 3052},
    {"", 3002, 3005, 3010, 3031, 3040, 3050},  // every other branch: "DEV", and "Review" as well
};

std::string below(std::string_view branch, std::string_view command) { return fmt::format("{}/{}", branch, command); }

const Game::Forget forget([] { RedisServerConnect::SetPorts("LIVE"); });

}  // namespace

// The name has to match exactly, capitals included: "LIVEESA" gives the general port 3021, but
// "live" falls through to the last row and gives 3002.
void RedisServerConnect::SetPorts(std::string_view branch) {
  const Ports* ports = table;
  while (!ports->branch.empty() && ports->branch != branch) ports++;
  PortNum = ports->general;
  RaidPortNum = ports->raid;
  GuildRaidPortNum = ports->guildRaid;
  UnifyPortNum = ports->unify;
  DungeonPortNum = ports->dungeon;
  InfinityPortNum = ports->infinity;
}

void RedisServerConnect::ServerConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below(FirebaseManager::Branch(), key), PortNum, std::move(body), std::move(done));
}

void RedisServerConnect::ServerRaidConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below(FirebaseManager::Branch(), key), RaidPortNum, std::move(body), std::move(done));
}

void RedisServerConnect::ServerGuildRaidConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below(FirebaseManager::SharedBranch(), key), GuildRaidPortNum, std::move(body),
                         std::move(done));
}

// Only the path is fixed to DEV. The port is still the one of the last SetPorts, so after
// SetPorts("LIVE") this goes to 3011.
void RedisServerConnect::ServerGuildRaidTestConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below("DEV", key), GuildRaidPortNum, std::move(body), std::move(done));
}

// The path is the same for all branches, and so is the port, 3031 in every row: they share one
// ranking.
void RedisServerConnect::UnifyRankServerConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below("UNIFY", key), UnifyPortNum, std::move(body), std::move(done));
}

void RedisServerConnect::ServerDungeonRankingConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below(FirebaseManager::Branch(), key), DungeonPortNum, std::move(body), std::move(done));
}

void RedisServerConnect::ServerInfinityRankingConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below(FirebaseManager::Branch(), key), InfinityPortNum, std::move(body), std::move(done));
}

// The key is the whole path here. No branch is put before it, so a caller who needs one has to
// include it.
void RedisServerConnect::RedisServerConnectData(std::string key, std::string body, Completion done) {
  RedisServerConnectData(std::move(key), PortNum, std::move(body), std::move(done));
}

void RedisServerConnect::RedisServerConnectData(std::string key, int port, std::string body, Completion done) {
  auto& cloud = Game::World().part<engine::cloud::Cloud>();
  cloud.backend().http().post(fmt::format("{}:{}/{}", DomainName, port, key), std::move(body), std::move(done));
}
