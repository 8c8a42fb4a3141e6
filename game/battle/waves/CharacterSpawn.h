#pragma once
#include "engine/frame/Geometry.h"

namespace Excel {
struct Spwan;
}

/// A point of the battlefield at which somebody appears.
struct CharacterSpawn {
  /// What the points are for; the groups of the sheet.
  enum class State : int {
    Pc = 1,
    Car = 2,
    Barricade = 3,
    Npc = 4,
    Opponent = 5,
    AroundTouchAtk = 6,
    DungeonBoss = 7,
    Raid = 8,  ///< heroes of both raids
    DaeSoongSoongPC = 9,
    InfinityPc = 10,
    Run_Pc = 11,
    Run_Touch = 12,
  };

  CharacterSpawn(float characterSpawnPos, const Excel::Spwan& spwan);
  /// Moves its place by so much to the left, unless it is a fixed one.
  void ReSpawnMovePos(float minX);

  engine::Vec3 Spawn;      ///< where somebody comes into the battle, often outside of the view
  engine::Vec3 SpawnMove;  ///< his place in the line
  bool isJumpPos = false;  ///< he jumps from the one to the other
  bool ignoreRespawn = false;
  bool isAppearAni = false;  ///< he appears with a clip of his own
};
