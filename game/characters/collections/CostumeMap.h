#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the collections are built: it is not stored.
class CostumeMap : public FireBaseStorageControl {
 public:
  int Count() const { return 0; }
};
REGISTER_PART(CostumeMap);
