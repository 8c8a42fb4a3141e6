#include "game/raid/season/RaidTables.h"

#include "game/combat/stats/Status_Unit.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"

namespace Excel {

TABLE(BossRaidMain)
TABLE(BossRaidGroup)
TABLE(BossRaid_MonsterData)
TABLE(BossRaid_AI)
TABLE(BossRaidReward_Fight)
TABLE(BossRaidReward_Result)
TABLE(BossRaid_FirstKillRoulette)
TABLE(RaidCharData)

void BossRaidGroup::SetMaxHp(const SheetList& sheets) {
  const Monster* body = sheets.dic_Monster->TryGetValue(BossIdx);
  MaxHp = body ? Status_Unit::calculateByLevel(body->HPAmount, body->HP_inc, BossLv_HP - 1) : BigIntegerExtend(1);
}

void BossRaidGroupDic::CalcBossAllHp(const SheetList& sheets) {
  for (BossRaidGroup& boss : Rows()) boss.SetMaxHp(sheets);
}

const std::vector<const BossRaid_AI*>* BossRaid_AIDic::GetAiGroup(int groupIdx) const {
  auto group = groups.find(groupIdx);
  return group == groups.end() ? nullptr : &group->second;
}

void BossRaid_AIDic::GenerateTableParse() {
  for (const BossRaid_AI& step : Rows()) groups[step.GroupID].push_back(&step);
}

}  // namespace Excel
