#pragma once
// The records of a fight in the infinity dungeon. Blessings weaken its monsters; the tile, and the week's season,
// weaken the heroes.
#include "game/battle/waves/SpawnList.h"
#include "game/combat/stats/AppDataLevelNPC.h"
#include "game/combat/stats/AppDataPlacedPc.h"

namespace Excel {
struct InfDungeonTile;
}

/// As strong as its tile says. It adds nothing to the HP of a battle: screens make one, too.
class AppDataInfinityNPC : public AppDataLevelNPC {
 public:
  AppDataInfinityNPC(const Excel::InfDungeonTile& tileData, int idx);

  float CRIT() const override;
  float CPOW() const override;
  float HIT() const override;
  float DOD() const override;
  float ATTSPEED() const override;
  BigIntegerExtend Calc_MaxHp(int level, int grade, bool ignoreAddStatus) const override;
  BigIntegerExtend Calc_ATK(int level, int grade, bool ignoreAddStatus) const override;
  float Calc_EVDCRIT() const override;
  float Calc_CPOWDEF() const override;

 private:
  const Excel::InfDungeonTile& tileData;
};

/// A hero on his place of the team, from 1.
class AppDataInfinityPc : public AppDataPlacedPc {
 public:
  AppDataInfinityPc(Character& iBase, int pos);

  const StatusDetail& GetStats() const override { return newStatus; }
  BigIntegerExtend Calc_ATK(int level, int grade, bool ignoreAddStatus) const override;
  float Calc_ATTSPEED() const override;
  float Calc_HIT() const override;
  float Calc_DOD() const override;

  int SpawnPos = 0;  ///< the number of his point; 0: his place has none

 private:
  /// His own bag, with what the season takes from one of its stats. A stat that the bag lacks stays 0.
  class InfinityStatus : public StatusDetail {
   public:
    explicit InfinityStatus(AppDataInfinityPc& of);
    BigIntegerExtend operator[](STATS stat) const override;
    void Set(STATS stat, BigIntegerExtend value) override;

   private:
    const AppDataInfinityPc& record;
    STATS _debuffType{};
    float _debuffValue = 0;
  };

  float Debuff(int type) const;  // by the tile of the fight that goes on
  InfinityStatus newStatus{*this};
};

/// Who waits on a tile: nobody when it has no design.
SpawnList InfinityWave(const Excel::InfDungeonTile& tileData);
/// What earlier attempts at the tile that was touched last have done to one of them.
BigIntegerExtend InfinityWounds(const SpawnList::SpawnControl& monster);
