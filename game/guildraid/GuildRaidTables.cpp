/*
 * Works out the full health of the bosses from the monster sheet and gathers the skill steps of
 * one boss in the order he uses them.
 */
#include "game/guildraid/GuildRaidTables.h"

#include <algorithm>

#include "game/combat/stats/Status_Unit.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"

TABLE(GuildBattleAreaData)
TABLE(GuildBattleMonsterData)
TABLE(GuildBattleBossAi)
TABLE(GuildBattleLevelDesign)

namespace Excel {

void GuildBattleMonsterData::SetMaxHp(const SheetList& sheets) {
  const Monster* body = sheets.dic_Monster->TryGetValue(ClanBattleBossidx);
  // The level goes in as steps above the first: BossLv_HP 1 passes 0, and 50 passes 49. A boss
  // without a monster row gets 1.
  MaxHp = body ? Status_Unit::calculateByLevel(body->HPAmount, body->HP_inc, BossLv_HP - 1) : BigIntegerExtend(1);
}

void GuildBattleMonsterDataDic::CalcBossAllHp(const SheetList& sheets) {
  for (GuildBattleMonsterData& boss : Rows()) boss.SetMaxHp(sheets);
}

std::vector<const GuildBattleBossAi*> GuildBattleBossAiDic::GetGroup(int group) const {
  std::vector<const GuildBattleBossAi*> steps;
  for (const GuildBattleBossAi& step : Values())
    if (step.GroupID == group) steps.push_back(&step);
  std::ranges::sort(steps, {}, &GuildBattleBossAi::idx);
  return steps;
}

}  // namespace Excel
