#include "game/combat/search/BattleSides.h"

void BattleSides::Take(const CtrlList&) {}
const std::vector<GameUnit*>& BattleSides::Of(UNIT_GENERIC) const { return heroes; }
