#pragma once
#include <string>
#include <vector>

#include "engine/frame/Geometry.h"

namespace engine {

/// One thing that the player did, in the order in which it happened.
struct InputEvent {
  enum class Kind {
    press,
    move,
    release,
    wheel,
    backDown,
    backUp,
    text,
    editing,
    erase,      ///< the letter before the cursor
    eraseNext,  ///< the one behind it
    left,
    right,
    home,
    end,
    enter
  };
  Kind kind;
  Vec2 position = {};     ///< in pixels of the screen, from its lower left corner
  float wheel = 0;        ///< notches, up is positive
  std::string text = {};  ///< typed, or being composed by an input method (editing)
};

/// What a frame knows of the player's hands. Held states do not change while it runs.
struct Input {
  std::vector<InputEvent> events;  ///< since the last frame
  Vec2 pointer;
  bool pressed = false;
  bool backHeld = false;
  bool backPressed = false;  ///< went down since the last frame, even when it is up again
};

}  // namespace engine
