/*
 * Takes units out of the battlefield's list and looks them up. A unit that leaves only empties its
 * place, so walks by index stay valid; Tidy later closes the gaps and notes the sides, which lets
 * later walks skip units of the other side.
 */
#include "game/battle/CtrlList.h"

#include <algorithm>

#include "game/battle/units/GameUnit.h"
#include "game/combat/stats/Status_Unit.h"

void CtrlList::DelUnit(BaseUnit& unit) {
  if (unit.gone()) return;
  auto place = std::ranges::find(units, &unit, [](auto& one) { return one.unit.held(); });
  // Holds the unit while its place lets go, since ClearObject still needs it; by then the list no
  // longer shows it.
  Ref<BaseUnit> leaving(unit);
  if (place != units.end()) place->unit.reset();
  leaving->ClearObject();
}

std::size_t CtrlList::Count() const {
  return std::size_t(std::count_if(units.begin(), units.end(), [](auto& place) { return bool(place.unit); }));
}

std::vector<BaseUnit*> CtrlList::All() const {
  std::vector<BaseUnit*> all;
  for (auto& place : units)
    if (place.unit) all.push_back(place.unit.get());
  return all;
}

GameUnit* CtrlList::GetPC(int idx) const {
  // A newcomer without a noted side passes the first test and is asked itself.
  for (auto& [unit, side] : units)
    if (side.value_or(UNIT_GENERIC::PC_UNIT) == UNIT_GENERIC::PC_UNIT && unit &&
        unit->GENERIC() == UNIT_GENERIC::PC_UNIT)
      if (auto* hero = static_cast<GameUnit*>(unit.get());
          hero->unit && hero->Data().Idx() == idx && hero->GetDummyType() == UNIT_DUMMY_TYPE::NONE)
        return hero;
  return nullptr;
}

void CtrlList::Tidy() {
  std::erase_if(units, [](auto& place) { return !place.unit; });
  for (auto& place : units)
    if (!place.side) place.side = place.unit->GENERIC();
}
