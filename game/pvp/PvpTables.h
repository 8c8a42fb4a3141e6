#pragma once
// The sheets of the arena: what the opponent's heroes do with their skills, who fights how at which place, and what a
// place in the ranking earns.
#include <string>
#include <vector>

#include "game/hud/ranking/RaidRewardStatus.h"
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// A pattern by which an opponent's heroes fire their skills: at each moment, in seconds from its beginning, the one in
/// a place of his team, from 1.
struct PvPAI {
  COLUMNS((int, Idx), (std::vector<int>, AICharPosID), (std::vector<float>, AISkillTiming))
};
class PvPAIDic : public CustomDic<int, PvPAI> {};

/// A place in the team. MeleeType 1 fights hand to hand.
struct PvPCorrect {
  COLUMNS((int, Idx), (int, Position), (float, MoveSpeedCorrect), (float, DistanceCorrect), (float, MoveStartTime),
          (int, MeleeType))
};
class PvPCorrectDic : public CustomDic<int, PvPCorrect> {
 public:
  /// None: nothing is different there.
  const PvPCorrect* Of(int position) const;
};

#define PVP_REWARD_COLUMNS                                                                              \
  (int, Index), (std::string, PvPRewardMailTitle), (std::string, PvPRewardMailBody), (int, FixedLevel), \
      (int, RankingPercent), (std::vector<int>, RewardType), (std::vector<int>, RewardValue),           \
      (std::vector<int>, RewardCount)
/// After each fight.
struct PvPReward_Fight {
  COLUMNS(PVP_REWARD_COLUMNS)
};
class PvPReward_FightDic : public CustomDic<int, PvPReward_Fight> {};
/// At the end of the week, by letter.
struct PvPReward_Weekly {
  COLUMNS(PVP_REWARD_COLUMNS)
};
class PvPReward_WeeklyDic : public CustomDic<int, PvPReward_Weekly> {};
#undef PVP_REWARD_COLUMNS

}  // namespace Excel

/// A tier of either reward sheet: for a place, or for a share of the ranking, as in the raids.
using PvPRewardStatus = RaidRewardStatus;
