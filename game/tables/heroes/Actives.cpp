/*
 * Links actions to their parts and projectiles, and indexes the levels of self-working skills.
 * Group() resolves the ids through the registry on first use and finds the displayed rate on the
 * way, so AtkRate() must call it first.
 */
#include "game/tables/heroes/Actives.h"

#include "game/battle/BattleRules.h"
#include "game/core/GameManager.h"
#include "game/tables/Looks.h"
#include "game/tables/sheets/SheetList.h"

TABLE(Active)
TABLE(ActiveDataGroup)
TABLE(ActiveinPassive)
TABLE(Active_S2)
TABLE(ActiveDataGroup_S2)

namespace Excel {

const std::vector<const ActiveDataGroup*>& Active::Group() const {
  if (!dataGroups.empty()) return dataGroups;
  for (int id : ActiveDataGroup) {
    auto* group = SheetList::Inst->dic_ActiveDataGroup->TryGetValue(id);
    if (!group) continue;
    dataGroups.push_back(group);
    if (group->InterfaceView != 1) continue;
    // KeyEvent serves as the projectile's id here. The last shown part with a known projectile
    // sets the rate; an unknown one leaves the earlier value.
    if (auto* projectile = SheetList::Inst->dic_Projectile->TryGetValue(group->KeyEvent))
      AtkRateValue = projectile->AtkRate;
  }
  return dataGroups;
}

float Active::AtkRate() const {
  Group();
  return AtkRateValue;
}

int Active::GetSeqNo() const {
  // With SeqNo 5 and SeqNo_S2 7 this gives 7 under secondMotions, otherwise 5.
  if (SeqNo == 0 || (SeqNo_S2 != 0 && BattleRules::Now().secondMotions)) return SeqNo_S2;
  return SeqNo;
}

void ActiveinPassiveDic::GenerateTableParse() {
  for (auto& row : Values()) levels.emplace(std::pair(row.SkillNumber, row.SkillLevel), &row);
}

const ActiveinPassive* ActiveinPassiveDic::GetPassive3Sheet(int skillNumber, int skillLv) const {
  auto found = levels.find({skillNumber, skillLv});
  return found == levels.end() ? nullptr : found->second;
}

}  // namespace Excel
