#pragma once
// For tests: the weapon screens with the shipped sheets, and a new player without a cloud.
#include "game/account/TestAccount.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/GameManager.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/ui/TestPanels.h"

struct TestWeapons : TestPanels, ShippedSheets {
  GameManager& application = world.make("application").add<GameManager>();
  TestAccount account;

  WeaponInven& weapons() { return *account->weaponInven; }
  PriceAsset& purse(REWARD_TYPE type) { return account->assets->Assets(type); }
  /// A weapon of the player with so many copies, at a level.
  WeaponItem& own(int id, int copies, int level = 1) {
    weapons().AddWeaponInven(id, copies - weapons().GetHaveWeaponCount(id), false, false);
    WeaponItem& weapon = *weapons().TryGetValue(id);
    weapon.Level = level;
    weapon.Init();
    return weapon;
  }
};
