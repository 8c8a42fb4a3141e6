/*
 * Passes the arena's commands to the game's server connection as JSON, either waiting for the
 * answer or not.
 */
#include "game/pvp/PvpConnect.h"

#include "engine/value/Json.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/GameManager.h"

engine::Map PvpConnect::Head(std::int64_t season) {
  return {{"account", FirebaseManager::Inst ? FirebaseManager::Inst->UserUid() : ""}, {"day", season}};
}

engine::Task<std::optional<std::string>> PvpConnect::Ask(std::string_view command, engine::Map body) {
  // Without a game manager or a branch the task is finished at once with nothing, so callers treat
  // it like a server that did not answer.
  if (!GameManager::Inst || FirebaseManager::Branch().empty())
    return engine::Task<std::optional<std::string>>::ready(std::nullopt);
  return GameManager::Inst->serverConnect->Ask(&RedisServerConnect::ServerConnectData, std::string(command),
                                               engine::toJson(body));
}

// Under the same conditions nothing is sent, and the caller is not told.
void PvpConnect::Tell(std::string_view command, engine::Map body) {
  if (GameManager::Inst && !FirebaseManager::Branch().empty())
    GameManager::Inst->serverConnect->ServerConnectData(command, engine::toJson(body), {});
}
