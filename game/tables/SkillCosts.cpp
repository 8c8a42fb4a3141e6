/*
 * Applies TABLE to the costs of learning and raising skills.
 */
#include "game/tables/SkillCosts.h"

TABLE(ActiveSkillUnlock)
TABLE(ActiveSkillLvUp)
