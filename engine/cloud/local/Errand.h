#pragma once
// What the server owes one player or one guild, a letter, say, or a long piece of its own work, as the end of a season.
// It is noted with whatever it follows from, and done right after that in a transaction of its own. So one document
// that cannot be read, or that somebody holds, delays nobody but the one whom it belongs to. On a player's own disk all
// that is owed shares one transaction, since each forces a write; when that fails they go one by one there, too. Each
// kind stands outside of any function in a .cpp:
//
//   static const Errand letter("Letter", [](Records& records, const ServerMoment& now, const Map& what) { ... });
//   letter.owe(records, "ann StoneWeek_1700000000", {{"user", "LIVE_USER/ann"}, ...});
//
// - They are done in the order in which they were noted. One may note others.
// - Who fails is logged and tried again a minute later, then after longer and longer pauses. The others go on.
// - That it is done is stored together with what it has done: a server that is killed neither forgets nor repeats it.
#include <chrono>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"

namespace engine::cloud::local {

class Errand {
 public:
  using Run = void (*)(Records& records, const ServerMoment& now, const Map& what);

  /// The kind is stored, and never changes.
  Errand(const char* kind, Run run);
  /// Within a transaction of the server. One of the same name that still waits gives way to this.
  void owe(Records& records, std::string_view name, Map what) const;
  /// Whether one of this name still waits: what it reads must not be cleared away.
  bool isOwed(Records& records, std::string_view name) const;

 private:
  const char* kind_;
};

/// Of one store: does what is owed.
class Errands {
 public:
  using Transaction = std::function<void(const std::function<void(Records&)>&)>;
  using Clock = std::chrono::steady_clock;

  /// What is not begun before `until` waits for the next call.
  void run(Database& reading, const ServerMoment& now, const Transaction& transaction,
           Clock::time_point until = Clock::time_point::max()) noexcept;
  void changed(const Records::Paths& paths);
  void othersWrote() { mayOwe_ = true; }

 private:
  struct Failure {
    std::int64_t at, pause;  // seconds
  };
  bool waits(const std::string& id, std::int64_t now) const;
  static bool doTogether(const std::vector<Document>& all, const ServerMoment& now, const Transaction& transaction);

  std::deque<Document> next_;  // read already: each time anew, thousands would take longer than there is time
  bool mayOwe_ = true;         // more than those
  std::map<std::string, Failure> failed_;
};

}  // namespace engine::cloud::local
