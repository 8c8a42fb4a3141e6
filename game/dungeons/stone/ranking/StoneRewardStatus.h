#pragma once
#include <string>

#include "game/raid/season/RaidRewardStatus.h"

/// What a place in the stone dungeon's ranking earns at the end of the week. Places and shares count as in a raid.
struct DaeSoongSoongRewardStatus : RaidRewardStatus {
  std::string RewardMailTitle, RewardMailBody;

  template <class Row>
  explicit DaeSoongSoongRewardStatus(const Row& row)
      : RaidRewardStatus(row), RewardMailTitle(row.StoneRewardMailTitle), RewardMailBody(row.StoneRewardMailBody) {}
};
