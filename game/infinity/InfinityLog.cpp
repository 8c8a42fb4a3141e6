/*
 * Keeps a log of dungeon steps in the cloud, in a folder of the signed-in user. Write adds one
 * document per step and RemoveOld deletes those older than a week. Both do nothing without a user,
 * and neither waits for the cloud to answer.
 */
#include "game/infinity/InfinityLog.h"

#include "engine/cloud/Documents.h"
#include "engine/frame/Log.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/time/GameWeek.h"
#include "game/core/time/TimeControl.h"

namespace {

/// None while nobody is signed in.
std::string Folder() {
  auto user = FirebaseManager::Inst ? FirebaseManager::Inst->User() : std::nullopt;
  return user ? *user + "/Infinity_LOG" : "";
}

// Takes the folder by value, because the coroutine goes on after its caller has returned.
engine::Task<> RemoveBefore(std::string folder, std::int64_t moment) {
  auto& documents = FirebaseManager::Inst->Cloud().documents();
  try {
    engine::cloud::Query old;
    old.where = {{"time", engine::cloud::Compare::less, moment}};
    // Removed one by one: after an error the rest stay until a later call, and the error goes no
    // further than the log.
    for (auto& entry : co_await documents.find(folder, std::move(old)))
      co_await documents.remove(folder + "/" + entry.id);
  } catch (const std::exception& error) {
    engine::log::info("old steps in the infinity dungeon stay: {}", error.what());
  }
}

}  // namespace

void InfinityLog::Write(const engine::Map& fields) {
  std::string folder = Folder();
  if (folder.empty()) return;
  std::int64_t now = TimeControl::Secs();
  engine::Map entry{{"time", now}};
  for (auto& [name, value] : fields) entry.set(name, value);
  // The random ending keeps two steps of the same second from overwriting each other.
  FirebaseManager::Inst->Cloud()
      .documents()
      .set(fmt::format("{}/{}_{}", folder, now, AccountLevel::RandomString(5)), std::move(entry))
      .forget();
}

void InfinityLog::RemoveOld() {
  std::string folder = Folder();
  if (!folder.empty()) RemoveBefore(std::move(folder), TimeControl::Secs() - GameWeek::Length).forget();
}
