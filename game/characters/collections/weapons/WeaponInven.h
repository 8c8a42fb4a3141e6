#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/characters/collections/weapons/TranscendenceData.h"
#include "game/characters/collections/weapons/WeaponItem.h"
#include "game/core/OrderedMap.h"

/// Every weapon that the player owns, and what the screen of opened boxes remembers.
class WeaponInven : public FireBaseStorageControl {
 public:
  WeaponInven(std::string baseKey, Account& inst);
  WeaponInven(std::string baseKey, const engine::Map& userData, bool isConverteJson, Account& inst);
  engine::Map GetAllData() override;

  // for (auto& [id, weapon] : *account->weaponInven) weapon.Level
  auto begin() { return Data.begin(); }
  auto end() { return Data.end(); }
  bool ContainsKey(int id) const { return Data.contains(id); }
  WeaponItem* TryGetValue(int id) { return Data.TryGetValue(id); }  ///< none when it is not owned
  int GetHaveWeaponCount(int weaponIndex) const;
  int GetHaveWeaponLevel(int weaponIndex) const;
  /// Copies, of which a first one makes a weapon of level 1; below 0 it takes them away. `isEquip`: its hero holds it.
  /// `netUpdate`: it is saved, and stats are worked out anew.
  void AddWeaponInven(int idx, const BigIntegerExtend& count, bool isEquip, bool netUpdate);
  /// The copies of a hero's best weapons, by their place from the top.
  OrderedMap<int, int> GetCharaterItem(int charIdx) const;

  TranscendenceData transcendenceData;

  // The weapons that opened boxes gave, by the slot that shows them.
  int GetGradeCount(int grade) const;
  void SetGradeCount(int grade, int count);
  int GetListCount() const { return int(totalGradeCount.size()); }
  std::vector<std::string> GetCountListKey() const;
  bool IsSort() const { return isSort; }
  void IsSort(bool set) { isSort = set, UpdateFlagSet(); }
  bool IsSkip() const { return isSkip; }
  void IsSkip(bool set) { isSkip = set, UpdateFlagSet(); }

 protected:
  void Fields(StoredFields& stored) override;

 private:
  Account& Owner;
  OrderedMap<int, WeaponItem> Data;
  OrderedMap<std::string, int> totalGradeCount;
  bool isSort = false, isSkip = false;
};

WeaponItem* OwnedWeapon(int id);  ///< of the player who is signed in; none when nobody is, or he does not own it
