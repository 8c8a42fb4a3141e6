/*
 * Takes its case labels from RewardTypes.inc, so a CURRENCY added there counts here without a
 * change.
 */
#include "game/tables/Currencies.h"

#include "game/tables/REWARD_TYPE.h"

bool IsCurrency(REWARD_TYPE type) {
  switch (type) {
#define REWARD(name, value)
#define CURRENCY(name, value) case REWARD_TYPE::name:
#include "game/tables/RewardTypes.inc"
    return true;
    default:
      return false;
  }
}
