/*
 * Registers the rule set of a battle named GuildRaid; the two skill limits are given as members of
 * CONSTDic rather than as numbers, so their values stay in the sheet.
 */
#include "game/battle/BattleRules.h"
#include "game/tables/sheets/ConstDic.h"

BATTLE_RULES(GuildRaid, {.scrolls = true,
                         .shotsPassHeroes = false,
                         .touchHeroIsNoTarget = true,
                         .distance = Distance::sideways,
                         .flyers = FlyersHiddenFrom::melee,
                         .monsterAtkMinus = false,
                         .skillUses = {&Excel::CONSTDic::SkillCountLimit_TribeRaid_1,
                                       &Excel::CONSTDic::SkillCountLimit_TribeRaid_2}});
