/*
 * Sets the rules of a PvP battle: heroes move, boosts are limited to speed, encounter buffs are
 * off, and skill uses are capped by two constants.
 */
#include "game/battle/BattleRules.h"
#include "game/tables/sheets/ConstDic.h"

BATTLE_RULES(PvP, {.shotsPassHeroes = false,
                   .edgeOfViewIsPeace = true,
                   .heroesMove = true,
                   .skillsDarkenField = false,
                   .encounterBuffs = false,
                   .boosts = Boosts::speed,
                   .skillUses = {&Excel::CONSTDic::SkillCountLimit_PvP_1, &Excel::CONSTDic::SkillCountLimit_PvP_2},
                   .accountCutsCooldowns = false,
                   .touchHeroFights = false});
