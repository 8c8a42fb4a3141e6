#pragma once
#include <vector>

#include "game/tables/RewardItem.h"
#include "game/ui/BasePanel.h"

/// The screen at the end of a fight, or of one that was skipped. It only shows: what the fight means was booked when it
/// ended, and is the player's already. Whoever closes it after a fight is on his way home.
class FightResultPanel : public BasePanel {
 public:
  bool isTerminated() const override { return true; }
  void InitFirst() override;
  void EndPanel() override;

 protected:
  std::vector<RewardItem> prizes;  ///< what fights have paid, as far as the player has not seen it yet
  bool leavesBehindCover = false;  ///< the way home is covered
};
