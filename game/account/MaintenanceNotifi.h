#pragma once

/// Stand-in until notices are built: there is no maintenance.
class MaintenanceNotifi {
 public:
  static void SetPauseTime() {}
  static void ResetPause() {}
};
