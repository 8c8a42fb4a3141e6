#pragma once
#include <map>
#include <vector>

#include "game/raid/battle/RaidPlan.h"

class MainBattle_Raid;

/// Who comes in a raid, when, and how much of them earlier attempts have left.
class RaidWaves {
 public:
  explicit RaidWaves(MainBattle_Raid& of) : battle(of) {}

  void SetSpawnLevelDesign();      ///< from the battle's plan
  void Step();                     ///< once in each frame of the fight
  BigIntegerExtend AllHp() const;  ///< of all who count in the gauge
  /// What earlier attempts have taken from those of them who are still to come.
  const BigIntegerExtend& CarriedToCome() const { return carriedToCome; }
  std::vector<float> semiBoss;  ///< where the lesser bosses wait who are still alive

  struct ToCome {
    int RegenType;
    float at;  ///< a place, or seconds
    BigIntegerExtend hp;
  };
  std::vector<ToCome> StillToCome() const;

  // The keys of monsters in what attempts leave behind.
  static constexpr int semiBossKey = 1000000, ambushKey = 2000000;

 private:
  struct SpawnLevelDisignClass {
    const RaidPlan::Wave* md;
    int idx, count;     // its place among all, and in its own list
    float seconds = 0;  // until it comes, or comes again
    int Key() const;
  };
  using List = std::vector<SpawnLevelDisignClass>;
  void CheckTimeSpawnWave(float seconds);
  void Trigger(List& list, float x);
  void CheckBossSpawnWave(float x);
  void Spawn(const SpawnLevelDisignClass& wave, float baseXPos);
  BigIntegerExtend HpOf(const RaidPlan::Wave& wave) const;
  void CountCarried();

  MainBattle_Raid& battle;
  List timeLevelDesignList, ambushLevelDesignList, semiBossLevelDesignList, BossLevelDesignList;
  List delayed;  // on their way
  BigIntegerExtend carriedToCome;
};
