#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the run mode is built: it is not stored.
class Season2SkillCooltimeControl : public FireBaseStorageControl {
 public:
  void Initialize() {}  ///< begins to count for skills that the touch hero has learned since
};
REGISTER_PART(Season2SkillCooltimeControl);
