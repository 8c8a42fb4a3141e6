/*
 * Applies TABLE to the three ability row types of the header.
 */
#include "game/tables/Abilities.h"

TABLE(AbilityGradeRatio)
TABLE(AbilityPassiveList)
TABLE(AbilityPassiveList_Costume)
