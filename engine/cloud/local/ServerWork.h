#pragma once
// What the local server does by itself: it ends a season, pays it, and notices what nobody asked about. Each feature
// brings its works, outside of any function in a .cpp:
//
//   static const ServerWork daily("GuildVisits",
//       [](Records&, const ServerMoment&, std::int64_t before) { return std::optional((before / 86400 + 1) * 86400); },
//       [](Records& records, const ServerWork::Turn& turn) { ... });
//
// A work runs on the store's thread before the first call after its moment, whoever wants what, as a transaction of its
// own that also notes that the moment is done: once for all games on the store, and a clock that was put back brings
// nothing again. Sheets are read with ServerTable, as in a command.
//
// What it writes into documents that players write, too, it owes them as an Errand (Errand.h): a letter with
// MailBoxManager::OweMail. One of them who holds his document must not hold up the work for all.
//
// - After a long absence it runs once, for the last moment that has passed. Who owes something for each of them walks
//   through those after `since`.
// - A new store begins with the last moment that lies behind it, `since` the one before.
// - What it throws is logged, and it is tried again a minute later. Whose call it ran before notices nothing.
// - Without the sheets of a game (a test that names no data folder) nothing runs.
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/cloud/local/Errand.h"
#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"

namespace engine::cloud::local {

struct ServerWork {
  struct Turn : ServerMoment {
    std::int64_t moment = 0;  ///< that is due; `time` is the present
    std::int64_t since = 0;   ///< the last one that was done
  };
  /// The first moment after `before`, in seconds since 1970; none when nothing is to come. The answer may depend on the
  /// sheets and on documents, not on `now.time`: it is remembered until it has passed, or until a document changes that
  /// was looked at for it. After an absence it is asked for one moment after the other, so let them lie hours apart.
  using Next = std::optional<std::int64_t> (*)(Records& records, const ServerMoment& now, std::int64_t before);
  using Work = void (*)(Records& records, const Turn& turn);

  /// The name is stored, and never changes.
  ServerWork(const char* name, Next next, Work work);
};

/// Of one store: does what is due. It is called before every call of the store, so it remembers when that will be.
class ServerWorks {
 public:
  /// Does its argument as one transaction.
  using Transaction = Errands::Transaction;
  /// Works that have not begun before `until` wait for the next call.
  void catchUp(Database& reading, const ServerMoment& now, const Transaction& transaction,
               Errands::Clock::time_point until = Errands::Clock::time_point::max()) noexcept;
  /// Does what transactions have noted to be owed. What is not begun before `until` waits for the next call.
  void payDebts(Database& reading, const ServerMoment& now, const Transaction& transaction,
                Errands::Clock::time_point until = Errands::Clock::time_point::max()) noexcept {
    errands_.run(reading, now, transaction, until);
  }
  /// What a transaction of this store wrote, whoever's it was.
  void changed(const Records::Paths& paths);

 private:
  struct Coming {
    std::int64_t moment;
    Records::Paths seen;  // the answer holds while these are as they were
  };
  std::map<std::string, Coming> coming_;        // by name
  std::map<std::string, std::int64_t> failed_;  // when, by name
  Errands errands_;
  std::int64_t version_ = 0;  // of the database, as others wrote it
};

}  // namespace engine::cloud::local
