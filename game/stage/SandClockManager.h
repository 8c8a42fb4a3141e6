#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the sand clock is built: it is not stored.
class SandClockManager : public FireBaseStorageControl {
 public:
  bool isActivate = false, ChangeSceneWaiting = false;
};
REGISTER_PART(SandClockManager);
