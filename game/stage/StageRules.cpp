/*
 * Gives the battle of Scenario_Loop its rules as one list of named settings, from what loses it to
 * the road it runs on.
 */
#include "game/battle/BattleRules.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/stages/Road.h"

// These are designated initializers: they must keep the order in which the fields are declared,
// and one left out takes its default.
BATTLE_RULES(Scenario_Loop,
             {.lostWithout = ::Anchor::barricade,
              .heroesBeginIt = true,
              .barricadeIsTheAim = true,
              .flyers = FlyersHiddenFrom::whoCannotHitThem,
              .frontCannotHitFlyers = true,
              .skillsTakeGroundFirst = true,
              .recount = Recount::stage,
              .edgeOfViewIsPeace = true,
              .turboWaves = true,
              .boosts = Boosts::income,
              .skillUses = {&Excel::CONSTDic::SkillCountLimit_Stage_1, &Excel::CONSTDic::SkillCountLimit_Stage_2},
              .cooldowns = CooldownKept::withHero,
              .road = &Road::main});
