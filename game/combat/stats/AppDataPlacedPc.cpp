/*
 * Adds the reach of a place to a hero's record, and for a melee place swaps the skills that the
 * base class has just set up.
 */
#include "game/combat/stats/AppDataPlacedPc.h"

AppDataPlacedPc::AppDataPlacedPc(Character& unit, const Place& place)
    : AppDataPc(unit), distanceCorrector(place.RangeBonus), melee(place.melee) {
  if (melee) ChangeSkillSeq();
}
