#pragma once
// Which tiles of the map can be taken. The one that a player took on a floor decides which of the next floor come
// within reach; the number of tiles on both floors does the rest.
//
//   InfinityWay way(*SheetList::Inst->dic_InfDungeonBase, *Account::Inst->InfinityDG);
//   if (way.StateOf(floor, 2) == TileState::Next) ...
#include "game/infinity/InfinityTables.h"

class InfinityDGControl;

enum class TileState : int {
  Disable = 0,  ///< out of reach, for good
  Recode = 1,   ///< he took it
  Current = 2,  ///< he stands on it
  Next = 3,     ///< he can take it
  Wait = 4,     ///< farther ahead
};

class InfinityWay {
 public:
  InfinityWay(const Excel::InfDungeonBaseDic& floors, const InfinityDGControl& dungeon)
      : floors(floors), dungeon(dungeon) {}

  /// Of a tile by its number, from 1.
  TileState StateOf(const Excel::InfDungeonBase& floor, int tile) const;

  /// From tile `from` of a floor with `before` tiles to tile `to` of one with `next` tiles.
  static bool Leads(int before, int from, int next, int to);

 private:
  const Excel::InfDungeonBaseDic& floors;
  const InfinityDGControl& dungeon;
};
