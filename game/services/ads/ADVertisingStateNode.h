#pragma once
// How often the player has watched an ad at each place, and whether he may again:
//
//   AdState* state;
//   button.SetEnable(Account::Inst->AdState->isViewAdState(Excel::ADType::SupplyBoxReward, 0, state));
//   label.text(state->Max < 1 ? "" : fmt::format("{} / {}", state->Max - state->curcnt(), state->Max));
#include <cstdint>
#include <map>
#include <optional>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/time/StoredMoments.h"
#include "game/services/ads/AdPlaces.h"

/// One place.
class AdState {
 public:
  AdState(Excel::ADType type, int index);

  const Excel::ADType AdType;
  const int Index;
  int Max = -1;                               ///< views a day; below 1: any number, or there is no such place
  std::optional<Excel::AdManager> AdManager;  ///< its row. Copied: the account may outlive the tables

  int curcnt();  ///< views of today that have not come back yet
  std::uint64_t TotalViewCount = 0;
  PastMoment recent_dt;       ///< of the last view, or when the day began
  PastMoment LastChargeTime;  ///< when the view that comes back next began to

  bool IsViewable();  ///< whether an ad may be watched here now
  void UpViewCnt();   ///< counts one that was watched. ADManager does it
  void Fields(StoredFields& stored);

 private:
  void UpdateLastUpdateTime(bool updateNetWork);
  int count = 0;
};

class ADVertisingStateNode : public FireBaseStorageControl {
 public:
  explicit ADVertisingStateNode(std::string key) : FireBaseStorageControl(std::move(key)) {}
  ADVertisingStateNode(std::string key, const engine::Map& userData);
  engine::Map GetAllData() override;

  /// Whether an ad may be watched there now. `state` is set either way.
  bool isViewAdState(Excel::ADType type, int index, AdState*& state);
  bool isViewAdState(Excel::ADType type, int index = 0) { return GetAdStateNode(type, index).IsViewable(); }
  /// Made when it is missing. It stays where it is as long as the account.
  AdState& GetAdStateNode(Excel::ADType type, int index = 0);

 private:
  std::map<Excel::ADType, std::map<int, AdState>> Data;
};
