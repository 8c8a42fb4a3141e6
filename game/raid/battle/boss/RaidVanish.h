#pragma once
#include <vector>

#include "game/core/Prelude.h"

class AppUnitPc;
class MainBattle;

/// A raid boss's worst skill: most of the team vanish. Three heroes stay with the touch hero and have to hold out until
/// the others come back. If they fall, all are lost.
class RaidVanish {
 public:
  explicit RaidVanish(MainBattle& of) : battle(of) {}

  void Begin();  ///< a moment later they are gone. Nothing while it is under way, or in force
  void Step();   ///< once in each frame
  bool IsInForce() const { return inForce; }
  float SecondsLeft() const;
  /// The heroes who stay, by the characters' ids; who has fallen meanwhile is not among them.
  std::vector<int> WhoStands() const;

 private:
  std::vector<AppUnitPc*> Heroes() const;  // neither the touch hero nor decoys
  void DelayedRaidPCUnitDeport();
  void BossNpcDeportSkillEnd();

  MainBattle& battle;
  float untilItComes = 0;  // in battle time; 0: it is not under way
  bool inForce = false;
  float fRaidBossDeportTimeCount = 0;  // in frames' time
};
