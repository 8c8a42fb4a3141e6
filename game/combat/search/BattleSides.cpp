/*
 * Sorts the battle's list into heroes, monsters and shots, so that searches walk only the side
 * they need. Take refills one object, while SidesNow borrows one from a pool and returns it at its
 * end.
 */
#include "game/combat/search/BattleSides.h"

#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/shots/Projectile.h"

namespace {

std::vector<std::unique_ptr<BattleSides>> spare;

}  // namespace

void BattleSides::Take(const CtrlList& list) {
  heroes.clear(), monsters.clear(), shots.clear();
  for (auto at = list.begin(); at != list.end(); ++at) switch (BaseUnit& unit = *at; at.Side()) {
      case UNIT_GENERIC::PC_UNIT:
        // The cast is unchecked: whatever reports this side has to be a GameUnit.
        heroes.push_back(static_cast<GameUnit*>(&unit));
        break;
      case UNIT_GENERIC::NPC_UNIT:
        monsters.push_back(static_cast<GameUnit*>(&unit));
        break;
      case UNIT_GENERIC::PROJECTILE:
        shots.push_back(static_cast<Projectile*>(&unit));
        break;
      case UNIT_GENERIC::NONE:
        break;
    }
}

const std::vector<GameUnit*>& BattleSides::Of(UNIT_GENERIC side) const {
  static const std::vector<GameUnit*> nobody;
  return side == UNIT_GENERIC::PC_UNIT ? heroes : side == UNIT_GENERIC::NPC_UNIT ? monsters : nobody;
}

SidesNow::SidesNow() {
  if (spare.empty()) {
    sides = std::make_unique<BattleSides>();
  } else {
    sides = std::move(spare.back());
    spare.pop_back();
  }
  // A borrowed object still holds pointers of its last use, so it is refilled or emptied.
  if (MainBattle::isOnInst())
    sides->Take(MainBattle::Inst->ctrlList);
  else
    *sides = {};
}
SidesNow::~SidesNow() { spare.push_back(std::move(sides)); }
