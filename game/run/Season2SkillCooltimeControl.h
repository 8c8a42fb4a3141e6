#pragma once
#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the run mode is built: it is not stored.
class Season2SkillCooltimeControl : public FireBaseStorageControl {
 public:
  void Initialize() {}                            ///< begins to count for skills that the touch hero has learned since
  bool CanBlockCritAtk() const { return false; }  ///< the next critical blow on the touch hero does nothing
  void BlockCrit() {}                             ///< and so it was
  void SetSkillCooltime(int skillIdx) { LastUsed = skillIdx; }  ///< the touch hero has used it

  int LastUsed = 0;
};
REGISTER_PART(Season2SkillCooltimeControl);
