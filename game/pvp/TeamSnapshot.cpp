#include "game/pvp/TeamSnapshot.h"

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/combat/stats/AppDataPc.h"

std::string TeamSnapshot::Of(Account& account) {
  FireBaseStorageControl* parts[] = {account.characters.get(), account.costumeMap.get(), account.weaponInven.get(),
                                     account.accountSkill.get(), account.Accessory.get()};
  engine::Map all;
  for (std::size_t i = 0; i < std::size(parts); i++)
    if (parts[i]) all.set(Parts[i], parts[i]->GetAllData());
  return engine::toJson(all);
}

BigIntegerExtend TeamSnapshot::TeamAttack(Account& account, const std::vector<int>& team) {
  BigIntegerExtend sum;
  for (int id : team)
    if (Character* hero = account.characters->TryGetValue(id); hero && hero->Tag) sum += hero->Tag->Final_ATK();
  return sum;
}
