#include "game/pvp/PvpConnect.h"

#include "engine/frame/Log.h"
#include "engine/frame/World.h"
#include "engine/value/Json.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"

engine::Map PvpConnect::Head(std::int64_t season) {
  return {{"account", FirebaseManager::Inst->UserUid()}, {"day", season}};
}

engine::Task<std::optional<std::string>> PvpConnect::Ask(std::string_view asked, engine::Map body) {
  std::string command(asked);
  if (!GameManager::Inst || FirebaseManager::Branch().empty()) co_return std::nullopt;
  engine::TaskSource<std::string> source(Game::World().queue());
  engine::Task<std::string> answer = source.task();
  GameManager::Inst->serverConnect->ServerConnectData(
      command, engine::toJson(body), [source = std::move(source)](bool success, std::string text) {
        success ? source.finish(std::move(text)) : source.fail(std::runtime_error(std::move(text)));
      });
  try {
    co_return co_await std::move(answer);
  } catch (const std::exception& error) {
    engine::log::info("{} was not answered: {}", command, error.what());
    co_return std::nullopt;
  }
}

void PvpConnect::Tell(std::string_view command, engine::Map body) {
  if (GameManager::Inst && !FirebaseManager::Branch().empty())
    GameManager::Inst->serverConnect->ServerConnectData(command, engine::toJson(body), {});
}
