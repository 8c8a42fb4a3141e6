#pragma once
// What each hero is worth: the same party with each of them in its fourth place, against the same wave of the main
// stage, again and again. A hero's rows are right while he costs the party neither much more time nor much more of the
// barricade than the others do.
#include <array>
#include <string>
#include <vector>

#include "game/core/Prelude.h"

namespace engine {
class Driver;
}

class HeroTrial {
 public:
  /// `battles`: of each hero in each party and landscape.
  HeroTrial(Driver& playing, int number, int battles);

  static void Raise(int level, int grade);  ///< all heroes of the player, with all that the grade opens

  /// A row for each hero. The player's heroes are others afterwards.
  std::vector<std::string> Run();

 private:
  struct Result {
    double seconds = 0;
    double lost = 0;    ///< of the barricade's HP; 1 when it fell
    double damage = 0;  ///< his share of the party's
  };
  int FindLevel();
  using Trio = std::array<int, 3>;
  Result Fight(const Trio& trio, int fourth, int seed);

  Driver& driver;
  int wave, battlesEach;
  int landscape = 0;  // counted from that of the wave
  std::vector<int> heroes;
};
