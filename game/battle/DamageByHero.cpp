#include "game/battle/DamageByHero.h"

#include "game/battle/units/GameUnit.h"
#include "game/combat/stats/Status_Unit.h"

/// A decoy strikes for the hero whom it copies.
void DamageByHero::Add(const GameUnit& sender, const BigIntegerExtend& damage) {
  if (sender.GENERIC() == UNIT_GENERIC::PC_UNIT) all[sender.Data().Idx()] += damage;
}

BigIntegerExtend DamageByHero::Of(int hero) const {
  auto found = all.find(hero);
  return found == all.end() ? BigIntegerExtend() : found->second;
}

BigIntegerExtend DamageByHero::Total() const {
  BigIntegerExtend sum;
  for (auto& [hero, damage] : all) sum += damage;
  return sum;
}
