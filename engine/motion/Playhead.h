#pragma once
// Where a clip stands, and what it passes on its way. Puppets and animators both run on it.
#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

/// Clips count whole nanoseconds, so that one long frame and many short ones pass the same moments. What a file states
/// as 0.1 must not come out a little later than six sixtieths, hence the steps of ten microseconds.
inline std::int64_t nanoseconds(float seconds) { return std::llround(double(seconds) * 1e5) * 10'000; }

struct Playhead {
  std::int64_t time = 0;  ///< within the running pass
  bool fresh = true;      ///< the pass has not moved yet: what stands at its very start is still to come
  bool over = false;      ///< it has come to the end and stays there

  /// Moves on by `by` and calls key(one) for each of the keys that it passes, in time order, and end() at the end of
  /// each pass. With `last` it stays at the end of the running pass and answers what is left of `by`, else 0.
  /// The keys are sorted and have a `time` each. No move, no call.
  template <class Keys, class Key, class End>
  std::int64_t move(std::int64_t by, std::int64_t length, bool last, const Keys& keys, Key key, End end) {
    while (by > 0 && !over) {
      if (time == length && !fresh && length > 0) {
        time = 0;
        fresh = true;
      }
      std::int64_t to = std::min(time + by, length);
      for (auto& one : keys)
        if ((one.time > time || (fresh && one.time == time)) && one.time <= to) key(one);
      by -= to - time;
      time = to;
      fresh = false;
      if (time < length || (length == 0 && !last)) return 0;
      over = last;
      end();
    }
    return over ? by : 0;
  }
};

}  // namespace engine
