#pragma once
#include <optional>

#include "engine/frame/Log.h"
#include "game/account/FireBaseStorageControl.h"

namespace Excel {
struct ShopBuff;
}

/// Stand-in until the turbo boost is built: it is off, and not stored.
class TurboMode : public FireBaseStorageControl {
 public:
  bool UnLimited = false;
  /// More turbo time, in seconds; 0: for ever.
  void SetNewTurboModeData(const BigIntegerExtend&) { engine::log::warning("there is no turbo yet"); }
  void UpgradeBuffLevel(const Excel::ShopBuff&, const BigIntegerExtend&) { SetNewTurboModeData({}); }
  /// The factor on what a boost of this kind (ShopBuff::Status) raises; none while it is off.
  std::optional<float> TryGetValue(int /*status*/) const { return {}; }
  bool ContainsKey(int /*ShopBuff::Status*/) const { return false; }  ///< whether it is on and raises this
};
REGISTER_PART(TurboMode);
