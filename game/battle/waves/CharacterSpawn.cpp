/*
 * Builds a spawn point from its table row and shifts its place in the line.
 */
#include "game/battle/waves/CharacterSpawn.h"

#include "game/tables/stages/Battlefields.h"

CharacterSpawn::CharacterSpawn(float characterSpawnPos, const Excel::Spwan& spwan)
    : Spawn{characterSpawnPos, spwan.posY, spwan.posY}, SpawnMove{spwan.posX, 0, 0}, isAppearAni(spwan.PosType == 4) {}

// Height and depth come from Spawn even for a fixed point; with a minX of 2, an x of 5 becomes 3,
// or stays 5 if fixed.
void CharacterSpawn::ReSpawnMovePos(float minX) {
  SpawnMove = {isJumpPos || ignoreRespawn ? SpawnMove.x : SpawnMove.x - minX, Spawn.y, Spawn.z};
}
