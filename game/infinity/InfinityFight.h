#pragma once
// What a fight in the infinity dungeon does to the account. The battle knows how it went; all that follows stands here,
// so that a fight can also end without one:
//
//   InfinityFight fight{.isWon = true, .rates = {{1001, 0.4f}}, .damage = damage, .remainBarrier = 0};
//   fight.Book();                                   // with the last blow
//   fight.Show();                                   // whoever closes the result is on his way home
#include <map>
#include <set>

#include "game/core/numbers/BigIntegerExtend.h"

namespace Excel {
struct InfDungeonTile;
}

struct InfinityFight {
  bool isWon = false;
  std::map<int, float> rates;              ///< the health of each hero at the end, by his id
  std::set<int> gone;                      ///< those who left the field, and so keep what they had before
  std::map<int, BigIntegerExtend> damage;  ///< what each of them has dealt
  int remainBarrier = -1;

  void Book() const;  ///< heroes, way, points and prizes: all in this frame, and saved together
  void Show() const;

  /// What the ranking counts for it; below 0 after a defeat.
  static int Score(const Excel::InfDungeonTile& tile, bool isWon);
  /// The part of their health that earlier attempts have left the monsters of a tile of the next floor, which is the
  /// one that was touched last.
  static float MonstersLeft(const Excel::InfDungeonTile& tile);
};
