#pragma once
#include <cstdint>

namespace engine {

/// A small, fast generator whose numbers are the same on every machine for the same seed.
class Random {
 public:
  Random();  ///< from the system's entropy
  explicit Random(std::uint64_t value) { seed(value); }
  void seed(std::uint64_t value);

  std::uint64_t bits();
  int range(int from, int to);        ///< from inclusive, to exclusive; `from` when there is no number between them
  float range(float from, float to);  ///< both inclusive
  double unit();                      ///< 0 inclusive to 1 exclusive

 private:
  std::uint64_t state_[2];
};

/// The two sources that exist. The battle draws from its own, so that what is only looks never changes a fight.
struct RandomSources {
  Random looks;
  Random battle;
  void seed(std::uint64_t value);
};

}  // namespace engine
