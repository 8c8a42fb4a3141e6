#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"
#include "game/run/skills/TouchSkill.h"

/// The touch hero's skills of the run mode, by their id. What is left of their rest is stored: it stands still while
/// the game is closed.
class Season2SkillCooltimeControl : public FireBaseStorageControl {
 public:
  explicit Season2SkillCooltimeControl(std::string key) : FireBaseStorageControl(std::move(key)) {}
  Season2SkillCooltimeControl(std::string key, const engine::Map& userData);
  engine::Map GetAllData() override;

  void Initialize();  ///< begins to count for skills that the touch hero has learned since

  TouchSkill* TryGetTouchSkill(int skillIdx);  ///< none when he has not learned it
  void SetSkillCooltime(int skillIdx);         ///< he has used it

  // Of the skill that blocks critical blows, if he has it with him.
  bool CanBlockCritAtk() const;  ///< the next one does nothing
  void BlockCrit();              ///< and so it was; after so many it has to rest
  int MaxCritBlockCount() const;

 private:
  int Blocker() const;  // its id; 0: he has none with him
  OrderedMap<int, TouchSkill> skillDic;
};
REGISTER_PART(Season2SkillCooltimeControl);
