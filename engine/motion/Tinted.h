#pragma once
#include "engine/frame/Geometry.h"

namespace engine {

/// Whatever has a colour that motions may change: widgets, puppets, particles. `node.get<Tinted>()` finds it, so a
/// tween or an animator needs to know none of them. What stands below a node with an alpha is faded by its own class.
class Tinted {
 public:
  virtual ~Tinted() = default;
  virtual Color color() const = 0;
  virtual void setColor(Color color) = 0;
};

}  // namespace engine
