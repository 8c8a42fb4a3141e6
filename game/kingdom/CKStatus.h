#pragma once
#include <memory>
#include <string>
#include <vector>

namespace Excel {
struct KingdomStage;
}

/// The floor that is about to be fought, or has just been. The lobby fills it, the fight and its result read it.
struct CKStatus {
  /// The ladders. The first and the last are two sheets for one climb; the lobby shows the last.
  enum class GAME_MODE : int { Kingdom = 0, Basement = 1, NowKingdom = 2 };

  static CKStatus Now;

  int BossID = 0, BossSpawnPos = 0;
  int MonsterLevelInc = 0;  ///< of the boss and of those who come with him
  int Stage = 0;
  float HIT = 0, CRIT = 0, CPOW = 0, DOD = 0;  ///< of every monster
  std::string Name, FlavorTextTitle, FlavorTextDesc;
  std::string StepLabel;  ///< "Floor 12"
  int LevelDesign = 0;
  int buffProjectile = 0;         ///< the shot that gives the boss his special power; 0: he has none
  int activeIndex = 0;            ///< the skill that he then has,
  float bossActiveStartTime = 0;  ///< for the first time so many seconds after the first blow on him
  GAME_MODE mode = GAME_MODE::Kingdom;

  // Of the fight itself.
  std::shared_ptr<std::vector<int>> joins;  ///< who goes, in the order of their places
  bool isFought = false;                    ///< nobody has booked its end yet
  bool hasFirstPrize = false;               ///< the last of its prizes is that of the first victory there

  void SetKingdom(const Excel::KingdomStage& row, GAME_MODE of);
};
