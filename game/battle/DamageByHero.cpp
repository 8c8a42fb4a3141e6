/*
 * Sums the damage of a battle by hero id and turns the sums into a ranked list with whole-percent
 * shares. Add drops whatever a sender outside the heroes' side deals. DamageRanking copies the
 * map, sorts and totals it once, and Percents works from that copy, so later blows don't change a
 * ranking already made.
 */
#include "game/battle/DamageByHero.h"

#include <algorithm>

#include "game/battle/units/GameUnit.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/tables/heroes/Characters.h"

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

DamageRanking::DamageRanking(const std::map<int, BigIntegerExtend>& damage) : heroes(damage.begin(), damage.end()) {
  std::ranges::stable_sort(heroes, std::greater(), &std::pair<int, BigIntegerExtend>::second);
  for (auto& [hero, dealt] : heroes) total += dealt;
}

DamageRanking DamageRanking::OfHeroes(std::map<int, BigIntegerExtend> damage) {
  damage.erase(Excel::CharacterDic::TouchAttackIdx);
  return DamageRanking(damage);
}

std::vector<int> DamageRanking::Percents() const {
  std::vector<int> percents(heroes.size());
  if (total <= 0) return percents;
  std::vector<std::pair<float, std::size_t>> cut;
  int missing = 100;
  for (std::size_t i = 0; i < percents.size(); i++) {
    float exact = (heroes[i].second * 100 / total).ToFloat();
    percents[i] = int(exact);
    missing -= percents[i];
    cut.emplace_back(float(percents[i]) - exact, i);
  }
  // The cuts are negative, so the deepest comes first, and equal ones go by rank. Three equal
  // shares of 33.33 become 33 each, 1 is missing, and the result is 34, 33, 33.
  std::ranges::sort(cut);
  for (std::size_t i = 0; i < cut.size() && missing > 0; i++, missing--) percents[cut[i].second]++;
  return percents;
}
