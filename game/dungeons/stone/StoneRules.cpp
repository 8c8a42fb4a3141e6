#include "game/battle/BattleRules.h"

BATTLE_RULES(DaeSoongSoong, {.beyondBarricade = true, .findsArriving = true, .distance = Distance::sidewaysToFind});
