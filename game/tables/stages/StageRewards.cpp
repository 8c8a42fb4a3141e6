#include "game/tables/stages/StageRewards.h"

#include <algorithm>

TABLE(StageReward)
TABLE(StageReward3)
TABLE(StageReward_S2)

void Excel::StageReward3Dic::GenerateTableParse() {
  for (auto& row : Values()) stageRewards.push_back(&row);
  std::ranges::stable_sort(stageRewards, {}, &StageReward3::Stage);
}

int Excel::StageReward3Dic::getIdFindIdIdex(int id) const {
  auto found = std::ranges::find(stageRewards, id, &StageReward3::ID);
  return found == stageRewards.end() ? -1 : int(found - stageRewards.begin());
}
