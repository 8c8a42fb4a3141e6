/*
 * Sets the battle rules of the Elevator mode, which is lost without its barricade.
 */
#include "game/battle/BattleRules.h"

BATTLE_RULES(Elevator, {.lostWithout = Anchor::barricade,
                        .heroesBeginIt = true,
                        .barricadeIsTheAim = true,
                        .recount = Recount::stage,
                        .edgeOfViewIsPeace = true});
