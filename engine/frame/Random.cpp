/*
 * Turns a seed into a repeatable stream of 64-bit values and scales their high bits into integers
 * and floating-point numbers.
 */
#include "engine/frame/Random.h"

#include <random>

namespace engine {

Random::Random() {
  std::random_device entropy;
  seed(std::uint64_t(entropy()) << 32 | entropy());
}

void Random::seed(std::uint64_t value) {
  // splitmix64: spreads close seeds over the whole state
  for (auto& part : state_) {
    value += 0x9e3779b97f4a7c15;
    std::uint64_t z = value;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    part = z ^ (z >> 31);
  }
}

std::uint64_t Random::bits() {
  // xoroshiro128+
  auto turn = [](std::uint64_t x, int k) { return x << k | x >> (64 - k); };
  std::uint64_t a = state_[0], b = state_[1], result = a + b;
  b ^= a;
  state_[0] = turn(a, 24) ^ b ^ (b << 16);
  state_[1] = turn(b, 37);
  return result;
}

int Random::range(int from, int to) {
  if (to <= from) return from;
  auto span = std::uint64_t(std::int64_t(to) - from);
  // Scales the top 32 bits down to 0..span-1. The product can't overflow, since span is below
  // 2^32. For range(1, 4), span is 3 and a top half of 0x80000000 gives 1, so the answer is 2.
  return int(from + std::int64_t((bits() >> 32) * span >> 32));
}

float Random::range(float from, float to) { return from + (to - from) * float(double(bits() >> 40) / 0xffffff); }
double Random::unit() { return double(bits() >> 11) / double(1ull << 53); }

void RandomSources::seed(std::uint64_t value) {
  looks.seed(value);
  battle.seed(value + 1);
}

}  // namespace engine
