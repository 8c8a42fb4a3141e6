/*
 * Gives the driven device its folder and its time. The folder is made on first request and removed
 * with the device; time moves only through the two passing methods.
 */
#include "engine/device/DrivenDevice.h"

#include <cerrno>
#include <cstdlib>
#include <system_error>

namespace engine {

DrivenDevice::~DrivenDevice() {
  std::error_code ignored;
  if (!ownFolder_.empty()) std::filesystem::remove_all(ownFolder_, ignored);
}

const std::filesystem::path& DrivenDevice::playerFolder() const {
  if (!player.empty()) return player;
  if (ownFolder_.empty()) {
    std::string made = (std::filesystem::temp_directory_path() / "torvale-XXXXXX").string();
    if (!mkdtemp(made.data())) throw std::system_error(errno, std::generic_category(), made);
    ownFolder_ = made;
  }
  return ownFolder_;
}

void DrivenDevice::pass(std::int64_t nanoseconds) { now_ += nanoseconds; }

void DrivenDevice::passFrames(int frames) {
  // Differences of rounded totals lose nothing: single steps take 16'666'666 or 16'666'667
  // nanoseconds, and sixty add up to exactly 1'000'000'000.
  auto at = [](std::int64_t sixtieth) { return sixtieth * 1'000'000'000 / 60; };
  now_ += at(sixtieths_ + frames) - at(sixtieths_);
  sixtieths_ = (sixtieths_ + frames) % 60;
}

}  // namespace engine
