/*
 * Runs the works that features have registered, once their moments have passed. look() walks a
 * work's moments from the last one done up to the present; catchUp() does this outside of a
 * transaction first, and starts one just for what is due. Moments still to come are remembered
 * with the paths they were worked out from, until changed() or a new database version drops them.
 */
#include "engine/cloud/local/ServerWork.h"

#include "engine/cloud/local/Database.h"
#include "engine/frame/Log.h"

namespace engine::cloud::local {
namespace {

constexpr std::int64_t retry = 60, firstLook = 400 * 86400;  // seconds
constexpr std::int64_t never = std::numeric_limits<std::int64_t>::max();

struct Entry {
  ServerWork::Next next;
  ServerWork::Work work;
};

std::map<std::string, Entry>& works() {
  static std::map<std::string, Entry> all;  // filled while other statics are made
  return all;
}

std::string noteOf(const std::string& name) { return "work " + name; }

struct Look {
  std::optional<ServerWork::Turn> due;  ///< the last moment that has passed and is not done
  std::int64_t coming = never;          ///< the first that has not passed
};

Look look(Records& records, const std::string& name, const Entry& entry, const ServerMoment& now) {
  ServerWork::Turn turn;
  static_cast<ServerMoment&>(turn) = now;
  auto done = records.kept(noteOf(name));
  // A store without a note starts its search 400 days back.
  turn.moment = turn.since = done ? done->integer() : now.time - firstLook;
  Look found;
  while (auto next = entry.next(records, now, turn.moment)) {
    // A moment that does not move on would keep this loop going for ever.
    if (*next <= turn.moment) break;
    if (*next > now.time) {
      found.coming = *next;
      break;
    }
    // Daily work done on day 10 and looked at in the middle of day 12 gets `moment` 12 and `since`
    // 10. Without a note `since` follows one step behind, so it would be 11.
    if (!done) turn.since = turn.moment;
    turn.moment = *next;
    found.due = turn;
  }
  return found;
}

}  // namespace

ServerWork::ServerWork(const char* name, Next next, Work work) { works()[name] = {next, work}; }

void ServerWorks::catchUp(Database& reading, const ServerMoment& now, const Transaction& transaction,
                          Errands::Clock::time_point until) noexcept {
  if (now.storage.empty()) return;
  std::int64_t version = version_;
  // If the version cannot be read, it stays as it was and nothing is dropped.
  guarded("looking for what others wrote", [&] { version = reading.version(); });
  if (std::exchange(version_, version) != version) {
    coming_.clear();
    errands_.othersWrote();
  }
  for (auto& [name, entry] : works()) {
    if (Errands::Clock::now() >= until) return;
    auto known = coming_.find(name);
    if (known != coming_.end() && now.time < known->second.moment) continue;
    auto before = failed_.find(name);
    // The distance counts both ways, so a clock that was put back does not hold up the next try
    // for long.
    if (before != failed_.end() && std::abs(now.time - before->second) < retry) continue;
    try {
      Records::Paths seen;
      Records records(reading, &seen);
      Look found = look(records, name, entry, now);
      if (!found.due) {
        coming_[name] = {found.coming, std::move(seen)};
        continue;
      }
      coming_.erase(name);
      transaction([&](Records& writing) {
        // Asked again: another game may have done it meanwhile.
        auto turn = look(writing, name, entry, now).due;
        if (!turn) return;
        entry.work(writing, *turn);
        // Noted in the same transaction as the work: either both are stored or neither, and the
        // moment is not done twice.
        writing.keep(noteOf(name), turn->moment);
      });
      failed_.erase(name);
    } catch (const std::exception& error) {
      log::error("the server could not do its work {}: {}", name, error.what());
      failed_[name] = now.time;
    }
  }
}

void ServerWorks::changed(const Records::Paths& paths) {
  errands_.changed(paths);
  // A forgotten moment is worked out anew by the next catchUp().
  std::erase_if(coming_, [&](auto& one) {
    return std::ranges::any_of(one.second.seen, [&](const std::string& seen) {
      return std::ranges::any_of(paths, [&](const std::string& path) { return concerns(path, seen); });
    });
  });
}

}  // namespace engine::cloud::local
