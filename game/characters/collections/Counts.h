#pragma once
// Amounts of any size, put into the counts that the player's items are kept in.
#include <algorithm>
#include <cstdint>
#include <limits>

#include "game/core/numbers/BigIntegerExtend.h"

/// The whole part; what does not fit becomes the highest number that does, or the lowest.
inline int ToCount(const BigIntegerExtend& amount) {
  using Limits = std::numeric_limits<int>;
  if (amount >= Limits::max()) return Limits::max();
  if (amount <= Limits::min()) return Limits::min();
  return int(amount.ToLong());
}

/// A count with so many more, or less. It ends where the field does.
inline int AddedTo(int held, int more) {
  using Limits = std::numeric_limits<int>;
  return int(std::clamp<std::int64_t>(std::int64_t(held) + more, Limits::min(), Limits::max()));
}
