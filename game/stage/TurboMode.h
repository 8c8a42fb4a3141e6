#pragma once
// The player's turbo: for some time, or for ever, it raises a group of things at once. Whoever is raised asks:
//
//   if (auto turbo = Account::Inst->turboMode->TryGetValue(ShopBuff::GOLD_GET_INCREASE)) gold = gold * *turbo;
//
// ASSETPANEL_TURBOMODE_ONOFF tells when the answers have changed.
#include <cstdint>
#include <map>
#include <memory>
#include <optional>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/time/StoredMoments.h"

namespace Excel {
struct ShopBuff;
class ShopBuffDic;
}  // namespace Excel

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

  /// Raises an error when the sheets know no turbo, or one that raises nothing: an account without it would lose it.
  explicit TurboMode(std::string key);
  TurboMode(std::string key, const engine::Map& userData);

  bool isTurbo = false;   ///< it is on; written by ChangeTurboMode
  Deadline turboSetTime;  ///< when it can be switched again
  Deadline TTL;           ///< when it is over, unless it is for ever
  bool UnLimited = false;
  std::map<int, int> BuffLevel;  ///< how often what it raises was improved, by boost, from 1

  const Excel::ShopBuff* TurboBuffInfo = nullptr;        ///< its own row
  std::map<int, const Excel::ShopBuff*> TurbobuffGroup;  ///< what it raises, by kind (ShopBuff::Status)

  Status Current() const;
  bool IsUnlimited() const { return UnLimited; }

  // The kinds are those of ShopBuff::Status.
  /// The factor on what a boost of this kind raises; none while the turbo is off, or does not raise it. For screens,
  /// `isToolTip` tells it also while it is off, and `NextBuffParameter` that of the next level.
  std::optional<float> TryGetValue(int status, bool isToolTip = false, bool NextBuffParameter = false) const;
  /// The level of a boost (BuffID); false, and nothing written, when it was never improved.
  bool TryGetValue(int idx, int& level) const;
  bool ContainsKey(int status) const;  ///< whether it is on and raises this

  void ChangeTurboMode(bool onOff);  ///< whoever lets the player do it looks at Current first
  /// More turbo time, in seconds; 0: for ever. It goes on at once.
  void SetNewTurboModeData(const BigIntegerExtend& dataTime);
  void UpgradeBuffLevel(const Excel::ShopBuff& buffSheet, const BigIntegerExtend& rewardCount);
  void UpdateTime();  ///< every frame: switches it off when its time is over

 protected:
  void Fields(StoredFields& stored) override;

 private:
  void SetTurboModeInfo();
  [[noreturn]] void BreakAccountLongin(const std::string& errorLog);
  bool IsOver() const;

  std::shared_ptr<Excel::ShopBuffDic> rows;  // keeps those above alive
};
