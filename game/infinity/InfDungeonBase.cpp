/*
 * Provides the table of dungeon floors through the TABLE macro.
 */
#include "game/infinity/InfDungeonBase.h"

TABLE(InfDungeonBase)
