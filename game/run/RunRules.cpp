/*
 * Registers the run mode's battle as one table of rules, so that its behaviour is changed by
 * values and not by code.
 */
#include "game/battle/BattleRules.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/stages/Road.h"

// Designated initializers must keep the order in which the fields are declared; a field that is
// added belongs in its declared place.
BATTLE_RULES(Scenario_Run,
             {.lostWithout = ::Anchor::car,
              .scrolls = true,
              .shotsPassHeroes = false,
              .beyondBarricade = true,
              .distance = Distance::sideways,
              .recount = Recount::run,
              .monsterAtkMinus = false,
              .weakNormalAttacks = true,
              .skillsDarkenField = false,
              .turboSpeed = false,
              .turboWaves = true,
              .skillUses = {&Excel::CONSTDic::SkillCountLimit_Stage_1, &Excel::CONSTDic::SkillCountLimit_Stage_2},
              .road = &Road::run,
              .partyLends = true,
              .ownButtons = true,
              .secondMotions = true});
