#pragma once
// Shows an ad and tells whether the player has earned what was offered for it:
//
//   ADManager::ShowRewardAd(Excel::ADType::SupplyBoxReward, [box](bool isEarned) { if (isEarned) Give(box); }, true);
//
// The callback runs once. A request that is refused, or whose ad the player may skip, is answered before the call
// returns; any other one much later, when the panel that asked may be closed: let the callback hold what the reward
// needs, not the widget. By then the view is counted and the save on its way; what the callback gives is still in it.
#include <functional>

#include "game/services/ads/AdManager.h"

class ADManager {
 public:
  using Callback = std::function<void(bool)>;

  static void InitAdmobManager() {}  ///< starts the ads service; again changes nothing

  /// `ForceSave`: the account is saved at once after a success.
  static void ShowRewardAd(Excel::ADType type, Callback CopmleteReward, bool ForceSave);
  static void ShowRewardAd(Excel::ADType type, int typeID, Callback CopmleteReward) {
    Show(type, typeID, std::move(CopmleteReward), true);
  }

 private:
  static void Show(Excel::ADType type, int typeID, Callback CopmleteReward, bool ForceSave);
};
