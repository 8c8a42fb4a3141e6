/*
 * Turns stat kinds and bonus targets into names, or into decimal text where no member fits. The
 * stat cases come from the same list as the enum, so the two cannot drift apart.
 */
#include "game/tables/heroes/Stats.h"

namespace App::Enum {

std::string NameOf(STATS stat) {
  switch (stat) {
#define STAT(name, value) \
  case STATS::name:       \
    return #name;
#include "game/tables/heroes/StatKinds.inc"
  }
  return std::to_string(int(stat));
}

std::string NameOf(STAT_TARGET target) {
  // Written out by hand: a new target needs its own case here, or its number is returned.
  switch (target) {
    case STAT_TARGET::NONE:
      return "NONE";
    case STAT_TARGET::UNIT:
      return "UNIT";
    case STAT_TARGET::GROUP:
      return "GROUP";
    case STAT_TARGET::PRICE:
      return "PRICE";
    case STAT_TARGET::ENEMY_UNIT:
      return "ENEMY_UNIT";
    case STAT_TARGET::Account:
      return "Account";
    case STAT_TARGET::TOUCHATTACK:
      return "TOUCHATTACK";
  }
  return std::to_string(int(target));
}

}  // namespace App::Enum
