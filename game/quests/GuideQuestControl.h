#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the quests are built: it is not stored.
class GuideQuestControl : public FireBaseStorageControl {
 public:
  /// The steps that lead a new player through the game.
  enum EIdx : int {
    GQ_007 = 7,   ///< fire the skills of heroes; `value`: whose
    GQ_011 = 11,  ///< defeat monsters
    GQ_028 = 28,  ///< fight battles of the main stage
  };

  /// Counts for the step, while it is the present one.
  void SetQuestProgressingAdd(EIdx eidx, int count, int value) { LastAdd = {eidx, count, value}; }

  /// Whether there is a present one.
  bool IsEnable() const { return false; }

  struct Add {
    EIdx eidx;
    int count, value;
    bool operator==(const Add&) const = default;
  } LastAdd{};
};
REGISTER_PART(GuideQuestControl);
