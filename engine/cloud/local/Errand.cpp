/*
 * Notes work as documents in one collection and later carries it out, each piece removed in the
 * same transaction that does it. Errand registers a kind's function and writes the notes;
 * Errands::run reads them back in the order of their numbers, finds the function by the stored
 * kind and calls it through settle. Between calls Errands remembers what it has read but not
 * begun, which notes failed and when, and whether a new look at the collection is due.
 */
#include "engine/cloud/local/Errand.h"

#include <algorithm>

#include "engine/cloud/local/Database.h"
#include "engine/frame/Log.h"

namespace engine::cloud::local {
namespace {

/// Players can read no collection that ends so, and nobody watches it.
constexpr const char *owed = "SERVER_ERRAND_LOG", *counter = "errands";
constexpr std::int64_t firstPause = 60, longestPause = 3600;  // seconds

std::map<std::string, Errand::Run, std::less<>>& kinds() {
  static std::map<std::string, Errand::Run, std::less<>> all;  // filled while other statics are made
  return all;
}

std::string pathOf(std::string_view id) { return fmt::format("{}/{}", owed, id); }

// A slash would split the id into further parts of a path, so "Letter" and "ann/x" become "Letter
// ann x".
std::string idOf(std::string_view kind, std::string_view name) {
  std::string id = fmt::format("{} {}", kind, name);
  std::ranges::replace(id, '/', ' ');
  return id;
}

// The note is read again inside the transaction, because the copy in `one` may be old by now.
// Removing it before the work lets the work note the same name anew.
void settle(Records& records, const Document& one, const ServerMoment& now) {
  auto present = records.get(pathOf(one.id));
  if (!present) return;  // another game has done it meanwhile
  records.remove(pathOf(one.id));
  kinds().find(one.fields["kind"].text())->second(records, now, (*present)["what"].map());
}

}  // namespace

Errand::Errand(const char* kind, Run run) : kind_(kind) { kinds()[kind] = run; }

void Errand::owe(Records& records, std::string_view name, Map what) const {
  // The counter grows in the same transaction as the note; a note that replaces one of its name
  // moves to the end.
  std::int64_t number = records.kept(counter).value_or(0).integer() + 1;
  records.keep(counter, number);
  records.set(pathOf(idOf(kind_, name)), {{"kind", kind_}, {"number", number}, {"what", std::move(what)}});
}

bool Errand::isOwed(Records& records, std::string_view name) const {
  return records.get(pathOf(idOf(kind_, name))).has_value();
}

// The absolute difference keeps a clock that was set back far from prolonging the pause.
bool Errands::waits(const std::string& id, std::int64_t now) const {
  auto failure = failed_.find(id);
  return failure != failed_.end() && std::abs(now - failure->second.at) < failure->second.pause;
}

/// Who of them fails is found out by doing them one by one.
bool Errands::doTogether(const std::vector<Document>& all, const ServerMoment& now, const Transaction& transaction) {
  try {
    transaction([&](Records& writing) {
      for (const Document& one : all) settle(writing, one, now);
    });
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

void Errands::run(Database& reading, const ServerMoment& now, const Transaction& transaction,
                  Clock::time_point until) noexcept {
  if (now.storage.empty()) return;
  bool isTime = std::ranges::any_of(failed_, [&](auto& one) { return !waits(one.first, now.time); });
  mayOwe_ = mayOwe_ || isTime;
  guarded("looking for what the server owes", [&] {
    while (!next_.empty() || std::exchange(mayOwe_, false)) {
      if (next_.empty()) {
        std::vector<Document> all;
        try {
          all = Records(reading).find(owed, {.order = "number"});
        } catch (...) {
          // The loop has already cleared the flag, so a failed read must raise it again or the
          // notes would be forgotten.
          mayOwe_ = true;
          throw;
        }
        // Failures whose note is gone are dropped, so a later note of that name starts with the
        // first pause.
        std::erase_if(failed_,
                      [&](auto& one) { return std::ranges::find(all, one.first, &Document::id) == all.end(); });
        std::erase_if(all, [&](const Document& one) {
          return !kinds().contains(one.fields["kind"].text()) || waits(one.id, now.time);
        });
        if (all.size() > 1 && !reading.isShared() && doTogether(all, now, transaction)) continue;
        next_.assign(std::move_iterator(all.begin()), std::move_iterator(all.end()));
      }
      for (; !next_.empty(); next_.pop_front()) {
        if (Clock::now() >= until) return;
        const Document& one = next_.front();
        try {
          transaction([&](Records& writing) { settle(writing, one, now); });
          failed_.erase(one.id);
        } catch (const std::exception& error) {
          mayOwe_ = true;
          // If this raises, the error leaves the loop before a failure is recorded, and the note
          // stays at the front.
          reading.version();  // without a connection nothing has failed by itself
          auto before = failed_.find(one.id);
          // The pauses run 60, 120, 240, 480, 960, 1920 and then 3600, as 3840 is cut to the
          // longest.
          std::int64_t pause = before == failed_.end() ? firstPause : std::min(2 * before->second.pause, longestPause);
          failed_[one.id] = {now.time, pause};
          log::error("the server could not do \"{}\", and tries again in {} s: {}", one.id, pause, error.what());
        }
      }
    }
  });
}

void Errands::changed(const Records::Paths& paths) {
  auto first = paths.lower_bound(owed);
  if (first != paths.end() && first->starts_with(owed)) mayOwe_ = true;
}

}  // namespace engine::cloud::local
