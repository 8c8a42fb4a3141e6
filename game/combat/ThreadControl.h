#pragma once

/// The battle work: what units, buffs and the account ask for while a frame runs is answered at its end, and then every
/// shot moves on.
class ThreadControl {
 public:
  static void ThreadingThread();  ///< once a frame: searches, shots, the account's bonuses, the units' final stats
  static void ClearPool();        ///< drops what was asked for
};
