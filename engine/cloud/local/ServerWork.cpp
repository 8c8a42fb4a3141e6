#include "engine/cloud/local/ServerWork.h"

#include "engine/cloud/local/Records.h"
#include "engine/frame/Log.h"

namespace engine::cloud::local {
namespace {

constexpr std::int64_t retry = 60, firstLook = 400 * 86400;  // seconds

struct Entry {
  ServerWork::Next next;
  ServerWork::Work work;
};

std::map<std::string, Entry>& works() {
  static std::map<std::string, Entry> all;  // filled while other statics are made
  return all;
}

std::string noteOf(const std::string& name) { return "work " + name; }

/// The last moment that has passed and is not done; none when there is none.
std::optional<ServerWork::Turn> due(Records& records, const std::string& name, const Entry& entry,
                                    const ServerMoment& now) {
  ServerWork::Turn turn;
  static_cast<ServerMoment&>(turn) = now;
  auto done = records.kept(noteOf(name));
  turn.moment = turn.since = done ? done->integer() : now.time - firstLook;
  bool found = false;
  while (auto next = entry.next(records, now, turn.moment)) {
    if (*next <= turn.moment || *next > now.time) break;
    if (!done) turn.since = turn.moment;
    turn.moment = *next;
    found = true;
  }
  return found ? std::optional(turn) : std::nullopt;
}

}  // namespace

ServerWork::ServerWork(const char* name, Next next, Work work) { works()[name] = {next, work}; }

void ServerWorks::catchUp(Records& reading, const ServerMoment& now, const Transaction& transaction) noexcept {
  if (now.storage.empty()) return;
  for (auto& [name, entry] : works()) {
    auto before = failed_.find(name);
    if (before != failed_.end() && std::abs(now.time - before->second) < retry) continue;
    try {
      if (!due(reading, name, entry, now)) continue;
      transaction([&](Records& records) {
        // Asked again: another game may have done it meanwhile.
        auto turn = due(records, name, entry, now);
        if (!turn) return;
        entry.work(records, *turn);
        records.keep(noteOf(name), turn->moment);
      });
      failed_.erase(name);
    } catch (const std::exception& error) {
      log::error("the server could not do its work {}: {}", name, error.what());
      failed_[name] = now.time;
    }
  }
}

}  // namespace engine::cloud::local
