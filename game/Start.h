#pragma once

#include <functional>

namespace engine {
class World;
}

inline constexpr const char* gameVersion = "1.0.0";

/// Makes the game's scenes known to the world and asks for the first one. ./play and ./drive call it once, before the
/// first frame.
void startGame(engine::World& world);

/// When the game was asked to close: saves what has changed, for a few seconds at most. `frame` runs one more frame.
void leaveGame(const std::function<void()>& frame);
