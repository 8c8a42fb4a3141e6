/*
 * Collects requests for stats and answers them later in one go. AddCalcStatus queues a callback;
 * ThreadingThread hands empty bonuses to those of accounts, then each unit to its own. Units are
 * held as plain pointers, so a unit must outlive its request.
 */
#include "game/combat/Status_Calculator.h"

#include <exception>
#include <utility>
#include <vector>

#include "engine/frame/Log.h"
#include "game/combat/Status_Unit.h"
#include "game/core/Game.h"

namespace {

std::vector<Status_Calculator::AccountResult> accounts;
std::vector<std::pair<Status_Unit*, Status_Calculator::UnitResult>> units;
const Game::Forget forget(Status_Calculator::ClearList);

template <class F>
void logged(F answer) {
  try {
    answer();
  } catch (const std::exception& error) {
    engine::log::error("a stat calculation: {}", error.what());
  }
}

}  // namespace

void Status_Calculator::AddCalcStatus(Account&, AccountResult result) { accounts.push_back(std::move(result)); }
void Status_Calculator::AddCalcStatus(Status_Unit& unit, UnitResult result) {
  units.emplace_back(&unit, std::move(result));
}

void Status_Calculator::ThreadingThread() {
  // The list is taken out first: an account request made by an answer waits for the next call.
  for (auto& result : std::exchange(accounts, {})) logged([&] { result({}, {}); });
  for (auto& [unit, result] : std::exchange(units, {})) logged([&] { result(*unit); });
}

void Status_Calculator::ClearList() {
  accounts.clear(), units.clear();
  Status_Unit::ClearPow();
}
