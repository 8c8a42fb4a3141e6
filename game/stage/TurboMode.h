#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the turbo boost is built: it is off, and not stored.
class TurboMode : public FireBaseStorageControl {
 public:
  bool ContainsKey(int /*ShopBuff::Status*/) const { return false; }  ///< whether it is on and raises this
};
REGISTER_PART(TurboMode);
