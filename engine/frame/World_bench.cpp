// What an empty frame costs: a million frames of the driven device over 1,000 idle objects, then the same objects with an
// update that does next to nothing. Thread CPU time.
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
  fmt::print("{}: {} frames in {:.2f} s, {:.3f} microseconds each (state {})\n", what, frames, spent, spent / frames * 1e6, sum);
}

}  // namespace

int main() {
  measure<Idle>("1,000 idle objects", 1'000'000);
  measure<Busy>("1,000 objects with an update", 100'000);
}
