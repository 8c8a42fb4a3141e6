#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the events are built: it is not stored.
class EventAttendData : public FireBaseStorageControl {
 public:
  void CheckComebackAttendent() {}  ///< today's reward of a player who came back, when it is due
};
REGISTER_PART(EventAttendData);
