#pragma once
#include "game/core/numbers/BigIntegerExtend.h"

class Character;

/// The next grade of a hero: what the button of his page sells, and whoever else raises grades.
struct GradeUp {
  enum class End { price, max, lock };  ///< max: there is no higher grade; lock: others must follow first

  End end = End::max;
  BigIntegerExtend cost = -1;  ///< in karma; -1 without a next grade

  static GradeUp Of(const Character& hero);
  bool IsCovered() const;
  /// Pays, and raises him. The stats are asked for by the caller, once for all grades. False: nothing has happened.
  static bool Buy(Character& hero);
};
