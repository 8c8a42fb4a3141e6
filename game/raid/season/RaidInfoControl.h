#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "game/account/FireBaseStorageControl.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {
struct BossRaidMain {  ///< a season, in seconds of the game clock
  std::int64_t OpenDay = 0, CloseDay = 0;
};
struct BossRaidGroup {  ///< a boss of a season
  std::string BossPortraitName;
  LocalizeString BossName;
};
}  // namespace Excel

struct CurrentUserRaidData {
  std::map<int, std::int64_t> ClearList;  ///< when each boss was beaten, by its row
};

/// Stand-in until the raids are built: it is not stored.
class RaidInfoControl : public FireBaseStorageControl {
 public:
  bool isEnableRaidTime = false;                              ///< a season is open
  void RaidSheetControl() {}                                  ///< looks for the present one
  const Excel::BossRaidMain* CurrentSheet = nullptr;          ///< none while no season is open
  std::int64_t NextOpenRaidDay = 0;                           ///< in seconds of the game clock; 0: none is known
  std::vector<const Excel::BossRaidGroup*> CurrentRaidGroup;  ///< the bosses that the player has come to
  const Excel::BossRaidGroup* BossGroupSheet = nullptr;       ///< the one that he stands before
  std::shared_ptr<CurrentUserRaidData> CurrentPlayRaid;       ///< none until it is loaded
  void ReleaseListen() {}                                     ///< forgets the running season
  /// When the seasons around this one open and close, in seconds of the game clock. Raid tickets are full again then.
  const std::vector<std::int64_t>& SeasonMoments() const { return moments; }
  std::vector<std::int64_t> moments;
};
REGISTER_PART(RaidInfoControl);
