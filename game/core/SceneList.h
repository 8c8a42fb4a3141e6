#pragma once

/// The game's modes. A new one is a line in Modes.inc.
enum class SceneList : int {
#define MODE(name, number, word) name = number,
#include "game/core/Modes.inc"
};
const char* nameOf(SceneList mode);
