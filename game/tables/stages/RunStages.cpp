/*
 * Prepares the tables of the run mode for lookup. Factor texts become numbers once, on parsing, so
 * a row from Of is ready to multiply with. Boss skills are gathered by monster in sheet order.
 */
#include "game/tables/stages/RunStages.h"

TABLE(StageData_AreaStat_S2)
TABLE(S2_BossAttackAI)

void Excel::StageData_AreaStat_S2Dic::GenerateTableParse() {
  auto factor = [](const std::string& text) {
    BigIntegerExtend number = text;
    // A 0 would wipe out the stat, so it counts as 1.
    return number == 0 ? BigIntegerExtend(1) : number;
  };
  for (StageData_AreaStat_S2& row : Rows())
    row.AtkFactor = factor(row.Atk), row.DefFactor = factor(row.Def), row.HPFactor = factor(row.HP);
}

const Excel::StageData_AreaStat_S2* Excel::StageData_AreaStat_S2Dic::Of(int area, int stage) const {
  const StageData_AreaStat_S2* last = nullptr;
  // Rows may stand in any order; of equal stages the later one wins.
  for (auto& row : Values())
    if (row.Area == area && row.Stage <= stage && (!last || row.Stage >= last->Stage)) last = &row;
  return last;
}

void Excel::S2_BossAttackAIDic::GenerateTableParse() {
  for (auto& row : Values()) newSeq[row.MonID].push_back(row.ActiveID);
}

const std::vector<int>* Excel::S2_BossAttackAIDic::TryGetNewSeq(int monID) const {
  auto found = newSeq.find(monID);
  return found == newSeq.end() ? nullptr : &found->second;
}
