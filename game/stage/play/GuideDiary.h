#pragma once
// Follows the steps of the guide as they come, through the screens and operations that they are about, and writes down
// when each came and was done.
#include <string>
#include <vector>

#include "game/core/Prelude.h"

class Character;
enum class REWARD_TYPE : int;
namespace engine {
class Driver;
}

class GuideDiary {
 public:
  explicit GuideDiary(engine::Driver& playing) : driver(playing) {}

  /// What the present step still needs; takes its reward when it is done. `played`: seconds so far.
  void Look(double played);
  bool Saves(REWARD_TYPE currency) const;  ///< for what the present step asks for
  bool SendsHimOut() const;                ///< into another mode
  /// A row for each step.
  std::vector<std::string> Rows() const;

 private:
  struct Step {
    int number;
    bool asks;     // for something
    bool wasDone;  // when it came
    double came, done = -1;
    std::string gift = {};  // what its gold or karma bought
  };
  void Do(int step);
  void Visit(const char* panel, const char* press = nullptr) const;

  engine::Driver& driver;
  std::vector<Step> steps;
  double lastDeed = 0;
};
