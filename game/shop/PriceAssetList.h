#pragma once
// The wallet: what the player owns of each currency. Tickets have a part of their own (TicketBaseMap.h).
//
//   PriceAsset& gold = Account::Inst->assets->Assets(REWARD_TYPE::GOLD);
//   if (gold.CheckCost(price)) gold.Calculator(price);
//   gold.AddCost(dropped, true);
//
// Every change is saved with the next save and told on the event bus: ASSETPANEL_UPDATEASSET_GOLD for gold,
// ASSETPANEL_UPDATEASSET_SOUL for karma, ASSETPANEL_UPDATEASSET with the REWARD_TYPE as an int for all others.
#include <map>

#include "game/account/FireBaseStorageControl.h"
#include "game/tables/RewardItem.h"

/// One currency.
class PriceAsset {
 public:
  explicit PriceAsset(REWARD_TYPE type) : assetType(type) {}

  /// The balance, with its fraction; only whole numbers are stored.
  const BigIntegerExtend& Value() const { return balance; }
  /// A plain comparison: "no further level" costs -1 on many screens, and is covered too. They ask for that first.
  bool CheckCost(const BigIntegerExtend& cost) const { return cost <= balance; }
  /// Spends, without asking whether it is covered.
  void Calculator(const BigIntegerExtend& cost);
  /// `isFreePrice`: earned; otherwise bought with money. First apples grow by the account's bonus; karma also counts
  /// into KARMA_ACCUM. A negative amount lowers the balance.
  void AddCost(BigIntegerExtend amount, bool isFreePrice);
  /// The balance becomes 0, and all that was ever spent counts as earned or as bought.
  void ResetRemainingAmount(bool isFreePrice);

  const REWARD_TYPE assetType;
  engine::Map GetAllData() { return StoredFields::Write(*this); }
  void Fields(StoredFields& stored);

 private:
  void SendAssetUpdate();

  BigIntegerExtend freeValue, priceValue, useValue;  // all that was ever earned, bought and spent
  BigIntegerExtend balance;
};

class PriceAssetList : public FireBaseStorageControl {
 public:
  explicit PriceAssetList(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) {}
  /// What is stored under no known currency is left out.
  PriceAssetList(std::string baseKey, const engine::Map& userData);

  /// Made when the player never had any. The reference stays valid.
  PriceAsset& Assets(REWARD_TYPE type);
  /// Credits a reward. The value 1 says that it was bought.
  void SetAsset(const RewardItem& item) { Assets(item.Type()).AddCost(item.count, item.value != 1); }
  /// The balance as screens show it: "99,999", above that or with `isToDisplay` "100a".
  std::string AssetsToDisplay(REWARD_TYPE type, bool isToDisplay);

  const std::map<REWARD_TYPE, PriceAsset>& Data() const { return data; }

 protected:
  void Fields(StoredFields& stored) override;

 private:
  std::map<REWARD_TYPE, PriceAsset> data;
};

PriceAsset& Purse(REWARD_TYPE currency);  ///< what the player who is signed in owns of it
