/*
 * Applies TABLE to StageData; the wave arithmetic stands in the header.
 */
#include "game/tables/StageData.h"

TABLE(StageData)
