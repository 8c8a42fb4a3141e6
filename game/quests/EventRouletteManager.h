#pragma once
#include "engine/frame/Task.h"

/// Stand-in until the events are built. It is never stored with the account.
class EventRouletteManager {
 public:
  engine::Task<> Initialize() { return engine::Task<>::ready(); }
};
