#include "game/dungeons/RouletteTables.h"

#include "game/battle/units/BaseUnit.h"

TABLE(RouletteDungeonData)
TABLE(EventRouletteDungeonData)
TABLE(DungeonLevelData)
TABLE(DungeonStageData)
TABLE(DungeonData)
TABLE(DungeonGroupData)

namespace Excel {

int RouletteDungeonData::GradeOf(int drawn) const {
  int sum = 0, grade = 0;
  for (int weight : RewardRatio) {
    grade++;
    if ((sum += weight) >= drawn) return grade;
  }
  return 0;
}

bool RouletteDungeonData::SelectReward(int& gradeType) const {
  int grade = GradeOf(BaseUnit::RandonSeed().range(0, AllWeights));
  gradeType = grade ? grade : 1;
  return grade;
}

void DungeonGroupDataDic::GenerateTableParse() {
  for (auto& row : Values()) groups[row.GroupID].try_emplace(row.DungeonGrade, &row);
}

const DungeonGroupData* DungeonGroupDataDic::TryGetGrade(int group, int grade) const {
  auto found = groups.find(group);
  if (found == groups.end()) return nullptr;
  auto row = found->second.find(grade);
  return row == found->second.end() ? nullptr : row->second;
}

int DungeonGroupDataDic::HighestGrade(int group) const {
  auto found = groups.find(group);
  return found == groups.end() ? 0 : found->second.rbegin()->first;
}

}  // namespace Excel
