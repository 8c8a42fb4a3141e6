#pragma once
// What the stages give besides gold.
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// A weapon box, paid once when the highest cleared wave is above Stage. A row waits for those before it in the sheet.
struct StageReward {
  COLUMNS((int, ID), (int, Stage), (int, BoxID), (int, Reborn), (int, ImageID), (int, DialogueID))
};
class StageRewardDic : public CustomDic<int, StageReward> {};

/// A step of the reward track. The account counts the steps taken, so the ids run 1, 2, 3 ... by Stage.
struct StageReward3 {
  COLUMNS((int, ID), (int, NotiStage), (int, Stage), (int, EventType), (int, Class_Type),
          (BigIntegerExtend, RewardCount))
};
class StageReward3Dic : public CustomDic<int, StageReward3> {
 public:
  const StageReward3& At(int index) const { return *stageRewards.at(std::size_t(index)); }  ///< by Stage, from 0
  int getIdFindIdIdex(int id) const;  ///< the place of a step in that order; -1 when there is no such step

 private:
  void GenerateTableParse() override;
  std::vector<const StageReward3*> stageRewards;
};

/// What clearing a stage of a run area gives: lists side by side.
struct StageReward_S2 {
  COLUMNS((int, ID), (int, Area), (int, Stage), (std::vector<int>, StageRewardType),
          (std::vector<int>, StageRewardValue), (std::vector<int>, StageRewardCount),
          (std::vector<int>, StageReward_First))

  struct Line {
    RewardItem item;
    bool onlyFirst;  ///< paid for the first victory only
  };
  std::vector<Line> Lines() const;
};
class StageReward_S2Dic : public CustomDic<int, StageReward_S2> {
 public:
  const StageReward_S2* Of(int area, int stage) const;  ///< the first in the sheet; none when it gives nothing
};

}  // namespace Excel
