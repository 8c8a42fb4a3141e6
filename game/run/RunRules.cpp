#include "game/battle/BattleRules.h"

BATTLE_RULES(Scenario_Run, {.lostWithout = Anchor::car,
                            .scrolls = true,
                            .shotsPassHeroes = false,
                            .beyondBarricade = true,
                            .distance = Distance::sideways,
                            .recount = Recount::run,
                            .monsterAtkMinus = false,
                            .weakNormalAttacks = true,
                            .skillsDarkenField = false,
                            .turboSpeed = false,
                            .turboWaves = true});
