#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the sand clock is built: it never runs, and is not stored.
class SandClockManager : public FireBaseStorageControl {
 public:
  bool isActivate = false, ChangeSceneWaiting = false;
  bool isBossTryActive = false;            ///< it has sent the player ahead to a boss
  void DeactiveateSandClock() {}           ///< ends the replay
  void DeactiveateSandClockClearBoss() {}  ///< the boss is beaten
};
REGISTER_PART(SandClockManager);
