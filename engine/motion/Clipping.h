#pragma once
#include <optional>

#include "engine/frame/Geometry.h"

namespace engine {

/// What cuts things that stand below its node but are not drawn by it: a panel, for the particles inside its list.
class Clipping {
 public:
  virtual ~Clipping() = default;
  /// What of the world shows through it and all above it; none when nothing cuts it.
  virtual std::optional<Rect> shownRegion() const = 0;
};

}  // namespace engine
