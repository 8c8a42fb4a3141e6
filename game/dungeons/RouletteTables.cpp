/*
 * Turns a random number into a window's grade by adding up the weights until their sum reaches it:
 * with 3000, 3000 and 4000, a draw of 4500 passes 3000 and stops at 6000, grade 2.
 */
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

}  // namespace Excel
