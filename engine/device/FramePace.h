#pragma once
#include <algorithm>
#include <cstdint>

namespace engine {

/// Holds a target frame rate on screens that are faster, or that do not wait for their picture at all.
class FramePace {
 public:
  /// How long to wait before the next frame begins. Without a target (0) never.
  std::int64_t wait(std::int64_t nanoseconds, int perSecond) {
    if (perSecond <= 0) return 0;
    const std::int64_t period = 1'000'000'000 / perSecond;
    due_ += period;
    if (due_ < nanoseconds - period) due_ = nanoseconds;  // too late to catch up
    // A screen that waits by itself may come a little early; waiting as well would make it miss every other picture.
    return std::max<std::int64_t>(0, due_ - period / 4 - nanoseconds);
  }

 private:
  std::int64_t due_ = 0;
};

}  // namespace engine
