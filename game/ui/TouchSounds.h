#pragma once
#include "game/core/Prelude.h"

/// Lets every touch that does something be heard: a soft tap where the widget's own action starts no sound, and the
/// sound of a refusal where the widget is disabled. Buttons need nothing for it.
class TouchSounds : public Component {
 public:
  void created() override;

 private:
  std::uint64_t before = 0;  // how many sounds had begun when the click came
};
