#pragma once
#include <cstdint>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"

/// The costumes that the player owns. Who wears which stands with the heroes.
class CostumeMap : public FireBaseStorageControl {
 public:
  explicit CostumeMap(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) {}
  CostumeMap(std::string baseKey, const engine::Map& userData, bool isConverteJson);
  engine::Map GetAllData() override;

  // for (auto& [id, value] : *account->costumeMap); nobody reads the value
  auto begin() const { return CostumData.begin(); }
  auto end() const { return CostumData.end(); }
  int Count() const { return int(CostumData.size()); }
  bool ContainsKey(int index) const { return CostumData.contains(index); }
  /// Gives one. Of one that is owned already the price comes back by mail.
  void Set(int idx);

 private:
  OrderedMap<int, std::int64_t> CostumData;
};
