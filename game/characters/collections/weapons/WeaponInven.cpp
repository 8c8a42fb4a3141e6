/*
 * Holds the player's weapons by id, together with two switches, the counts of opened boxes and the
 * day's transcendence. Items and own fields share one stored map: GetAllData merges them, and the
 * loading constructor reads the fields, takes their keys out and treats the rest as weapons. In
 * play, weapons come in through AddWeaponInven, which also tells the quests and the notices.
 */
#include "game/characters/collections/weapons/WeaponInven.h"

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/Counts.h"
#include "game/characters/collections/StoredItems.h"
#include "game/quests/AchievementManager.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(WeaponInven);

using Excel::SheetList;

WeaponInven::WeaponInven(std::string baseKey, Account& inst)
    : FireBaseStorageControl(std::move(baseKey)), transcendenceData(inst), Owner(inst) {
  // The draw takes from the candidates, so they have to be there first.
  transcendenceData.SetCandidates();
  transcendenceData.TryRefresh();
}

/// Another player's weapons come as JSON texts; what he can transcend today is no concern of ours.
WeaponInven::WeaponInven(std::string baseKey, const engine::Map& userData, bool isConverteJson, Account& inst)
    : FireBaseStorageControl(std::move(baseKey)), transcendenceData(inst), Owner(inst) {
  // A copy, because keys are taken out of it below.
  engine::Map weapons = isConverteJson ? StoredFields::Opened(userData) : userData;
  if (isConverteJson)
    weapons.remove("Trenscendence");
  else
    transcendenceData.SetCandidates();
  Load(weapons);
  // What remains is read as weapons by their ids, so a new field in Fields needs its key in this
  // list too.
  for (const char* key : {"CountList", "IsSort", "IsSkip", "Trenscendence"}) weapons.remove(key);
  EachStoredItem(weapons, [&](int id, const engine::Map& stored) {
    WeaponItem& weapon = Data.try_emplace(id, *this, id, stored).first->second;
    // Has to happen between SetCandidates and TryRefresh, or a weapon at the top could be drawn
    // again.
    if (weapon.transcendenceLv == TranscendenceData::TopLevel) transcendenceData.RemoveCandidate(id);
  });
  if (!isConverteJson) transcendenceData.TryRefresh();
}

engine::Map WeaponInven::GetAllData() {
  engine::Map all = StoredItems(Data);
  all.merge(FireBaseStorageControl::GetAllData());
  return all;
}

void WeaponInven::Fields(StoredFields& stored) {
  stored.IfAny("CountList", totalGradeCount);
  stored("IsSort", isSort);
  stored("IsSkip", isSkip);
  // The same call serves both directions: for writing, `today` is filled beforehand; for reading,
  // it starts empty and Init takes what was stored.
  engine::Map today = stored.IsReading() ? engine::Map() : transcendenceData.GetAllData();
  stored("Trenscendence", today);
  if (stored.IsReading()) transcendenceData.Init(today);
}

int WeaponInven::GetHaveWeaponCount(int weaponIndex) const {
  const WeaponItem* weapon = Data.TryGetValue(weaponIndex);
  return weapon ? weapon->Count : 0;
}
int WeaponInven::GetHaveWeaponLevel(int weaponIndex) const {
  const WeaponItem* weapon = Data.TryGetValue(weaponIndex);
  return weapon ? weapon->Level : 0;
}

void WeaponInven::AddWeaponInven(int idx, const BigIntegerExtend& count, bool isEquip, bool netUpdate) {
  auto* row = SheetList::Inst->dic_Arms->TryGetValue(idx);
  if (!row) return;
  int copies = ToCount(count);
  // Weapons that are taken away, with a count below 0, and those that a hero brings along do not
  // count for the quest.
  if (copies >= 0 && !isEquip)
    Owner.achievement->UpdateQuestData(AchievementManager::GetWeapon, copies, row->Grade, true);
  if (copies > 0 && netUpdate && FirebaseManager::Inst) FirebaseManager::Inst->SendWeaponNoticeGetArms(*row);

  if (WeaponItem* owned = TryGetValue(idx)) {
    owned->AddCount(copies, netUpdate);
    if (isEquip) owned->_e = 1;
    // More copies alone do not call for new stats; a weapon that goes into a hand does.
    if (isEquip && netUpdate) Owner.ModifyStats();
    return;
  }
  // Even a count of 0 makes an entry, and from then on TryGetValue finds the weapon.
  Data.try_emplace(idx, *this, idx, 1, copies, isEquip);
  if (!netUpdate) return;
  Owner.ModifyStats();
  UpdateFlagSet();
}

OrderedMap<int, int> WeaponInven::GetCharaterItem(int charIdx) const {
  constexpr int finest = FirstFineGrade(App::Enum::WEAPON_GRADE::Legend);
  OrderedMap<int, int> copies;
  // The thousands of a weapon's id name its hero: 3012 / 1000 is 3, as is 1003 % 1000. The key
  // counts backwards from 20, so 3012 is filed under 20 - 12 = 8. Weapons below the grade or
  // without a row are left out.
  for (auto& [id, weapon] : Data)
    if (id / 1000 == charIdx % 1000 && weapon.ArmsData && weapon.ArmsData->RealGrade >= finest)
      copies.try_emplace(20 - id % 1000, weapon.Count);
  return copies;
}

// --- opened boxes ----------------------------------------------------------------------------------------------------

int WeaponInven::GetGradeCount(int grade) const {
  const int* count = totalGradeCount.TryGetValue(std::to_string(grade));
  return count ? *count : 0;
}

void WeaponInven::SetGradeCount(int grade, int count) {
  // An existing count is left alone here, so the next line still sees the old one: 3 against 5 is
  // changed and marked for saving, 3 against 3 is not.
  auto [slot, added] = totalGradeCount.try_emplace(std::to_string(grade), count);
  if (slot->second == count) return;  // so is a new one: it is saved with the next change
  slot->second = count;
  UpdateFlagSet();
}

std::vector<std::string> WeaponInven::GetCountListKey() const {
  std::vector<std::string> slots;
  for (auto& [slot, count] : totalGradeCount) slots.push_back(slot);
  return slots;
}

// Null when nobody is signed in, and also when the player never had the weapon.
WeaponItem* OwnedWeapon(int id) { return Account::Inst ? Account::Inst->weaponInven->TryGetValue(id) : nullptr; }
