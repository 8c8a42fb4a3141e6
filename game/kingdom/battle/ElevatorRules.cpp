/*
 * Sets the rules of a battle in the lift; its stage recount is what lets ShareOfBlow mark a blow
 * as the most possible.
 */
#include "game/battle/BattleRules.h"
#include "game/tables/sheets/ConstDic.h"

BATTLE_RULES(Elevator, {.lostWithout = ::Anchor::barricade,
                        .heroesBeginIt = true,
                        .barricadeIsTheAim = true,
                        .recount = Recount::stage,
                        .edgeOfViewIsPeace = true,
                        .skillUses = {&Excel::CONSTDic::SkillCountLimit_NineSnake_1,
                                      &Excel::CONSTDic::SkillCountLimit_NineSnake_2}});
