#pragma once
#include "game/core/Prelude.h"

/// Stand-in until the effects are built.
class ParticleLifeCycle : public Component {
 public:
  void ViewEffect() {}  ///< plays the effect again
};
