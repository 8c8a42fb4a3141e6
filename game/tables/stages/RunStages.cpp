#include "game/tables/stages/RunStages.h"

TABLE(StageData_AreaStat_S2)
TABLE(S2_BossAttackAI)

void Excel::S2_BossAttackAIDic::GenerateTableParse() {
  for (auto& row : Values()) newSeq[row.MonID].push_back(row.ActiveID);
}

const std::vector<int>* Excel::S2_BossAttackAIDic::TryGetNewSeq(int monID) const {
  auto found = newSeq.find(monID);
  return found == newSeq.end() ? nullptr : &found->second;
}
