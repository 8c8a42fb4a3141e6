#pragma once
#include <vector>

#include "game/kingdom/CKStatus.h"
#include "game/tables/RewardItem.h"

/// What the player's bonuses add to a reward of the kingdom, as a share of it: 0.25 is a quarter more. Gold and karma
/// have some.
BigIntegerExtend CKRewardBonus(REWARD_TYPE type);

/// What so many victories on a floor pay, the bonus included.
std::vector<RewardItem> CKRewards(CKStatus::GAME_MODE ladder, int floor, int times);
