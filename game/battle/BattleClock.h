#pragma once
#include <algorithm>
#include <string>

class MainBattle;

/// The time of a fight. It runs in battle time, in each frame in which its battle steps it: a mode lets it stand by
/// leaving that out. When it is over the heroes have lost, once.
class BattleClock {
 public:
  void Set(float seconds);  ///< anew
  void Add(float seconds);  ///< a bonus: the clock is full with it
  float RemainTime() const { return float(std::max(remain, 0.)); }
  float TotalRemainTime() const { return float(total); }                      ///< 0: there is no time limit
  float Part() const { return total > 0 ? RemainTime() / float(total) : 1; }  ///< what is left, for a gauge
  std::string Text() const;                                                   ///< "1:05": whole seconds, none too early
  bool isTimeout() const { return over; }
  /// True in the one frame in which it runs out. The battle has ended by then.
  bool Step(MainBattle& battle);

 private:
  double remain = 0, total = 0;
  bool over = false;
};
