#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the ads are built: it is not stored.
class AdvertAttendent : public FireBaseStorageControl {
 public:
  void AddAutoGoldTime(float /*seconds*/) {}
  void UpdatePassedTime() {}
  bool isNextRewardOn() const { return false; }    ///< a gift for the time played can be taken
  int GetCountCanReceive() const { return 0; }     ///< how many of them
  bool isResetCheck() { return false; }  ///< whether a new day has begun, which starts its steps anew
};
REGISTER_PART(AdvertAttendent);
