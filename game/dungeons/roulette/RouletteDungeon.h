#pragma once
#include "game/account/FireBaseStorageControl.h"

/// The player's way through the roulette dungeon. Stand-in until the dungeon is built: no account has one.
class RouletteDungeon : public FireBaseStorageControl {
 public:
  using FireBaseStorageControl::FireBaseStorageControl;
  int NowLevel = 1;
};
