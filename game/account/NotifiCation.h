#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the notifications are built: it is not stored.
class NotifiCation : public FireBaseStorageControl {
 public:
  void RegisterAllNoti() {}  ///< plans the reminders anew
  void ReleaseFCMControl() {}
};
REGISTER_PART(NotifiCation);
