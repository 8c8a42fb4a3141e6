#pragma once
#include <cstdint>
#include <map>

/// The buffs on a unit. Stand-in until combat is built.
class Status_Buff {
 public:
  std::map<std::uint64_t, float> additionalValue;  ///< what has stacked up, by the buff's Index; 0 at first
};
