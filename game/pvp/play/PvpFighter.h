#pragma once
#include <string>

namespace engine {
class Driver;
}

/// Somebody who fights in the arena for scripts, by the buttons that a player has.
struct PvpFighter {
  static void FireSkills();  ///< all that are ready
  /// From the moment in which the heroes leave for the arena until its result shows. Answers "won in 34 s". Throws
  /// DriverError when it does not end.
  static std::string Fight(engine::Driver& driver, bool firesSkills);
};
