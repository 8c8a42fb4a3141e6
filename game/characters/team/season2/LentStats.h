#pragma once
// In the run mode five heroes do not fight: each lends the touch hero a share of one of his stats. Which one, says his
// place.
#include <array>
#include <cstddef>
#include <string>

#include "game/core/numbers/BigIntegerExtend.h"

class Character;

class LentStats {
 public:
  static constexpr std::size_t places = 5;
  static const char* Icon(std::size_t place);
  static std::string Name(std::size_t place);

  /// One of these stats: a big number, or a fraction that shows as percent.
  struct Value {
    BigIntegerExtend big;
    float fraction = 0;
    bool isFraction = false;
    std::string Text() const;
    friend Value operator+(const Value& a, const Value& b);
  };
  static Value Of(const Character& hero, std::size_t place);     ///< his own
  static Value Share(const Character& hero, std::size_t place);  ///< what he lends: a tenth, and what a passive adds

  /// A place is empty, and somebody who does not run along could stand there.
  static bool IsAPlaceWaiting();
};
