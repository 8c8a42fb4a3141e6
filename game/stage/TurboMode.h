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
  enum class Status : int {
    NONE = 0,
    NotBuy = 1,  ///< never bought, or over
    TurboMode_On = 2,
    TurboMode_Off = 3,
    TurboMode_OnCooltime = 4,  ///< just switched: the player must wait until he can switch again
    TurboMode_OffCoolTime = 5,
    TurboMode_OnUnLimited = 6,
    TurboMode_OffUnLimited = 7,
    TurboMode_OnUnLimited_CoolTime = 8,
    TurboMode_OffUnLimited_CoolItme = 9,
  };
  Status Current() const { return Status::NotBuy; }
  bool isTurbo = false;
  std::int64_t turboSetTime = 0, TTL = 0;  ///< when it can be switched again; when it is over
  const Excel::ShopBuff* TurboBuffInfo = nullptr;
  void ChangeTurboMode(bool /*onOff*/) {}
  /// More turbo time, in seconds; 0: for ever.
  void SetNewTurboModeData(const BigIntegerExtend&) { engine::log::warning("there is no turbo yet"); }
  void UpgradeBuffLevel(const Excel::ShopBuff&, const BigIntegerExtend&) { SetNewTurboModeData({}); }
  /// The factor on what a boost of this kind (ShopBuff::Status) raises; none while it is off.
  std::optional<float> TryGetValue(int /*status*/, bool = false, bool = false) const { return {}; }
  bool IsUnlimited() const { return false; }
  bool ContainsKey(int /*ShopBuff::Status*/) const { return false; }  ///< whether it is on and raises this
};
REGISTER_PART(TurboMode);
