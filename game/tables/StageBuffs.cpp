/*
 * Applies TABLE to the random encounters and their stat changes.
 */
#include "game/tables/StageBuffs.h"

TABLE(StageBuffEncounter)
TABLE(BuffEncounterGroup)
