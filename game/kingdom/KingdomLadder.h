#pragma once
#include "game/kingdom/CKStatus.h"
#include "game/kingdom/KingdomTables.h"

/// A ladder, as its sheets have it. Floors are numbered from 1.
class KingdomLadder {
 public:
  using GAME_MODE = CKStatus::GAME_MODE;
  explicit KingdomLadder(GAME_MODE of) : mode(of) {}

  int Count() const;  ///< how many floors
  const Excel::KingdomStage* Stage(int floor) const;
  int Highest() const;  ///< the last floor; 0 when there is none

  /// What every victory on a floor pays, without the player's bonus.
  Excel::KingdomRewards Rewards(int floor) const;
  /// What the first one adds; none when that is nothing.
  const Excel::KingdomReward* FirstReward(int floor) const;
  /// For a list that shows what a floor names as its `Reward`; none when there is no such group.
  const Excel::KingdomRewards* Group(int reward) const;

 private:
  template <class F>
  auto OnSheets(F read) const;
  GAME_MODE mode;
};
