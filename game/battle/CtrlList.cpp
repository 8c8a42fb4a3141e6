#include "game/battle/CtrlList.h"

#include <algorithm>

#include "game/battle/units/GameUnit.h"
#include "game/combat/stats/Status_Unit.h"

void CtrlList::DelUnit(BaseUnit& unit) {
  if (unit.gone()) return;
  auto place = std::find(units.begin(), units.end(), &unit);
  Ref<BaseUnit> leaving(unit);
  if (place != units.end()) place->reset();
  leaving->ClearObject();
}

std::size_t CtrlList::Count() const {
  return std::size_t(std::count_if(units.begin(), units.end(), [](auto& unit) { return bool(unit); }));
}

std::vector<BaseUnit*> CtrlList::All() const {
  std::vector<BaseUnit*> all;
  for (auto& unit : units)
    if (unit) all.push_back(unit.get());
  return all;
}

GameUnit* CtrlList::GetPC(int idx) const {
  for (auto& unit : units)
    if (unit && unit->GENERIC() == UNIT_GENERIC::PC_UNIT)
      if (auto* hero = static_cast<GameUnit*>(unit.get());
          hero->unit && hero->Data().Idx() == idx && hero->GetDummyType() == UNIT_DUMMY_TYPE::NONE)
        return hero;
  return nullptr;
}

void CtrlList::Tidy() {
  std::erase_if(units, [](auto& unit) { return !unit; });
}
