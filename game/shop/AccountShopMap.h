#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the shop is built: it is not stored.
class AccountShopMap : public FireBaseStorageControl {
 public:
  void UpdateTime() {}  ///< every frame: ends the buffs whose time is over
};
REGISTER_PART(AccountShopMap);
