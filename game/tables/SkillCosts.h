#pragma once
#include "game/tables/CustomDic.h"

namespace Excel {

/// What the run mode's skill GroupID costs to learn. Of each list only the first entry counts.
struct ActiveSkillUnlock {
  COLUMNS((int, idx), (int, GroupID), (std::vector<int>, SkillUnlock_Arm_Type), (std::vector<int>, SkillUnlock_Arm_Value),
          (std::vector<int>, SkillUnlock_Arm_Count), (std::vector<int>, SkillUnlock_cost_Type),
          (std::vector<int>, SkillUnlock_cost_Value), (std::vector<int>, SkillUnlock_cost_Count))
};
class ActiveSkillUnlockDic : public CustomDic<int, ActiveSkillUnlock> {};

/// What the step up from SkillLv costs: lists side by side, up to the first type 0.
struct ActiveSkillLvUp {
  COLUMNS((int, idx), (int, GroupID), (int, SkillLv), (std::vector<int>, SkillOffer_Type),
          (std::vector<int>, SkillOffer_Value), (std::vector<int>, SkillOffer_Count))
};
class ActiveSkillLvUpDic : public CustomDic<int, ActiveSkillLvUp> {};

}  // namespace Excel
