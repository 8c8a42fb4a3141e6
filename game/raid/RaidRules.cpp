#include "game/battle/BattleRules.h"
#include "game/tables/sheets/ConstDic.h"

BATTLE_RULES(Raid, {.scrolls = true,
                    .shotsPassHeroes = false,
                    .touchHeroIsNoTarget = true,
                    .distance = Distance::sideways,
                    .flyers = FlyersHiddenFrom::melee,
                    .monsterAtkMinus = false,
                    .skillUses = {&Excel::CONSTDic::SkillCountLimit_Raid_1, &Excel::CONSTDic::SkillCountLimit_Raid_2}});
