/*
 * Works out what a hit is multiplied with, from the sheet of attack and defence types and from the
 * faction stats of both units. A missing type, pair or faction gives 1, which changes nothing. The
 * faction ratios never read their sheet.
 */
#include "game/tables/stages/AttackTypes.h"

#include "game/combat/stats/Status_Unit.h"

TABLE(AttackTypeMatching)
TABLE(AttackTypeMatching_Area)
TABLE(AttackTypeUI)

namespace Excel {
namespace {

using App::Enum::STATS;

constexpr int Factions = 6;
bool HasFaction(const Status_Unit& unit) { return unit.AreaType >= 1; }
// Faction 1 gives AtkToKill itself and faction 3 the stat two further on, so the six stats must
// stay consecutive and in the order of the factions. The same holds for DefenceBy.
STATS AttackOn(int faction) { return STATS(int(STATS::AtkToKill) - 1 + faction); }
STATS DefenceBy(int faction) { return STATS(int(STATS::DefByKill) - 1 + faction); }

BigIntegerExtend NotBelowZero(BigIntegerExtend ratio) { return ratio < 0 ? BigIntegerExtend() : ratio; }

}  // namespace

void AttackTypeMatchingDic::GenerateTableParse() {
  // emplace keeps the first row of a pair that occurs twice.
  for (auto& row : Values()) keyValuePairs[row.AttackType].emplace(row.AttackedType, row.DamageRatio);
}

float AttackTypeMatchingDic::GetDamageRatio(const Status_Unit& sender, const Status_Unit& receiver) const {
  if (sender.AtkType < 1 || receiver.DefType < 1) return 1;
  auto attack = keyValuePairs.find(sender.AtkType);
  if (attack == keyValuePairs.end()) return 1;
  auto pair = attack->second.find(receiver.DefType);
  if (pair == attack->second.end()) return 1;
  float ratio = pair->second;
  // With a bonus of 0.5 a ratio of 1.5 becomes 2.25, while 0.8 stays 0.8.
  return ratio > 1 ? ratio * (1 + sender.GameStats()[STATS::AtkTypeBonus].ToFloat()) : ratio;
}

BigIntegerExtend AttackTypeMatching_AreaDic::GetDamageRatio(const Status_Unit& sender,
                                                            const Status_Unit& receiver) const {
  if (!HasFaction(sender) || !HasFaction(receiver)) return 1;
  BigIntegerExtend ratio = 1;
  if (receiver.AreaType <= Factions) {
    BigIntegerExtend attack = sender.GameStats()[AttackOn(receiver.AreaType)];
    // A stat of 0 counts as not set; taken as it is, it would wipe out the damage.
    if (attack != 0) ratio = attack;
  }
  if (sender.AreaType <= Factions) {
    BigIntegerExtend defence = receiver.GameStats()[DefenceBy(sender.AreaType)];
    // A defence of 1.1 leaves 0.9 of the hit. Above 2 the factor turns negative, which
    // NotBelowZero makes 0.
    if (defence != 0) ratio *= 2 - defence;
  }
  return NotBelowZero(ratio);
}

BigIntegerExtend AttackTypeMatching_AreaDic::GetDefDamageRatio(const Status_Unit& sender,
                                                               const Status_Unit& receiver) const {
  if (!HasFaction(sender) || !HasFaction(receiver) || sender.AreaType > Factions) return 1;
  // TryGetValue tells a stat that is held as 0, which gives 2, from one that is absent, which
  // gives 1.
  const BigIntegerExtend* defence = receiver.GameStats().TryGetValue(DefenceBy(sender.AreaType));
  return defence ? NotBelowZero(2 - *defence) : 1;  // here a defence of 0 counts, when it is held
}

}  // namespace Excel
