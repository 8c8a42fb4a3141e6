#pragma once

/// Stand-in until the options are built: everything is on, until a test or a script says otherwise.
class GameOption {
 public:
  static bool Bgm() { return true; }
  static bool EffectSound() { return true; }
  static bool ShowEffect() { return isShowEffect; }  ///< numbers and marks of blows
  static bool Push() { return isPush; }
  static int FrameRate() { return 60; }
  static int VSync() { return 1; }

  static inline bool isPush = true, isShowEffect = true;
};
