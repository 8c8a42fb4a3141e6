#pragma once

/// Stand-in until the options are built: everything sounds.
class GameOption {
 public:
  static bool Bgm() { return true; }
  static bool EffectSound() { return true; }
};
