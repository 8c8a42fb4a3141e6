#pragma once
#include <vector>

#include "game/characters/collections/heroes/Character.h"

/// The skills of the touch hero for the run mode, learned or not.
class Season2Skills {
 public:
  struct One {
    const Excel::Active* row;
    int level;
  };
  /// Those that a grade opens come first, then those that are learned with cards.
  static std::vector<One> Of(const Character& hero);
  /// None when he has no such skill.
  static const Excel::Active* Find(const Character& hero, int skill);
  /// Only what is learned, and what his grade has opened, can be taken along.
  static bool CanEquip(const Character& hero, const Excel::Active& row);
  /// He could take one along, and has not.
  static bool IsOneAtHome(const Character& hero);
};
