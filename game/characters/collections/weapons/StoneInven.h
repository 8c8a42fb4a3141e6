#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"

class StoneItem {
 public:
  int Count = 0;
  /// Below 0 it takes stones away.
  void AddCount(int value, bool netUpdate);
  bool IsAdded() const { return _g; }  ///< the player has seen that he got it
  void SetAdded() { _g = 1; }

 private:
  friend class StoneInven;
  friend class StoredFields;
  void Fields(StoredFields& stored);
  int _g = 0;
};

/// Stones into which weapons are turned, and from which others are made. Not the currency that pays levels.
class StoneInven : public FireBaseStorageControl {
 public:
  explicit StoneInven(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) {}
  StoneInven(std::string baseKey, const engine::Map& userData, bool isConverteJson);
  engine::Map GetAllData() override;

  // for (auto& [id, stone] : *account->stoneInven) stone.Count
  auto begin() { return Data.begin(); }
  auto end() { return Data.end(); }
  bool ContainsKey(int id) const { return Data.contains(id); }
  StoneItem* TryGetValue(int id) { return Data.TryGetValue(id); }  ///< none when there never was one
  int GetHaveCount(int index) const;
  int GetSyntheticNeedCount(int index) const;  ///< how many one synthesis takes
  void AddStoneInven(int idx, const BigIntegerExtend& count, bool netUpdate);

 private:
  OrderedMap<int, StoneItem> Data;
};
