/*
 * Collects requests for the stats of accounts and units and answers them together when
 * ThreadingThread runs. A unit's request leads to CalcOnce, which skips the work if the record
 * already has values for this frame, and then to the callback. The two queues and the frame
 * counter are shared by all callers. A queued request holds a bare pointer, so the destructor of
 * Status_Unit withdraws its requests through Forget.
 */
#include "game/combat/stats/Status_Calculator.h"

#include <exception>
#include <utility>

#include "engine/frame/Log.h"
#include "game/combat/ThreadQue.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"

namespace {

struct AccountRequest {
  Account* account;
  Status_Calculator::AccountResult result;
};
struct UnitRequest {
  Status_Unit* unit;  // none once the record has ended
  Status_Calculator::UnitResult result;
};

ThreadQue<AccountRequest> accounts;
ThreadQue<UnitRequest> units;
unsigned frame = 0;
FORGET(Status_Calculator::ClearList);

// An exception ends only the answer that threw it; the requests behind it are still served.
template <class F>
void logged(F answer) {
  try {
    answer();
  } catch (const std::exception& error) {
    engine::log::error("a stat calculation: {}", error.what());
  }
}

}  // namespace

void Status_Calculator::AddCalcStatus(Account& BaseInfo, AccountResult ResultAction) {
  accounts.Enqueue({&BaseInfo, std::move(ResultAction)});
}
void Status_Calculator::AddCalcStatus(Status_Unit& BaseInfo, UnitResult ResultAction) {
  units.Enqueue({&BaseInfo, std::move(ResultAction)});
}

void Status_Calculator::ThreadingThread() {
  // A new number differs from the frame kept in each record, so the first request of a frame
  // calculates again.
  frame++;
  accounts.Serve([](AccountRequest request) {
    logged([&] {
      Bonuses bonuses = ClacStatus(*request.account);
      request.result(std::move(bonuses.characters), std::move(bonuses.account));
    });
  });
  units.Serve([](UnitRequest request) {
    if (!request.unit) return;
    logged([&] {
      request.unit->CalcOnce(frame);
      if (request.result) request.result(*request.unit);
    });
  });
}

void Status_Calculator::ClearList() {
  accounts.ClearList(), units.ClearList();
  Status_Unit::ClearPow();
}

void Status_Calculator::Forget(const Status_Unit& unit) {
  units.Forget([&unit](const UnitRequest& request) { return request.unit == &unit; });
}
