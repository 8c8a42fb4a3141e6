#pragma once
#include <cstdint>

namespace engine {

/// The times of the present frame. They do not change while it runs.
struct Time {
  float delta = 0;                    ///< the frame's duration in seconds, at most a third of one
  double now = 0;                     ///< the sum of all durations so far: what the game has lived
  double real = 0;                    ///< real seconds since the start, however long a frame took
  std::uint64_t frame = 0;            ///< counts from 1
  std::int64_t deltaNanoseconds = 0;  ///< the same as delta, now and real, exact
  std::int64_t nowNanoseconds = 0;
  std::int64_t realNanoseconds = 0;
};

}  // namespace engine
