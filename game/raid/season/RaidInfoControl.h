#pragma once
#include <cstdint>
#include <vector>

#include "game/account/FireBaseStorageControl.h"

/// Stand-in until the raids are built: it is not stored.
class RaidInfoControl : public FireBaseStorageControl {
 public:
  bool isEnableRaidTime = false;  ///< a season is open
  void RaidSheetControl() {}      ///< looks for the present one
  void ReleaseListen() {}  ///< forgets the running season
  /// When the seasons around this one open and close, in seconds of the game clock. Raid tickets are full again then.
  const std::vector<std::int64_t>& SeasonMoments() const { return moments; }
  std::vector<std::int64_t> moments;
};
REGISTER_PART(RaidInfoControl);
