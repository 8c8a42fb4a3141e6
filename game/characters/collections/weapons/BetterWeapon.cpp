/*
 * Compares the owned weapons by the attack that they add while held, and finds the best one for a
 * hero. The second function asks this for the heroes on the main stage until one of them could do
 * better.
 */
#include "game/characters/collections/weapons/BetterWeapon.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"

namespace {

/// What it adds to the attack of whoever holds it.
BigIntegerExtend InHand(const WeaponItem& weapon) {
  BigIntegerExtend sum;
  for (auto& bonus : weapon.List)
    if (bonus._ArmsPassive->EquipPossess == 1 && bonus.Type == App::Enum::STATS::ATK)
      sum = sum + bonus.GetValue(weapon.Level, weapon.ArmsData->RealGrade, weapon.transcendenceLv);
  return sum;
}

}  // namespace

WeaponItem* BetterWeaponFor(const Character& hero) {
  auto* row = hero.PlayerSheet();
  if (!row || !Account::Inst) return nullptr;
  const WeaponItem* held = Account::Inst->weaponInven->TryGetValue(hero.weapon);
  // The weapon in hand sets the mark, and only a greater worth beats it, so a tie changes nothing.
  // Without one the mark is 0, and a weapon that adds no attack is not proposed.
  BigIntegerExtend most = held && held->ArmsData ? InHand(*held) : BigIntegerExtend(0);
  WeaponItem* best = nullptr;
  for (auto& [id, weapon] : *Account::Inst->weaponInven) {
    if (id == hero.weapon || !weapon.ArmsData || weapon.Type != row->UnitType) continue;
    // With 0 copies a weapon still counts from level 2 on; at level 1 it is passed over.
    if (weapon.Count < 1 && weapon.Level < 2) continue;
    BigIntegerExtend worth = InHand(weapon);
    if (worth > most) most = worth, best = &weapon;
  }
  return best;
}

bool SomebodyHasABetterWeapon(const Account& account) {
  return std::ranges::any_of(*account.characters,
                             [](auto& owned) { return owned.second->pos >= 0 && BetterWeaponFor(*owned.second); });
}
