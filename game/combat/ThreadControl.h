#pragma once

/// Stand-in until combat is built: nothing is ever queued.
class ThreadControl {
 public:
  static void ThreadingThread() {}  ///< serves the queued target searches, projectiles and stat calculations
  static void ClearPool() {}        ///< drops them
};
