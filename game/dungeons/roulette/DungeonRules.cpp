#include "game/battle/BattleRules.h"

BATTLE_RULES(Dungeon, {.lostWithout = Anchor::never, .scrolls = true});
