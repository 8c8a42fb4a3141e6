#pragma once

/// Stand-in until the tutorial is built.
class QX_TutorialObject {
 public:
  static inline bool isStopSaveData = false;  ///< an open tutorial keeps the account from being saved
  static void ResetIsStopSaveData() { isStopSaveData = false; }
};
