#include "game/tables/stages/StageBuffs.h"

TABLE(StageBuffEncounter)
TABLE(BuffEncounterGroup)
TABLE(BuffEncounterPreset)
TABLE(StageTimerBuff)
TABLE(StageBossBuffData)

void Excel::StageBossBuffDataDic::GenerateTableParse() {
  for (StageBossBuffData& row : Rows()) {
    BigIntegerExtend factor = row.BossHP_Multi;
    if (factor != 0) row.AtkFactor = factor;
    typeList[StageType(row.Type)].push_back(&row);
  }
}

auto Excel::StageBossBuffDataDic::TryGetTypeLists(StageType type) const
    -> const std::vector<const StageBossBuffData*>* {
  auto found = typeList.find(type);
  return found == typeList.end() ? nullptr : &found->second;
}
