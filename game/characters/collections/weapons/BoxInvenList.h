#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"
#include "game/ui/lists/TabItemList.h"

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

  /// Opens all closed boxes, or those of one kind: gives what they hold, shows it once, and saves. Boxes that the
  /// sheets no longer know stay closed, and so do those with weapons while no hero can take one. `SelectTap` is the tab
  /// of the caller, which is chosen anew when anything was won.
  void GetAchiReward(TabItemList SelectTap);
  void GetAchiReward(int idxobj, TabItemList SelectTap);

 private:
  void Open(const std::vector<int>& ids, TabItemList SelectTap);

  OrderedMap<int, BoxInven> Data;
};
