// What an empty frame costs: a million frames of the driven device over 1,000 idle objects, then the same objects with
// an update that does next to nothing. And the time of 5,000 objects with two components each by that of the same work
// over arrays: hold it below 4. An update costs two to three nanoseconds before it does anything. Thread CPU time.
#include <ctime>

#include "engine/device/DrivenDevice.h"
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"

namespace {

using namespace engine;

struct Idle : Component {
  int value = 1;
};
struct Busy : Component {
  int value = 1;
  void update() override { value = value * 3 + 1; }
};

double cpuSeconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

template <class T>
void measure(const char* what, int frames) {
  DrivenDevice device;
  World world(device);
  Driver driver(world, device);
  std::vector<Ref<T>> all;
  for (int i = 0; i < 1000; i++) all.emplace_back(world.make("object").add<T>());
  driver.frames(10);
  double before = cpuSeconds();
  driver.frames(frames);
  double spent = cpuSeconds() - before;
  unsigned sum = 0;
  for (auto& one : all) sum += unsigned(one->value);
  fmt::print("{}: {} frames in {:.2f} s, {:.3f} microseconds each (state {})\n", what, frames, spent,
             spent / frames * 1e6, sum);
}

// The work of both sides: something walks to and fro between two places, and something else counts down.
struct Walk {
  Vec2 at, goal, from;
  float speed;
  void step(float seconds) {
    Vec2 way = goal - at;
    float left = std::sqrt(way.x * way.x + way.y * way.y), now = speed * seconds;
    if (now < left)
      at = at + way * (now / left);
    else {
      at = goal;
      std::swap(goal, from);
    }
  }
};
struct Countdown {
  float left, every;
  int rounds = 0;
  void step(float seconds) {
    left -= seconds;
    if (left <= 0) {
      left += every;
      rounds++;
    }
  }
};
struct Walks : Component {
  Walk walk;
  void update() override { walk.step(time().delta); }
};
struct Waits : Component {
  Countdown countdown;
  void update() override { countdown.step(time().delta); }
};

void compare() {
  constexpr int objects = 5000, frames = 2000, rounds = 15;
  DrivenDevice device;
  World world(device);
  std::vector<Ref<Walks>> walking;
  std::vector<Ref<Waits>> waiting;
  std::vector<Walk> walks;
  std::vector<Countdown> countdowns;
  for (int i = 0; i < objects; i++) {
    walks.push_back({{}, {float(i % 7) + 1, float(i % 5) - 2}, {}, float(i % 11) / 4 + 1});
    countdowns.push_back({float(i % 60) / 60, 0.5f + float(i % 3)});
    Node& node = world.make("object");
    walking.emplace_back(node.add<Walks>())->walk = walks.back();
    waiting.emplace_back(node.add<Waits>())->countdown = countdowns.back();
  }
  auto run = [&] {
    device.passFrames();
    world.frame(false);
  };
  run();
  double best = 1e9, bestPlain = 1e9, seconds = world.time().delta;
  for (auto& one : walks) one.step(float(seconds));
  for (auto& one : countdowns) one.step(float(seconds));
  for (int round = 0; round < rounds; round++) {
    double start = cpuSeconds();
    for (int i = 0; i < frames; i++) run();
    double middle = cpuSeconds();
    for (int i = 0; i < frames; i++) {
      for (auto& one : walks) one.step(world.time().delta);
      for (auto& one : countdowns) one.step(world.time().delta);
    }
    best = std::min(best, middle - start);
    bestPlain = std::min(bestPlain, cpuSeconds() - middle);
  }
  int sum = 0, plainSum = 0;
  for (auto& one : waiting) sum += one->countdown.rounds;
  for (auto& one : countdowns) plainSum += one.rounds;
  double each = best / frames * 1e6, plainEach = bestPlain / frames * 1e6;
  fmt::print("{} objects with two components: {:.1f} microseconds a frame, over arrays {:.1f}, ratio {:.2f}\n", objects,
             each, plainEach, each / plainEach);
  if (sum != plainSum) fmt::print("the two did not do the same: {} and {}\n", sum, plainSum);
}

}  // namespace

int main() {
  compare();
  measure<Idle>("1,000 idle objects", 1'000'000);
  measure<Busy>("1,000 objects with an update", 100'000);
}
