#pragma once

/// Stand-in until the tutorial is built.
class QX_TutorialObject {
 public:
  static void ResetIsStopSaveData() {}  ///< the tutorial no longer keeps the account from being saved
};
