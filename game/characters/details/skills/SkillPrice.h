#pragma once
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/REWARD_TYPE.h"

namespace Excel {
struct Active;
struct Passive;
}  // namespace Excel

/// What the next level of a skill costs.
struct SkillPrice {
  REWARD_TYPE currency = REWARD_TYPE::KARMA;
  int material = 0;            ///< which one, when accessory materials pay it
  BigIntegerExtend cost = -1;  ///< -1: there is no further level

  static SkillPrice Of(const Excel::Active& skill, int level);
  static SkillPrice Of(const Excel::Passive& skill, int level);

  bool IsMax() const { return cost.isSigned() < 0; }
  bool IsCovered() const;  ///< never where there is no further level
  void Pay() const;
};
