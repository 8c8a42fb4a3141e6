#include "game/combat/search/FindUnitTarget.h"

void FindUnitTarget::AddFindTargetObj(GameUnit&, const Excel::Active*) {}
void FindUnitTarget::FindTargetUnit(GameUnit&, const Excel::Active*, const BattleSides&, AttackTargets& found) {
  found.clear();
}
AttackTargets FindUnitTarget::FindTargetUnit(GameUnit&, const Excel::Active*) { return {}; }
void FindUnitTarget::ThreadingThread() {}
void FindUnitTarget::ClearList() {}
