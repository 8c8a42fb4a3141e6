#pragma once

namespace engine {
class World;
}

inline constexpr const char* gameVersion = "1.0.0";

/// Makes the game's scenes known to the world and asks for the first one. ./play and ./drive call it once, before the
/// first frame.
void startGame(engine::World& world);
