#include "game/combat/stats/Status_Calculator.h"

#include <exception>
#include <utility>
#include <vector>

#include "engine/frame/Log.h"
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

/// Requests in the order in which they came. An answer may ask again, or drop everything.
template <class Request>
struct Queue {
  std::vector<Request> waiting, served;  // both keep their room

  template <class F>
  void Serve(F answer) {
    std::swap(waiting, served);
    for (std::size_t i = 0; i < served.size(); i++) answer(Request(std::move(served[i])));
    served.clear();
  }
  void Clear() { waiting.clear(), served.clear(); }
};

Queue<AccountRequest> accounts;
Queue<UnitRequest> units;
unsigned frame = 0;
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

void Status_Calculator::AddCalcStatus(Account& BaseInfo, AccountResult ResultAction) {
  accounts.waiting.push_back({&BaseInfo, std::move(ResultAction)});
}
void Status_Calculator::AddCalcStatus(Status_Unit& BaseInfo, UnitResult ResultAction) {
  units.waiting.push_back({&BaseInfo, std::move(ResultAction)});
}

/// Stand-in until the collections are built: nobody owns anything.
Status_Calculator::Bonuses Status_Calculator::ClacStatus(Account&, std::vector<Part>*) { return {}; }

void Status_Calculator::ThreadingThread() {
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
  accounts.Clear(), units.Clear();
  Status_Unit::ClearPow();
}

void Status_Calculator::Forget(const Status_Unit& unit) {
  for (auto* requests : {&units.waiting, &units.served})
    for (UnitRequest& request : *requests)
      if (request.unit == &unit) request = {};
}
