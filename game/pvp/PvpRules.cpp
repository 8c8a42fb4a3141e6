#include "game/battle/BattleRules.h"

BATTLE_RULES(PvP, {.shotsPassHeroes = false,
                   .edgeOfViewIsPeace = true,
                   .heroesMove = true,
                   .skillsDarkenField = false,
                   .encounterBuffs = false});
