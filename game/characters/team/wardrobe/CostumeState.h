#pragma once
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/REWARD_TYPE.h"

namespace Excel {
struct Costume;
}

/// What can be done about a look of a hero. The look that he was born with has no row.
struct CostumeState {
  enum class Kind {
    worn,
    owned,
    price,    ///< he, or the costume, can be bought
    noSale,   ///< the costume comes from elsewhere
    heroAway  ///< he himself has to come first
  };
  Kind kind = Kind::heroAway;
  REWARD_TYPE currency = REWARD_TYPE::NONE;
  BigIntegerExtend cost{};

  static constexpr int baseLook = -1;  ///< the number of a look without a row
  static CostumeState Of(int hero, const Excel::Costume* costume);
  std::string CostText() const;
};
