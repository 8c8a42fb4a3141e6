#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the raids are built: it is not stored.
class RaidInfoControl : public FireBaseStorageControl {
 public:
  void ReleaseListen() {}  ///< forgets the running season
};
REGISTER_PART(RaidInfoControl);
