#pragma once
#include "game/combat/Status_Calculator.h"

/// Stand-in until combat is built: only stats are ever asked for.
class ThreadControl {
 public:
  static void ThreadingThread() { Status_Calculator::ThreadingThread(); }  ///< serves what was queued, once a frame
  static void ClearPool() { Status_Calculator::ClearList(); }              ///< drops it
};
