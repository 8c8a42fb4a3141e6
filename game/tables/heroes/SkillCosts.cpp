/*
 * Finds the price of a skill's next level, by price group or by skill group and level.
 */
#include "game/tables/heroes/SkillCosts.h"

#include "game/tables/RewardItem.h"

TABLE(SkillLvUp)
TABLE(ActiveSkillLvUp)
TABLE(ActiveSkillUnlock)
TABLE(S2PassiveRequire)
TABLE(ActiveCollectionExp)
TABLE(ActiveCollectionLv)

namespace Excel {

std::optional<BigIntegerExtend> SkillLvUpDic::GetCost(int Price_Group, int StartPrice, int StartGrade, int MaxLevel,
                                                      int level) const {
  // A higher StartGrade leaves fewer steps: MaxLevel 10 and StartGrade 2 allow levels 0 to 7.
  if (level >= MaxLevel - StartGrade) return {};
  // StartPrice shifts the row, so 5 at level 3 reads row 8; the lowest row read is 1.
  auto* prices = TryGetValue(std::max(StartPrice + level, 1));
  if (!prices || Price_Group < 1 || std::size_t(Price_Group) > prices->size()) return {};
  return (*prices)[std::size_t(Price_Group - 1)];
}

void ActiveSkillLvUpDic::GenerateTableParse() {
  // Should a group and level repeat, the first row stays.
  for (auto& row : Values()) steps.emplace(std::pair(row.GroupID, row.SkillLv), &row);
}

std::optional<RewardItem> ActiveSkillLvUpDic::TryGetCost(int groupID, int skillLv) const {
  auto found = steps.find({groupID, skillLv});
  if (found == steps.end()) return {};
  auto& row = *found->second;
  return RewardItem(row.SkillOffer_Type[0], row.SkillOffer_Value[0], row.SkillOffer_Count[0]);
}

}  // namespace Excel
