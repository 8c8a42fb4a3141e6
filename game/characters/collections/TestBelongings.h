#pragma once
// For tests: a new player with the shipped sheets, in a small game with a cloud.
#include "game/account/cloud/TestCloudGame.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/monthly/MonthlyProducts.h"
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/ShippedSheets.h"

struct TestBelongings : TestCloudGame {
  ShippedSheets shipped;

  /// `player` is the folder of an earlier game, to go on with.
  explicit TestBelongings(const std::filesystem::path& player = {}) : TestCloudGame({}, player) {
    shipped.tables->dic_EventMail = std::make_shared<Excel::EventMailDic>();  // tests count their own letters
    signIn();
    wait(manager().GetUserDB());
  }
  Account& live() { return *Account::Inst; }
  Character& hero(int id) { return *live().characters->TryGetValue(id); }
  PriceAsset& purse(REWARD_TYPE type) { return live().assets->Assets(type); }
  void give(REWARD_TYPE type, int id, BigIntegerExtend count = 1) {
    RewardAddControl::ApplyRewardItem(RewardItem(int(type), id, std::move(count)));
  }
  /// Whether the account is to be saved since the last question.
  bool changed() { return std::exchange(live().UpdateCall, false); }
  void save() { wait(live().UpdateDataForceAsync()); }
  /// The letters in the player's box, with those that a save has yet to send.
  std::vector<cloud::Document> letters() {
    save();
    return wait(faults->documents().find(manager().Origin() + "/mailBox"));
  }
  /// As the next start finds the account.
  void loadAnew() {
    save();
    wait(manager().GetUserDB());
  }
};
