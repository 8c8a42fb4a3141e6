#pragma once
#include "game/core/Prelude.h"

/// The first scene, and where every restart lands: it resets what must not outlive a restart, and waits until the title
/// can begin.
class Logo : public Component {
 public:
  static inline float LogShowTime = 3;  ///< real seconds that the logo stays at least

  void created() override;
  void firstUpdate() override { start(StartUp()); }

 private:
  Routine StartUp();
};
