#include "engine/device/Device.h"

#include <algorithm>

namespace engine {

bool Device::open(std::string_view address) {
  std::string lower(address);
  std::transform(lower.begin(), lower.end(), lower.begin(), [](unsigned char c) { return char(std::tolower(c)); });
  bool known = lower.starts_with("http://") || lower.starts_with("https://") || lower.starts_with("mailto:");
  bool plain = std::none_of(lower.begin(), lower.end(), [](unsigned char c) { return c <= ' ' || c == 127; });
  return known && plain && openChecked(std::string(address));
}

}  // namespace engine
