#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"

namespace Excel {
struct AccessoryList;
}

/// Accessories, which strengthen every hero of a faction, and the material that reinforces them.
class AccessoryControl : public FireBaseStorageControl {
 public:
  static constexpr int AccStatType_Atk = 101, AccStatType_Def = 102;

  explicit AccessoryControl(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) {}
  AccessoryControl(std::string baseKey, const engine::Map& userData, bool isConverteJson);
  engine::Map GetAllData() override;

  int GetLevel(int accessoryIdx) const;  ///< 0: not owned
  void UpgradeLevel(int accessoryIdx, int addValue);
  int GetHaveMoney(int ReinforceCostIdx) const;
  void AddMoney(int ReinforceCostIdx, int value);  ///< below 0 it pays; check first
  /// The chance of the next reinforcement, from 0 to 1.
  float GetUpgradeRate(const Excel::AccessoryList& tableInfo) const;

  // The bonus at the present level; 0 when it is not owned.
  BigIntegerExtend GetBuffValue(const Excel::AccessoryList& table) const;
  BigIntegerExtend GetBuffValue(int accessoryIdx) const;
  // Of the faction's first accessory against another one.
  BigIntegerExtend GetAttackBuffVal(int baseGroup, int targetGroup) const;
  BigIntegerExtend GetDefenceBuffVal(int baseGroup, int targetGroup) const;

 private:
  BigIntegerExtend FirstOf(int baseGroup, int targetGroup, int statType) const;

  OrderedMap<int, int> _accessoryLevels, _haveCostMoney;
};
