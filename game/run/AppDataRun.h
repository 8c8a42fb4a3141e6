#pragma once
// The records of the run mode.
#include "game/combat/stats/AppDataNPC.h"
#include "game/combat/stats/AppDataPlacedPc.h"

namespace Excel {
struct StageData_AreaStat_S2;
}

/// A monster of the run mode: one of the main stages with the temper of its area.
class AppDataRunNPC : public AppDataNPC {
 public:
  /// Without an area it stays as it is.
  AppDataRunNPC(const Excel::StageData_AreaStat_S2* area, int npc, float level);

  float CRIT() const override;
  float CPOW() const override;
  float HIT() const override;
  float DOD() const override;
  float Calc_EVDCRIT() const override;
  float Calc_CPOWDEF() const override;
  BigIntegerExtend Calc_MaxHp(int level, int grade, bool ignoreAddStatus) const override;
  BigIntegerExtend Calc_ATK(int level, int grade, bool ignoreAddStatus) const override;
  BigIntegerExtend Calc_DEF(int level, int grade, bool ignoreAddStatus) const override;

 private:
  const Excel::StageData_AreaStat_S2& bonus;
};

/// A hero of the run mode's party. He is behind, so he reaches less far; but everybody reaches what flies.
class AppDataRunPc : public AppDataPlacedPc {
 public:
  explicit AppDataRunPc(Character& unit) : AppDataPlacedPc(unit, {.melee = false, .RangeBonus = behind}) {}

 private:
  static constexpr float behind = -8;
};
