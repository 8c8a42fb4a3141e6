#pragma once
#include "game/core/SleepTimeoutPanel.h"

/// Stand-in until the options are built: everything is on, until a test or a script says otherwise.
class GameOption {
 public:
  static bool Bgm() { return !SleepTimeoutPanel::isSleepTimeOutOnOff; }
  static bool EffectSound() { return !SleepTimeoutPanel::isSleepTimeOutOnOff; }
  static bool ShowEffect() { return isShowEffect; }  ///< numbers and marks of blows
  static bool Push() { return isPush; }
  static bool SleepTimeOut() { return isSleepTimeOut; }  ///< the standby screen comes by itself
  static int FrameRate() { return 60; }
  static int VSync() { return 1; }

  static inline bool isPush = true, isShowEffect = true, isSleepTimeOut = true;
};
