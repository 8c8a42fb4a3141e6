#include "game/battle/BattleRules.h"

BATTLE_RULES(Scenario_Loop, {.lostWithout = Anchor::barricade,
                             .heroesBeginIt = true,
                             .barricadeIsTheAim = true,
                             .flyers = FlyersHiddenFrom::whoCannotHitThem,
                             .frontCannotHitFlyers = true,
                             .skillsTakeGroundFirst = true,
                             .recount = Recount::stage,
                             .edgeOfViewIsPeace = true,
                             .turboWaves = true});
