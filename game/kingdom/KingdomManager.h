#pragma once
#include "game/account/FireBaseStorageControl.h"

/// The player's ladder in the capsule kingdom. Stand-in until the kingdom is built: no account has one.
class KingdomManager : public FireBaseStorageControl {
 public:
  using FireBaseStorageControl::FireBaseStorageControl;
  struct Kingdom {
    int curLv = 1;
  } kingdom;
  int GetKingdomInitMonth() const { return InitMonth; }  ///< 300 once the ladder has been reset
  void InitMonthFirstDay() { kingdom.curLv = 1, InitMonth = 300, UpdateFlagSet(); }

 private:
  int InitMonth = 300;
};
