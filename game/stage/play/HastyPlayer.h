#pragma once
// An impatient player: he reads nothing, presses whatever is offered (what is yellow, what has a red dot, what the
// guide and the heroes point at), and closes the rest. He only ever touches the screen, so he gets stuck where players
// do.
#include <map>
#include <string>
#include <vector>

#include "engine/frame/Random.h"
#include "game/core/Prelude.h"

namespace engine {
class Driver;
struct Shown;
}  // namespace engine

class HastyPlayer {
 public:
  /// `never`: a part of the paths that he leaves alone.
  HastyPlayer(Driver& playing, std::uint64_t seed, std::string never = {})
      : driver(playing), random(seed), avoids(std::move(never)) {}

  double away = 0;  ///< seconds that he does something else between two visits; 0: he stays

  /// Plays until a stage is reached, and answers a row for each on the way; then the main screen is free. Throws
  /// DriverError when the time is over, or when he has stood in one place for `patience` seconds.
  std::vector<std::string> Play(int stage, double seconds, double patience);

 private:
  std::string Told(std::string_view why, const std::vector<std::string>& rows) const;
  void Look();
  void BeAway();
  bool IsElsewhere() const;
  bool Scroll();
  static std::string KeyOf(const engine::Shown& one);
  float Appeal(const engine::Shown& one, bool onMainScreen) const;
  void Press(const engine::Shown& one);
  void Note(std::string_view what);
  void Fight();
  int Stage() const;
  double Now() const;

  Driver& driver;
  Random random;
  std::string avoids;
  std::string screen;                  // what lies on top
  std::map<std::string, int> pressed;  // by path; he forgets
  double faded = 0;
  bool hasLost = false;           // since he last looked at his team
  std::vector<std::string> last;  // what he did, for who wants to know why he is stuck
};
