#pragma once
// The places at which the player is offered a reward for watching an ad, and how often each may be used.
#include <map>
#include <optional>

#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// The names stand in stored accounts, the numbers in sheets.
enum class ADType : int {
  None = -1,
  DungeonRevive = 0,
  DungeonRoulette = 1,
  AdvertAttendentReward = 2,
  OFFLineReward = 3,
  SupplyBoxReward = 4,
  ScenarioRandomBuff = 5,
  EventRoulette = 6,
  TranscendenceRefresh = 8,
  AdvertiseCoinReward = 9,
  ShopBuyItem = 99,  ///< the index is the product's id
  Max = 100,
};
std::string NameOf(ADType type);
std::optional<ADType> ADTypeOf(std::string_view nameOrNumber);  ///< none for what is no member

struct AdManager {
  COLUMNS((int, ID), (int, Type), (int, typeID), (int, ViewMaxCount), (std::int64_t, ViewInterval),
          (std::int64_t, ChargeTime), (std::string, ADVideoKey_AOS), (std::string, ADVideoKey_iOS), (int, isSkipNow))
  const std::string& ADVideoKey() const { return ADVideoKey_AOS; }  ///< of the ads network's unit that it shows
};

class AdManagerDic : public CustomDic<int, AdManager> {
 public:
  using CustomDic::TryGetValue;
  /// None when the place has no row.
  const AdManager* TryGetValue(ADType type, int typeId) const;
  /// What an ad unit was first named for.
  std::optional<ADType> TryGetValue(std::string_view videoKey) const;

 protected:
  void GenerateTableParse() override;

 private:
  std::unordered_map<std::string, ADType> RewardVideoKeyType;
  std::map<std::pair<ADType, int>, const AdManager*> Data;
};

}  // namespace Excel
