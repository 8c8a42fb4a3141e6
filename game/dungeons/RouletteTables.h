#pragma once
// The sheets of the roulette dungeon. A level names a set of waves, the set its waves, each wave groups of monsters
// (LevelDesign).
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// A level of the ladder, by its number. Lists that belong together are matched by place.
struct RouletteDungeonData {
  COLUMNS((int, Idx), (int, DungeonGrade), (int, DungeonNum), (int, DungeonLevelSetID), (int, DungeonMonLv),
          // Who gets a buff as he appears.
          (int, BuffMonID), (int, BuffID),
          // Groups that come at a second of the fight, from the gate every so many seconds, and where the touch hero
          // passes.
          (std::vector<int>, RegenMonsterLevelID), (std::vector<int>, RegenMonsterLevelIDTime),
          (std::vector<int>, RegenLevelSetID), (std::int64_t, RegenLevelSetIDTimer),
          (std::vector<int>, PositionSpawnLevelID), (std::vector<int>, PositionSpawnXPos),
          // What a victory brings: once, always, and as the three windows say.
          (int, FirstClearRewardType), (int, FirstClearValue), (int, FirstClearCount), (int, FixedRewardCount),
          (std::vector<int>, RewardCharIndex), (std::vector<int>, RewardCount), (std::vector<int>, RewardRatio))

  /// Draws the grade of a window by the weights in RewardRatio, of 10,000. False when they end before the draw; the
  /// grade is 1 then.
  bool SelectReward(int& gradeType) const;
  static constexpr int AllWeights = 10000;
  /// The grade for a number from 0 to 9,999; 0 when the weights end before it. The first grade has the 0, too.
  int GradeOf(int drawn) const;
};
class RouletteDungeonDataDic : public CustomDic<int, RouletteDungeonData> {};

/// A level of the event's ladder.
struct EventRouletteDungeonData : RouletteDungeonData {};
class EventRouletteDungeonDataDic : public CustomDic<int, EventRouletteDungeonData> {};

/// The waves of a level, and the land behind them.
struct DungeonLevelData {
  COLUMNS((int, ID), (std::vector<int>, LevelData), (int, ChoiceLevel), (int, MapID), (int, RewardBoxType),
          (int, RewardArm))
};
class DungeonLevelDataDic : public CustomDic<int, DungeonLevelData> {};

struct DungeonStageData {
  COLUMNS((int, Stage), (std::vector<int>, LevelID), (std::vector<float>, LevelSpawnTime), (int, LevelPlus))
};
class DungeonStageDataDic : public CustomDic<int, DungeonStageData> {};

struct DungeonData {
  COLUMNS((int, ID), (int, DungeonGroupID), (int, Sorting), (int, Visible), (LocalizeString, DungeonName),
          (int, DungeonRequireChar), (std::string, DungeonRequireCharIcon), (std::vector<int>, Openday))
};
class DungeonDataDic : public CustomDic<int, DungeonData> {};

struct DungeonGroupData {
  COLUMNS((int, Idx), (int, GroupID), (int, DungeonGrade), (std::vector<int>, DungeonDropType),
          (std::vector<int>, DungeonDropValue), (std::vector<int>, DungeonDropCount), (int, DungeonLevelSetID),
          (int, DungeonMonLv), (std::vector<int>, DungeonMonStat), (std::vector<float>, DungeonMonStatBonus),
          (std::vector<int>, Normal_RewardBoxID), (std::vector<int>, Normal_RewardRatio),
          (std::vector<int>, RewardArm_Class), (std::vector<int>, RewardArm_Ratio))
};
class DungeonGroupDataDic : public CustomDic<int, DungeonGroupData> {};

}  // namespace Excel
