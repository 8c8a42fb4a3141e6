#include "engine/device/DrivenDevice.h"

namespace engine {

void DrivenDevice::pass(std::int64_t nanoseconds) { now_ += nanoseconds; }

void DrivenDevice::passFrames(int frames) {
  auto at = [](std::int64_t sixtieth) { return sixtieth * 1'000'000'000 / 60; };
  now_ += at(sixtieths_ + frames) - at(sixtieths_);
  sixtieths_ = (sixtieths_ + frames) % 60;
}

}  // namespace engine
