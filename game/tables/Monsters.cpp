/*
 * Applies TABLE to Monster and LevelDesign, at global scope.
 */
#include "game/tables/Monsters.h"

TABLE(Monster)
TABLE(LevelDesign)
