#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/REWARD_TYPE.h"

/// What a skill of the run mode costs, to be learned or raised: copies of a weapon, its own cards, and money.
class SkillCost {
 public:
  struct Line {
    REWARD_TYPE type = REWARD_TYPE::NONE;
    int value = 0;  ///< which weapon or skill
    int count = 0;
    BigIntegerExtend Held() const;
    std::string Text() const;  ///< held and needed
  };
  std::vector<Line> lines;

  static std::optional<SkillCost> ToLearn(int skill);            ///< none when it cannot be learned
  static std::optional<SkillCost> ToRaise(int hero, int skill);  ///< none at its highest level

  bool IsCovered() const;  ///< all lines together: two may ask for the same
  void Pay() const;
  /// What is missing by its name, whose it is, and where it comes from; empty when nothing is.
  std::string TextOfLack() const;
};
