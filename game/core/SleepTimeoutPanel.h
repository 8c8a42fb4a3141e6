#pragma once

/// Stand-in until the standby screen is built: somebody always looks.
class SleepTimeoutPanel {
 public:
  static inline bool isSleepTimeOutOnOff = false;  ///< it covers the game
  static void ReSetLastTouchTime() {}              ///< the player has done something
  static void SleepTimeOutControl() {}             ///< once a frame, by the battle
};
