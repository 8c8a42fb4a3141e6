#pragma once
// Shows an ad and tells whether the player has earned what was offered for it:
//
//   ADManager::ShowRewardAd(Excel::ADType::SupplyBoxReward, [box](bool isEarned) { if (isEarned) Give(box); }, true);
//
// The callback runs once. A request that is refused, or whose ad the player may skip, is answered before the call
// returns; any other one much later, when the panel that asked may be closed: let the callback hold what the reward
// needs, not the widget. By then the view is counted and the save on its way; what the callback gives is still in it.
#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "engine/frame/Routine.h"
#include "engine/frame/Task.h"
#include "game/services/ads/AdPlaces.h"

class ADManager {
 public:
  using Callback = std::function<void(bool)>;

  static void InitAdmobManager();  ///< starts the ads service; again changes nothing

  /// `ForceSave`: the account is saved at once after a success.
  static void ShowRewardAd(Excel::ADType type, Callback CopmleteReward, bool ForceSave);
  static void ShowRewardAd(Excel::ADType type, int typeID, Callback CopmleteReward);

 private:
  struct Request {
    Excel::ADType type;
    int typeID;
    Callback CopmleteReward;
    bool ForceSave;
    std::string player;  // who watches it
  };
  /// One for each ad unit: its next ad.
  struct ADClass {
    enum State { made, loading, loaded, shown, failed };
    std::string key;
    State state = made;
  };

  static ADManager& Instance();
  void Ask(Request request);
  engine::Routine CallShowRewardAd(Request request, std::string key);
  static void CompleteRewardInvoke(const Request& request, bool result);

  engine::Task<> Init();
  void initRewardedAd();
  void NextLoadAd();
  engine::Task<> Load(ADClass& slot);
  ADClass* SlotOf(const std::string& key);

  std::deque<ADClass> rewardedAdDic;  // in the order in which they are loaded
  int count = 0;                      // loads that failed in a row
  bool isInit = false;
  std::weak_ptr<void> watching;  // one at a time; gone with the routine, also when a restart cuts that off
};
