#pragma once
#include <algorithm>
#include <optional>

/// A time that runs down to its end. The clock is its owner's, so asking changes nothing.
class Cooldown {
 public:
  void Begin(double seconds, double now) { end = now + seconds; }
  void End() { end.reset(); }
  bool IsOn() const { return end.has_value(); }  ///< begun and not ended, although it may have run down
  double Left(double now) const { return end ? std::max(*end - now, 0.) : 0; }
  void Shorten(double share, double now) {
    if (end) end = now + Left(now) * (1 - share);
  }
  void Pause(double seconds) {
    if (end) *end += seconds;
  }

 private:
  std::optional<double> end;
};
