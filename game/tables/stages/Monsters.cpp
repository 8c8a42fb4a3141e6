/*
 * Enters the tables of monsters and their groups, so TableReader finds them.
 */
#include "game/tables/stages/Monsters.h"

TABLE(Monster)
TABLE(LevelDesign)
