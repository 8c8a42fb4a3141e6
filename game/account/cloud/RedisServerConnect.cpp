/*
 * Turns a command of the game into a POST to the ranking server. The methods for the features
 * choose a port and the first part of the path, and they all end in the RedisServerConnectData
 * that takes a port. Ask gets one of them as a pointer and makes a task of its completion;
 * AskForJson reads the answer of Ask. The ports are static, so SetPorts has to follow a change of
 * branch before the next command, or path and port may belong to different branches.
 */
#include "game/account/cloud/RedisServerConnect.h"

#include "engine/cloud/Cloud.h"
#include "engine/cloud/Http.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"
#include "engine/value/Json.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/core/Game.h"

namespace {

std::string below(std::string_view branch, std::string_view command) { return fmt::format("{}/{}", branch, command); }

// "LIVE" yields the same numbers that the header starts with, so a change to that row of the table
// has to be made there, too.
FORGET([] { RedisServerConnect::SetPorts("LIVE"); });

}  // namespace

void RedisServerConnect::SetPorts(std::string_view branch) {
  const RankingPorts& ports = RankingPorts::Of(branch);
  PortNum = ports.general;
  RaidPortNum = ports.raid;
  GuildRaidPortNum = ports.guildRaid;
  UnifyPortNum = ports.unify;
  DungeonPortNum = ports.dungeon;
  InfinityPortNum = ports.infinity;
}

void RedisServerConnect::ServerConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below(FirebaseManager::Branch(), key), PortNum, std::move(body), std::move(done));
}

void RedisServerConnect::ServerRaidConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below(FirebaseManager::Branch(), key), RaidPortNum, std::move(body), std::move(done));
}

// The rows of "LIVE" and "LIVEESA" hold the same port, 3011, so that the shared branch in the path
// meets the same server from both.
void RedisServerConnect::ServerGuildRaidConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below(FirebaseManager::SharedBranch(), key), GuildRaidPortNum, std::move(body),
                         std::move(done));
}

void RedisServerConnect::ServerGuildRaidTestConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below("DEV", key), GuildRaidPortNum, std::move(body), std::move(done));
}

void RedisServerConnect::UnifyRankServerConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below("UNIFY", key), UnifyPortNum, std::move(body), std::move(done));
}

void RedisServerConnect::ServerDungeonRankingConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below(FirebaseManager::Branch(), key), DungeonPortNum, std::move(body), std::move(done));
}

void RedisServerConnect::ServerInfinityRankingConnectData(std::string_view key, std::string body, Completion done) {
  RedisServerConnectData(below(FirebaseManager::Branch(), key), InfinityPortNum, std::move(body), std::move(done));
}

engine::Task<std::optional<std::string>> RedisServerConnect::Ask(Feature feature, std::string command,
                                                                 std::string body) {
  // The task must be taken before the source moves into the completion. The queue of the world
  // brings the waiting routine back to the main thread, whatever thread the completion runs on.
  engine::TaskSource<std::string> source(Game::World().queue());
  engine::Task<std::string> answer = source.task();
  (this->*feature)(command, std::move(body), [source = std::move(source)](bool success, std::string text) {
    // A failure travels as an exception with the server's text as its message, and comes out at
    // the co_await below.
    success ? source.finish(std::move(text)) : source.fail(std::runtime_error(std::move(text)));
  });
  try {
    co_return co_await std::move(answer);
  } catch (const std::exception& error) {
    engine::log::info("{} was not answered: {}", command, error.what());
    co_return std::nullopt;
  }
}

// A null value stands for no answer as well as for one that cannot be read; whoever must tell them
// apart needs Ask. The command is copied into Ask because the log message still needs it.
engine::Task<engine::Value> RedisServerConnect::AskForJson(Feature feature, std::string command, std::string body) {
  auto answer = co_await Ask(feature, command, std::move(body));
  try {
    co_return answer ? engine::fromJson(*answer) : engine::Value();
  } catch (const std::exception& error) {
    engine::log::info("{} was answered with no JSON: {}", command, error.what());
    co_return engine::Value();
  }
}

void RedisServerConnect::RedisServerConnectData(std::string key, std::string body, Completion done) {
  RedisServerConnectData(std::move(key), PortNum, std::move(body), std::move(done));
}

void RedisServerConnect::RedisServerConnectData(std::string key, int port, std::string body, Completion done) {
  auto& cloud = Game::World().part<engine::cloud::Cloud>();
  cloud.backend().http().post(fmt::format("{}:{}/{}", DomainName, port, key), std::move(body), std::move(done));
}
