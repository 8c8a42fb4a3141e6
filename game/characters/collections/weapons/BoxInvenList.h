#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"

/// The boxes of one kind.
struct BoxInven {
  BigIntegerExtend totalValue;  ///< all that ever came
  int nowValue = 0;             ///< still closed
  BigIntegerExtend usedValue;   ///< opened

  void Fields(StoredFields& stored);
};

/// Boxes with weapons, by their id in the sheet ArmsBox.
class BoxInvenList : public FireBaseStorageControl {
 public:
  explicit BoxInvenList(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) {}
  BoxInvenList(std::string baseKey, const engine::Map& userData);
  engine::Map GetAllData() override;

  // for (auto& [id, box] : *account->boxInven) box.nowValue
  auto begin() { return Data.begin(); }
  auto end() { return Data.end(); }
  void AddBoxInven(int idx, const BigIntegerExtend& count);

 private:
  OrderedMap<int, BoxInven> Data;
};
