#pragma once
#include "game/account/FireBaseStorageControl.h"
#include "game/core/OrderedMap.h"

namespace App::Enum {
enum class UNIT_TRIBE : int;
}

/// What the player has reached in the infinity dungeon. Stand-in until the dungeon is built: no account has one.
class InfinityDGControl : public FireBaseStorageControl {
 public:
  using FireBaseStorageControl::FireBaseStorageControl;

  virtual void AddStarPoint(int) {}
  int HaveStarPoint = 0;  ///< what is left to spend; a change is told as ASSETPANEL_UPDATEASSET
  OrderedMap<int, std::string> tempCharacterCooltime;  ///< what is left of each hero's cooldown, as he keeps it
  std::vector<int> StepRecords;                        ///< the player's path this week
  virtual int GetSeasonCalculateRemainSec() const { return 0; }  ///< while the week is settled
  std::vector<int> TeamSetUnits;                                 ///< the heroes who are in there
  /// Seconds by which cards and the present tile shorten the cooldown of a hero's first or second skill; below 0 they
  /// make it longer.
  virtual float SkillCooltimeCut(int, App::Enum::UNIT_TRIBE) const { return 0; }
};
