#pragma once
// The three stats that grow with a hero's grade, as his page shows them: what level and grade give, and what comes on
// top.
#include <array>
#include <string>

#include "game/combat/stats/AppDataPc.h"

struct GradeStats {
  using STATS = App::Enum::STATS;

  STATS own, bonus;
  BigIntegerExtend (Status_Unit::*value)(int level, int grade) const;
  BigIntegerExtend (Status_Unit::*final)() const;

  /// The bonuses that count apart from his own share.
  BigIntegerExtend Bonus(const AppDataPc& record) const {
    return record.GameStats()[bonus] + record.GameStats()[STATS::ADDBONUS_ADH];
  }

  static const std::array<GradeStats, 3> All;  ///< attack, defence, HP
  static std::string Name(STATS stat);
};
