#include "game/battle/BattleRules.h"

BATTLE_RULES(Raid, {.scrolls = true,
                    .shotsPassHeroes = false,
                    .touchHeroIsNoTarget = true,
                    .distance = Distance::sideways,
                    .flyers = FlyersHiddenFrom::melee,
                    .monsterAtkMinus = false});
