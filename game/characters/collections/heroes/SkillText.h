#pragma once
#include <string>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/heroes/Stats.h"

/// A stat as screens list it: its name and value. OpenLevel is the lowest level at which it applies.
struct SkillText {
  using STATS = App::Enum::STATS;

  std::string stateName;  ///< a key of the texts
  BigIntegerExtend Value;
  STATS Type = STATS::NONE;
  int OpenLevel = 0;

  SkillText() = default;
  SkillText(std::string name, BigIntegerExtend value, STATS type)
      : stateName(std::move(name)), Value(std::move(value)), Type(type) {}
  /// Of a character's weapon collection.
  SkillText(BigIntegerExtend value, App::Enum::STAT_TARGET target, STATS type, int openLevel);

  std::string StateName() const;
  std::string StateValue() const;
  void AddValue(const BigIntegerExtend& value) { Value += value; }
  void AddValue(const BigIntegerExtend& value, int openLevel);
};
