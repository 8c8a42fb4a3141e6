#pragma once
// The kinds of stats, and what a bonus on one applies to.
#include <string>

namespace App::Enum {

enum class STATS : int {
#define STAT(name, value) name = value,
#include "game/tables/heroes/StatKinds.inc"
};

enum class STAT_TARGET : int {
  NONE = 0,
  UNIT = 1,   ///< one unit
  GROUP = 2,  ///< every unit of the party
  PRICE = 3,
  ENEMY_UNIT = 4,
  Account = 6,
  TOUCHATTACK = 7,  ///< the touch-controlled hero
};

/// The member's name; the decimal number of a value that is none.
std::string NameOf(STATS stat);
std::string NameOf(STAT_TARGET target);

}  // namespace App::Enum
