#pragma once

/// Stand-in until the battle is built.
class BaseUnit {
 public:
  static void ClearBaseCtrl() {}  ///< every active object of the battlefield clears itself
};
