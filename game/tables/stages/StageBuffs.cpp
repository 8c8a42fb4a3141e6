/*
 * Sorts the boss buffs by kind of stage on parsing and picks from them those of the wave being
 * fought. The lists point into the table's own rows, so they are valid only while the table lives
 * and its rows stay put.
 */
#include "game/tables/stages/StageBuffs.h"

#include "game/account/Account.h"
#include "game/tables/stages/Road.h"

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

auto Excel::StageBossBuffDataDic::OfPresentWave() const -> std::vector<const StageBossBuffData*> {
  std::vector<const StageBossBuffData*> found;
  // The road is told by its address; any road but Road::run counts as the main one.
  auto* rows = TryGetTypeLists(&Road::Now() == &Road::run ? StageType::ScenarioRun : StageType::ScenarioLoop);
  if (!rows || !Account::Inst) return found;
  int wave = Account::Inst->GetCurrentStage();
  std::ranges::copy_if(*rows, std::back_inserter(found), [&](auto* row) { return row->StageID == wave; });
  return found;
}
