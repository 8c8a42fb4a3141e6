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

  /// Books a victory, with the gate's fall: it costs a ticket, and opens the next level.
  static void BookVictory(bool isEvent, int level);
  /// Books so many victories at once, with the same windows, for as many tickets.
  static void BookSkips(bool isEvent, int level, int count);
  /// The screen that tells of either. `onFinished`: once it was closed.
  static void Show(int level, std::function<void()> onFinished = {});
};
