#pragma once
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/REWARD_TYPE.h"

/// Something that the player gets or pays. A number that is no REWARD_TYPE stays what it is.
struct RewardItem {
  int type = 0;
  BigIntegerExtend count;
  int value = 0;  ///< which one of its kind; of a currency 1: bought with money

  RewardItem() = default;
  RewardItem(int ofType, int ofValue, BigIntegerExtend ofCount)
      : type(ofType), count(std::move(ofCount)), value(ofValue) {}
  REWARD_TYPE Type() const { return REWARD_TYPE(type); }
};
