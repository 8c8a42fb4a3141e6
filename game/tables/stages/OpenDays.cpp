/*
 * Enters the table of run areas and their open days.
 */
#include "game/tables/stages/OpenDays.h"

TABLE(StageData_OpenDay_S2)
