/*
 * Works out the state of a map tile from the recorded steps, the tile of a lost fight and the tile
 * counts of two neighbouring floors. StateOf settles past and far floors first and asks Leads only
 * about the very next one.
 */
#include "game/infinity/InfinityWay.h"

#include "game/infinity/InfinityDGControl.h"

using Excel::InfDungeonBase;

bool InfinityWay::Leads(int before, int from, int next, int to) {
  if (next == 1) return to == 1;  // nobody is ever cut off
  switch (before) {
    case 1:
      return to <= 2;
    case 2:
      return to == from || to == from + 1;
    case 3:
      // From the middle tile 1 and 2 are open, from the third only 2.
      return from == 1 ? to == 1 : from == 2 ? to <= 2 : to == 2;
    default:
      return false;
  }
}

TileState InfinityWay::StateOf(const InfDungeonBase& floor, int tile) const {
  using enum TileState;
  int here = dungeon.StageRecordCount(), stage = floor.Stage;
  if (stage == 0) return here > 0 ? Recode : Current;
  if (stage <= here) {
    if (dungeon.GetRecordStageTileNum(stage) != tile) return Disable;
    return stage == here ? Current : Recode;
  }
  if (stage > here + 1) return Wait;
  // A lost fight ties him to its tile, whatever Leads would allow.
  if (int lost = dungeon.FailedStageTileNum; lost > 0) return tile == lost ? Next : Disable;
  const InfDungeonBase* before = floors.Floor(here);
  // Floor 0 leaves no record, so its single tile counts as 1.
  int from = here == 0 ? 1 : dungeon.GetLastRecordStageTileNum();
  return before && Leads(before->RoundCount, from, floor.RoundCount, tile) ? Next : Wait;
}
