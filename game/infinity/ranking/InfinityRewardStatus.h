#pragma once
#include "game/hud/ranking/RaidRewardStatus.h"

/// What a place in the infinity dungeon's ranking earns at the end of the week. Places and shares count as in a raid.
struct InfinityDGRewardStatus : RaidRewardStatus {
  using RaidRewardStatus::RaidRewardStatus;
};
