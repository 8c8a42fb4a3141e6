#pragma once
#include <string>

#include "game/core/Prelude.h"
#include "game/core/numbers/BigIntegerExtend.h"

enum class REWARD_TYPE : int;

/// Of a currency, since the account began.
BigIntegerExtend EverEarned(REWARD_TYPE currency);

/// Whether gold and karma that somebody is given buy anything on the day on which they come: made before he takes a
/// gift, and asked behind it.
class GiftWorth {
 public:
  GiftWorth();
  /// "300 gold, 13 levels", "30 karma, 1.5 of the cheapest skill"; nothing when neither has come.
  std::string Told() const;

 private:
  BigIntegerExtend gold, karma;  // earned until then
};
