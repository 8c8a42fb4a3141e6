#pragma once
// The records of monsters.
#include "game/combat/stats/Status_Unit.h"

namespace Excel {
struct RouletteDungeonData;
}

/// What the records of all monsters share: the columns of the row, its skills, a reach that differs a little from
/// monster to monster, and how the account slows them.
class Status_Monster : public Status_Unit {
 public:
  /// A broken level is cut.
  Status_Monster(int npc, float level);

  int HIT_inc_start_Lv() const;
  float HIT_inc() const;
  float DOD_inc() const;

  float OriginMoveSpd() const { return originMoveSpd; }  ///< as it was worked out, before the account slows it
  void RecalcMoveSpd();                                  ///< slows it; for every step that the monster goes

  bool IsAirGround() const override;
  float Height() const override;
  float Width() const override;
  int TargetType() const override;
  int Type1() const override;
  int Type2() const override;
  BigIntegerExtend HP() const override;
  BigIntegerExtend ATK() const override;
  BigIntegerExtend DEF() const override;
  float CRIT() const override;
  float CPOW() const override;
  float HIT() const override;
  float DOD() const override;
  float ATTSPEED() const override;
  float MOVSPD() const override;
  float HP_inc() const override;
  float ATT_inc() const override;
  float DEF_inc() const override;
  float Breakrate() const override;
  float Breakrateinc() const override;
  float Breaktime() const override;
  float Breaktimeinc() const override;
  float Calc_MOVSPD() const override;  ///< turbo hastens it where the battle's rules say so

 protected:
  /// For the end of a constructor: asks for the final stats, and adds the HP to those of the battle (UpdateMaxHp).
  void CountInBattle();

  mutable float originMoveSpd = 0;  // goes with every Calc_MOVSPD
};

/// A monster of the main stages, the dungeon or the capsule kingdom. The player's stage makes it stronger in each.
class AppDataNPC : public Status_Monster {
 public:
  /// Of the main stages: it hits and dodges better with its level, and the account weakens it.
  AppDataNPC(int npc, float level);
  /// Of the dungeon; its row says nothing about it.
  AppDataNPC(const Excel::RouletteDungeonData& row, int npc, float level);
  /// Of the capsule kingdom, with the bonuses of its stage.
  struct Rates {
    float HIT, CRIT, CPOW, DOD;
  };
  AppDataNPC(const Rates& stage, int npc, float level);

  float DOD() const override;
  float ATTSPEED() const override;
  BigIntegerExtend Calc_MaxHp(int level, int grade, bool ignoreAddStatus) const override;
  BigIntegerExtend Calc_ATK(int level, int grade, bool ignoreAddStatus) const override;
  BigIntegerExtend Calc_DEF(int level, int grade, bool ignoreAddStatus) const override;

 private:
  float Weakened(STATS by) const;

  bool isLoopBattleNpc = false;
};
