#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the events are built: it is not stored.
class AttendEventManager : public FireBaseStorageControl {
 public:
  void InitializeAttendEvent() {}
  void AttendanceCheckAll() {}
};
REGISTER_PART(AttendEventManager);
