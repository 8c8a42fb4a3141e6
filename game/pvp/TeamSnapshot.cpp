/*
 * Turns the account parts behind a team's strength into one JSON text, and judges whether such a
 * text can be fought against. Of writes each part under its key; CanFight reads back only the
 * heroes' levels and checks them, then the team against the character sheet.
 */
#include "game/pvp/TeamSnapshot.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/tables/heroes/Characters.h"

std::string TeamSnapshot::Of(Account& account) {
  // The order must match Parts in the header, since the index alone joins a part to its key: index
  // 2 is weaponInven.
  FireBaseStorageControl* parts[] = {account.characters.get(), account.costumeMap.get(), account.weaponInven.get(),
                                     account.accountSkill.get(), account.Accessory.get()};
  engine::Map all;
  for (std::size_t i = 0; i < std::size(parts); i++)
    if (parts[i]) all.set(Parts[i], parts[i]->GetAllData());
  return engine::toJson(all);
}

namespace {

struct StoredHeroes {
  struct Hero {
    int level = 1;
    void Fields(StoredFields& stored) { stored("level", level); }
  };
  std::map<int, Hero> all;
  void Fields(StoredFields& stored) { stored(TeamSnapshot::Parts[0], all); }
};

}  // namespace

bool TeamSnapshot::CanFight(const std::string& snapshot, const std::vector<int>& team,
                            const Excel::CharacterDic& heroes) {
  StoredHeroes stored;
  try {
    StoredFields::Read(StoredFields::Opened(engine::fromJson(snapshot).map()), stored);
  } catch (const std::exception&) {
    // A text that cannot be read counts as unfit; the caller sees no exception.
    return false;
  }
  auto isThere = [](auto& one) { return one.second.level >= 1 && one.second.level <= Impossible; };
  // Ids that the snapshot lacks, such as -1 for an empty place, drop out, but somebody must
  // remain: of the team {7, -1} only 7 is examined. The levels are checked for all stored heroes,
  // in the team or not.
  auto fighters = team | std::views::filter([&](int id) { return stored.all.contains(id); });
  return std::ranges::all_of(stored.all, isThere) && !std::ranges::empty(fighters) &&
         std::ranges::all_of(fighters, [&](int id) { return IsFighter(id, heroes); });
}

bool TeamSnapshot::IsFighter(int id, const Excel::CharacterDic& heroes) {
  const Excel::Character* row = heroes.TryGetValue(id);
  return row && row->CharType == 1;
}

BigIntegerExtend TeamSnapshot::TeamAttack(Account& account, const std::vector<int>& team) {
  BigIntegerExtend sum;
  for (int id : team)
    if (Character* hero = account.characters->TryGetValue(id); hero && hero->Tag) sum += hero->Tag->Final_ATK();
  return sum;
}
