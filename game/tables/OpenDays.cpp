/*
 * Applies TABLE to the single row type StageData_OpenDay_S2, at global scope.
 */
#include "game/tables/OpenDays.h"

TABLE(StageData_OpenDay_S2)
