/*
 * Puts the reward track in order of stage and turns the side-by-side lists of run rewards into
 * lines. Places in the track count from 0 and are what At takes.
 */
#include "game/tables/stages/StageRewards.h"

#include <algorithm>

TABLE(StageReward)
TABLE(StageReward3)
TABLE(StageReward_S2)

void Excel::StageReward3Dic::GenerateTableParse() {
  for (auto& row : Values()) stageRewards.push_back(&row);
  // Stable, so steps of the same stage keep the order of the sheet.
  std::ranges::stable_sort(stageRewards, {}, &StageReward3::Stage);
}

int Excel::StageReward3Dic::getIdFindIdIdex(int id) const {
  auto found = std::ranges::find(stageRewards, id, &StageReward3::ID);
  return found == stageRewards.end() ? -1 : int(found - stageRewards.begin());
}

std::vector<Excel::StageReward_S2::Line> Excel::StageReward_S2::Lines() const {
  std::vector<Line> lines;
  // The types decide how many lines there are; a shorter list is filled up with 0, which for the
  // last list means paid every time.
  auto at = [](const std::vector<int>& list, std::size_t i) { return i < list.size() ? list[i] : 0; };
  for (std::size_t i = 0; i < StageRewardType.size(); i++)
    lines.push_back(
        {{StageRewardType[i], at(StageRewardValue, i), at(StageRewardCount, i)}, at(StageReward_First, i) == 1});
  return lines;
}

const Excel::StageReward_S2* Excel::StageReward_S2Dic::Of(int area, int stage) const {
  for (auto& row : Values())
    if (row.Stage == stage && row.Area == area) return &row;
  return nullptr;
}
