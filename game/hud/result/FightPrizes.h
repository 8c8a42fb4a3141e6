#pragma once
// What fights have paid. It is the player's at once; it also waits here until he has seen it, so that a game which was
// killed behind the last blow tells him of it at its next start.
//
//   Account::Inst->prizes->Give(items);    // in the frame that books the fight
//   SaveNow();                             // its result shows them, and says when it was closed: FightResultPanel.h
#include <vector>

#include "game/account/FireBaseStorageControl.h"
#include "game/tables/RewardItem.h"

/// One entry for each kind, however often it was given.
void AddTo(std::vector<RewardItem>& items, const RewardItem& more);

class FightPrizes : public FireBaseStorageControl {
 public:
  explicit FightPrizes(std::string key) : FireBaseStorageControl(std::move(key)) {}
  FightPrizes(std::string key, const engine::Map& userData) : FightPrizes(std::move(key)) { Load(userData); }

  void Give(const std::vector<RewardItem>& items);
  /// For a result that opens: all that the player has not seen yet.
  const std::vector<RewardItem>& Show();
  void Seen();  ///< the result was closed; what has come since still waits
  /// On the road: tells of what no result has shown, as soon as nothing lies on the screen.
  void ShowLeft();

 protected:
  void Fields(StoredFields& stored) override;

 private:
  std::vector<RewardItem> unseen;
  std::size_t shown = 0;  // so many of them
};
REGISTER_PART(FightPrizes);
