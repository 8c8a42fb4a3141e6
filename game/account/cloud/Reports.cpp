/*
 * Keeps reports in the account's data until the ranking server has answered them. Add appends one,
 * and AwaitStore marks it when the save has succeeded. Step and AreTold start SendAll, never two
 * rounds at once, and it hands the marked ones to Send. Whatever waits for the server holds the
 * account meanwhile, and Send asks IsLive afresh afterwards, since another account may be in its
 * place by then.
 */
#include "game/account/cloud/Reports.h"

#include <algorithm>
#include <map>

#include "engine/frame/World.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"

namespace {

constexpr double pauseAfterFailure = 10;            // real seconds
constexpr std::int64_t longestWait = 15 * 86400LL;  // seconds: the season that a report belongs to is over then

std::map<std::string, Reports::Kind, std::less<>>& kinds() {
  static std::map<std::string, Reports::Kind, std::less<>> all;  // filled while other statics are made
  return all;
}

}  // namespace

// The map keeps a copy under the name that reports are stored with. Of two kinds with one name the
// first stays, as emplace replaces nothing.
Reports::Kind::Kind(const char* name, RedisServerConnect::Feature of, const char* sentAs, Answered then)
    : feature(of), command(sentAs), answered(then) {
  kinds().emplace(name, *this);
}

// --- storing ---------------------------------------------------------------------------------------------------------

Reports::Reports(std::string key, const engine::Map& userData, bool isConverteJson, Account& inst)
    : Reports(std::move(key), inst) {
  Load(userData, isConverteJson);
  // Numbers are not stored, so loaded reports are counted anew from 1. They count as stored by the
  // default of `isStored`.
  for (Report& report : waiting) report.number = ++lastNumber;
}

void Reports::Report::Fields(StoredFields& stored) {
  stored("kind", kind);
  stored("body", body);
  stored("note", note);
  stored("time", time);
}

void Reports::Fields(StoredFields& stored) { stored("waiting", waiting); }

// --- what waits ------------------------------------------------------------------------------------------------------

int Reports::Add(std::string kind, const engine::Map& body, engine::Map note) {
  Report report{std::move(kind), engine::toJson(body), std::move(note), TimeControl::Secs(), ++lastNumber, false};
  waiting.push_back(std::move(report));
  AwaitStore(lastNumber).forget();
  return lastNumber;
}

/// What is not stored yet must not be known to anybody else.
Task<> Reports::AwaitStore(int number) {
  auto held = account.shared_from_this();  // and with it this part
  if (!co_await account.WhenStored()) co_return;
  for (Report& report : waiting) report.isStored |= report.number == number;
  // Lifts the pause after a failure, so that the new report need not wait for it.
  nextRound = 0;
  Step();
}

bool Reports::IsWaiting(int number) const { return std::ranges::count(waiting, number, &Report::number); }
bool Reports::SetNote(int number, engine::Map note) {
  auto report = std::ranges::find(waiting, number, &Report::number);
  if (report == waiting.end()) return false;
  report->note = std::move(note);
  UpdateFlagSet();
  return true;
}

bool Reports::HasAny(const std::string& kind) const { return std::ranges::count(waiting, kind, &Report::kind); }

bool Reports::IsLive() const {
  return Account::isSetInst() && Account::Inst.get() == &account && GameManager::Inst && FirebaseManager::Inst &&
         FirebaseManager::Inst->user && !FirebaseManager::Branch().empty();
}

// --- sending ---------------------------------------------------------------------------------------------------------

void Reports::Step() {
  if (waiting.empty() || (sending && !sending->done()) || Game::World().time().real < nextRound) return;
  sending = SendAll();
}

Task<bool> Reports::AreTold(std::string kind) {
  auto held = account.shared_from_this();
  // A round sends the copy of the list it began with, so a report added later needs a second one.
  // Two is the limit, or a silent server would hold the caller forever. The pause after a failure
  // does not count here.
  for (int rounds = 0; rounds < 2 && HasAny(kind); rounds++) {  // one may have come while the last round ran
    if (!sending || sending->done()) sending = SendAll();
    co_await *sending;
  }
  co_return IsLive() && !HasAny(kind);
}

Task<> Reports::SendAll() {
  auto held = account.shared_from_this();
  bool hasFailed = false;
  // Goes through a copy, because Send erases from `waiting` and Add may append to it while an
  // answer is awaited. A report not stored yet is passed over and is no failure.
  for (const Report& report : std::vector(waiting))
    if (IsLive() && report.isStored && !co_await Send(report)) hasFailed = true;
  if (hasFailed) nextRound = Game::World().time().real + pauseAfterFailure;
}

Task<bool> Reports::Send(Report report) {
  auto kind = kinds().find(report.kind);
  std::optional<std::string> answer;
  // A kind that nobody has registered gets no answer; its report stays until `longestWait` is
  // over.
  if (kind != kinds().end())
    answer = co_await GameManager::Inst->serverConnect->Ask(kind->second.feature, kind->second.command, report.body);
  if (!IsLive()) co_return false;
  // Without an answer the report is kept for 15 * 86400 = 1,296,000 seconds after it was made. The
  // first failure from then on drops it, and no handler is called.
  if (!answer && TimeControl::Secs() < report.time + longestWait) co_return false;
  // Searched again by number, since the list may have changed during the wait.
  auto here = std::ranges::find(waiting, report.number, &Report::number);
  if (here == waiting.end()) co_return true;
  report.note = std::move(here->note);  // it may have another one by now
  // Goes before the handler runs, so that a save made there already forgets the report, and the
  // handler may add new ones.
  waiting.erase(here);
  UpdateFlagSet();
  if (answer && kind->second.answered) kind->second.answered(*answer, report.note);
  co_return true;
}
