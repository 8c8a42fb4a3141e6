/*
 * Applies TABLE to the row types of puppets, effects and projectiles.
 */
#include "game/tables/Looks.h"

TABLE(Ani)
TABLE(Effects)
TABLE(Projectile)
