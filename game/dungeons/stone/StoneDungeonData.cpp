/*
 * Applies TABLE to the sheet of the dungeon's weekdays.
 */
#include "game/dungeons/stone/StoneDungeonData.h"

TABLE(StoneDungeonData)
