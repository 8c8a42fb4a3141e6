#pragma once
// What it takes to learn and raise skills.
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"

struct RewardItem;

namespace Excel {

/// Prices of a level: one for each price group, the first for group 1.
class SkillLvUpDic : public CustomDic<int, std::vector<BigIntegerExtend>> {
 public:
  /// The price of the step up from `level`; none at the end of the way, or where the table has none.
  std::optional<BigIntegerExtend> GetCost(int Price_Group, int StartPrice, int StartGrade, int MaxLevel,
                                          int level) const;
  /// Of an action, a passive or a guild's passive.
  template <class Skill>
  std::optional<BigIntegerExtend> GetCost(const Skill& skill, int level) const {
    return GetCost(skill.Price_Group, skill.StartPrice, skill.StartGrade, skill.MaxLevel, level);
  }
};

/// What the step up from SkillLv costs: lists side by side, up to the first type 0.
struct ActiveSkillLvUp {
  COLUMNS((int, idx), (int, GroupID), (int, SkillLv), (std::vector<int>, SkillOffer_Type),
          (std::vector<int>, SkillOffer_Value), (std::vector<int>, SkillOffer_Count))
};

class ActiveSkillLvUpDic : public CustomDic<int, ActiveSkillLvUp> {
 public:
  /// The first item of the price; none when there is no such step.
  std::optional<RewardItem> TryGetCost(int groupID, int skillLv) const;

 private:
  void GenerateTableParse() override;
  std::map<std::pair<int, int>, const ActiveSkillLvUp*> steps;  // by group and level
};

/// What the run mode's skill GroupID costs to learn. Of each list only the first entry counts.
struct ActiveSkillUnlock {
  COLUMNS((int, idx), (int, GroupID), (std::vector<int>, SkillUnlock_Arm_Type),
          (std::vector<int>, SkillUnlock_Arm_Value), (std::vector<int>, SkillUnlock_Arm_Count),
          (std::vector<int>, SkillUnlock_cost_Type), (std::vector<int>, SkillUnlock_cost_Value),
          (std::vector<int>, SkillUnlock_cost_Count))
};
class ActiveSkillUnlockDic : public CustomDic<int, ActiveSkillUnlock> {};

/// The weapon, at its level, without which the run mode's skill ActivID stays at ActiveLv.
struct S2PassiveRequire {
  COLUMNS((int, idx), (int, ActivID), (int, ActiveLv), (int, WeaponID), (int, WeaponLv))
};
class S2PassiveRequireDic : public CustomDic<int, S2PassiveRequire> {};

/// What each level of an action counts in the skill collection, and what each level of the collection takes. The levels
/// ascend.
class ActiveCollectionExpDic : public CustomDic<int, int> {};
class ActiveCollectionLvDic : public CustomDic<int, std::uint64_t> {};

}  // namespace Excel
