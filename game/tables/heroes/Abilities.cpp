/*
 * Applies TABLE to the odds, lists, slots and prices of abilities.
 */
#include "game/tables/heroes/Abilities.h"

TABLE(AbilityGradeRatio)
TABLE(AbilityPassiveList)
TABLE(AbilityPassiveList_Costume)
TABLE(AbilitySlotUnlock)
TABLE(AbilitySlotUnlock_Costume)
TABLE(AbilityGradePrice)
TABLE(AbilityLockPrice)
