#pragma once
// The client of the ranking server: a command, a JSON body, and what to do with the answer.
//
//   auto answer = co_await serverConnect->Ask(&RedisServerConnect::ServerRaidConnectData, "RaidGetMy", body);
//
// Without a task: the completion runs on a thread of its own. It stores the outcome and raises a flag that a routine on
// the main thread waits for; it touches no screen. Without a completion the command still goes out, and nobody learns
// how it ended.
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/frame/Task.h"
#include "engine/value/Value.h"

class RedisServerConnect {
 public:
  using Completion = std::function<void(bool success, std::string text)>;

  /// Scheme and host of the ranking server. "local://ranking" is the one inside this process.
  static inline std::string DomainName = "local://ranking";

  // The ports of the present branch. Before one is chosen they are those of "LIVE".
  static inline int PortNum = 3000, RaidPortNum = 3003, GuildRaidPortNum = 3011, UnifyPortNum = 3031,
                    DungeonPortNum = 3041, InfinityPortNum = 3051;
  static void SetPorts(std::string_view branch);

  // The first element of the path is the branch, unless the operation says otherwise.
  void ServerConnectData(std::string_view SendKey, std::string SendString, Completion SendCompleteInvoke);
  void ServerRaidConnectData(std::string_view SendKey, std::string SendString, Completion SendCompleteInvoke);
  /// Both live servers share the guild raid: "LIVEESA" asks in the name of "LIVE".
  void ServerGuildRaidConnectData(std::string_view SendKey, std::string SendString, Completion SendCompleteInvoke);
  void ServerGuildRaidTestConnectData(std::string_view SendKey, std::string SendString, Completion SendCompleteInvoke);
  void UnifyRankServerConnectData(std::string_view SendKey, std::string SendString, Completion SendCompleteInvoke);
  void ServerDungeonRankingConnectData(std::string_view SendKey, std::string SendString, Completion SendCompleteInvoke);
  void ServerInfinityRankingConnectData(std::string_view SendKey, std::string SendString,
                                        Completion SendCompleteInvoke);

  using Feature = void (RedisServerConnect::*)(std::string_view, std::string, Completion);
  /// Asks in one of the ways above, and goes on when the answer is there, on the main thread. None when the server did
  /// not answer, for whatever reason.
  engine::Task<std::optional<std::string>> Ask(Feature feature, std::string command, std::string body);
  /// The same for an answer in JSON; null when there is none.
  engine::Task<engine::Value> AskForJson(Feature feature, std::string command, std::string body);

  /// The command is the whole path.
  void RedisServerConnectData(std::string SendKey, std::string SendString, Completion SendCompleteInvoke);
  /// Raises an error when no request can be made of it; the completion is not called then.
  void RedisServerConnectData(std::string SendKey, int portNum, std::string SendString, Completion SendCompleteInvoke);
};
