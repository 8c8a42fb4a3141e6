/*
 * Sets the battle rules of the dungeon: a scrolling field, limited skill uses, a touch hero who
 * stays.
 */
#include "game/battle/BattleRules.h"
#include "game/tables/sheets/ConstDic.h"

BATTLE_RULES(Dungeon,
             {.lostWithout = ::Anchor::never,
              .scrolls = true,
              .skillUses = {&Excel::CONSTDic::SkillCountLimit_Dungeon_1, &Excel::CONSTDic::SkillCountLimit_Dungeon_2},
              .touchHeroStays = true});
