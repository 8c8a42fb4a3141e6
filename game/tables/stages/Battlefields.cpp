/*
 * Gathers the maps marked for main stages and deals them out in turn.
 */
#include "game/tables/stages/Battlefields.h"

TABLE(Spwan)
TABLE(StageBG)

void Excel::StageBGDic::GenerateTableParse() {
  for (auto& row : Values())
    if (row.UseStage == 1) stageBGList.push_back(row.MapID);
}

int Excel::StageBGDic::GetStageBGID(int stageID) const {
  // Stages count from 1: with three maps, stage 4 gets the first again.
  return stageBGList.empty() ? 0 : stageBGList[std::size_t(stageID - 1) % stageBGList.size()];
}
