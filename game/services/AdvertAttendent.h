#pragma once
#include <cmath>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

/// Stand-in until the ads are built: of all that they store there is the time of the mine only.
class AdvertAttendent : public FireBaseStorageControl {
 public:
  explicit AdvertAttendent(std::string key) : FireBaseStorageControl(std::move(key)) {}
  AdvertAttendent(std::string key, const engine::Map& userData) : AdvertAttendent(std::move(key)) {
    NextDiamondGetTime = NextMine();
    Load(userData);
  }

  std::int64_t NextDiamondGetTime = 0;  ///< when the mine is full
  void ResetNextDiamondGetTime() { NextDiamondGetTime = NextMine(), UpdateFlagSet(); }

  void AddAutoGoldTime(float /*seconds*/) {}
  void UpdatePassedTime() {}
  bool isResetCheck() { return false; }  ///< whether a new day has begun, which starts its steps anew

 protected:
  void Fields(StoredFields& stored) override { stored.AsText("NDG", NextDiamondGetTime); }

 private:
  static std::int64_t NextMine() {
    return TimeControl::Secs() + std::int64_t(std::nearbyint(Excel::SheetList::Inst->dic_CONST->GemMineMaxTime));
  }
};
REGISTER_PART(AdvertAttendent);
