#pragma once

/// Stand-in until the battle is built.
class InGameFont {
 public:
  static void AllReleaseFont() {}  ///< releases every floating number
};
