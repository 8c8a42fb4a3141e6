#include "game/battle/BattleRules.h"

BATTLE_RULES(GuildRaid, {.scrolls = true,
                         .shotsPassHeroes = false,
                         .touchHeroIsNoTarget = true,
                         .distance = Distance::sideways,
                         .flyers = FlyersHiddenFrom::melee,
                         .monsterAtkMinus = false});
