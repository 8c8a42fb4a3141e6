// How the application object learns what time it is by the server's clock.
#include "engine/cloud/Cloud.h"
#include "engine/cloud/ServerTime.h"
#include "game/core/GameManager.h"
#include "game/core/Ignored.h"
#include "game/core/time/TimeControl.h"

namespace {

constexpr double patience = 10;  // seconds that a request may take
constexpr double betweenRequests = 1;

bool take(const Task<std::string>& request) {
  if (!request.done()) {
    log::warning("the time server does not answer");
    return false;
  }
  try {
    if (auto date = DateTime::FromHttp(request.result())) {
      TimeControl::SetServerTime(double(*date - TimeControl::BaseTime));
      return true;
    }
    log::warning("the time server answers no date: {}", request.result());
  } catch (const std::exception& error) {
    log::warning("the time server cannot be asked: {}", error.what());
  }
  return false;
}

}  // namespace

void GameManager::EndConnectUrl(bool forceCall) {
  if (CallGetTime && !forceCall) return;
  CallGetTime.stop();
  TimeControl::UpdateTime();
  CallGetTime = start(GetTimeControl());
}

Routine GameManager::GetTimeControl() {
  for (;;) {
    Task<std::string> request = world().part<cloud::Cloud>().backend().serverTime().date();
    Ignored(request).forget();  // it may come too late, or after a fresh one took its place
    double end = time().real + patience;
    co_await until([this, request, end] { return request.done() || time().real >= end; });
    if (take(request)) co_return;
    co_await realSeconds(betweenRequests);
  }
}
