/*
 * Describes one battle's rules by named fields; its limits on skill uses are given as addresses of
 * CONSTDic's entries, not as numbers.
 */
#include "game/battle/BattleRules.h"
#include "game/tables/sheets/ConstDic.h"

BATTLE_RULES(DaeSoongSoong,
             {.walksInBefore = true,
              .beyondBarricade = true,
              .findsArriving = true,
              .distance = Distance::sidewaysToFind,
              .boosts = Boosts::skills,
              .skillUses = {&Excel::CONSTDic::SkillCountLimit_Dungeon_1, &Excel::CONSTDic::SkillCountLimit_Dungeon_2},
              .touchHeroFights = false});
