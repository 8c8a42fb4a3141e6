#pragma once
// What a level pays: stones, the weapons of its windows, and for the first victory a prize of its own. Whatever
// changes, changes in one frame, so that a save holds all of it or nothing.
#include <functional>
#include <map>

class RouletteLadder;

class RoulettePrize {
 public:
  using Weapons = std::map<int, int>;  ///< how many of each

  /// The weapons for what the level's windows show: three of a kind bring twice as many.
  static Weapons RandomSelectRouletteReward(const RouletteLadder& ladder, int level);

  /// Pays a victory, opens the next level, and shows the prize; then the way leads home.
  static void PayVictory(bool isEvent, int level);
  /// Pays so many victories at once, with the same windows, for as many tickets.
  static void PaySkips(bool isEvent, int level, int count, std::function<void()> onFinished);
};
