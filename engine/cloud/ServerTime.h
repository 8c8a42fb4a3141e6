#pragma once
#include <string>

#include "engine/frame/Task.h"

namespace engine::cloud {

/// What time it is, by somebody else's clock.
class ServerTime {
 public:
  virtual ~ServerTime() = default;
  /// The "date" header of an answer that no cache kept ("Thu, 01 Jan 2026 00:00:00 GMT"). Fails after 10 seconds at the
  /// latest.
  virtual Task<std::string> date() = 0;
};

}  // namespace engine::cloud
