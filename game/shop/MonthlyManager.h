#pragma once
#include "engine/frame/Task.h"
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the shop is built: it is not stored.
class MonthlyManager : public FireBaseStorageControl {
 public:
  engine::Task<bool> Check() { return engine::Task<bool>::ready(false); }  ///< mails what is due today
  engine::Task<> Initialize() { return engine::Task<>::ready(); }
};
REGISTER_PART(MonthlyManager);
