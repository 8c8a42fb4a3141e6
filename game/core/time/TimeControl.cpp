#include "game/core/time/TimeControl.h"

#include "engine/device/Device.h"
#include "engine/frame/World.h"
#include "game/core/Game.h"

struct TimeControlReset {
  static void Reset() {
    TimeControl::CurrentDeltaTime = 0;
    TimeControl::RealtimeSinceStartup = TimeControl::CurTime = TimeControl::serverTime = TimeControl::clientTime = 0;
    TimeControl::isSetServerTime = false;
  }
};
FORGET(TimeControlReset::Reset);

void TimeControl::UpdateTime() {
  const engine::Time& time = Game::World().time();
  RealtimeSinceStartup = time.real;
  CurrentDeltaTime = time.delta;
  CurTime = ServerTime();  // the first read stamps the clock, so it comes before the difference is taken
  CurTime += RealtimeSinceStartup - clientTime;
}

double TimeControl::ServerTime() {
  if (!isSetServerTime) {
    isSetServerTime = true;
    // A device whose clock stands before 1970 has lost its time: nothing that is stored is older than that.
    serverTime = double(std::max<std::int64_t>(Game::World().device().clockMilliseconds(), 0)) / 1000 - GapTime;
    clientTime = Game::World().time().real;
  }
  return serverTime + GapTime;
}

void TimeControl::SetServerTime(double sinceBaseTime) {
  isSetServerTime = true;
  serverTime = sinceBaseTime;
  clientTime = Game::World().time().real;
  UpdateTime();
}
