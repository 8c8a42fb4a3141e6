#pragma once
#include <vector>

namespace Excel {
struct Tutorial;
}

/// Stand-in until the tutorial is built.
class QX_TutorialObject {
 public:
  static inline bool isStopSaveData = false;  ///< an open tutorial keeps the account from being saved
  static void ShowTutorialObject(const std::vector<const Excel::Tutorial*>&) {}  ///< shows these steps, one by one
  static void ResetIsStopSaveData() { isStopSaveData = false; }
};
