#pragma once
#include "game/core/numbers/BigIntegerExtend.h"

/// Which levels a press of the level-up button buys, and for how much gold.
struct LevelUpPrice {
  enum class Steps : int {
    Basic = 0,  ///< the next level, whatever there is in the wallet
    Level = 1,  ///< as many as screens count as one, or as few as the gold covers
    Max = 2,    ///< as many as the gold covers
  };
  enum class End { price, max, lock };  ///< max: the table ends here; lock: others must follow first

  End end = End::price;
  int levels = 0;  ///< 0 with a price: the gold does not cover a single one, which would cost this much
  BigIntegerExtend cost;

  static LevelUpPrice Of(int from, Steps steps, const BigIntegerExtend& gold);
  /// Up to a level that the player has agreed to, and for no more than he has agreed to.
  static LevelUpPrice UpTo(int from, int to, const BigIntegerExtend& most);
};
