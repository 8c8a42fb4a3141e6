/*
 * Registers the battle rules for Infinity as named values; a rule not named here keeps the default
 * of its type.
 */
#include "game/battle/BattleRules.h"

BATTLE_RULES(Infinity, {.walksInBefore = true,
                        .scrolls = true,
                        .beyondBarricade = true,
                        .heroesMove = true,
                        .skillsWhileWalking = true,
                        .boosts = Boosts::waves,
                        .cooldowns = CooldownKept::inDungeon,
                        .touchHeroFights = false});
