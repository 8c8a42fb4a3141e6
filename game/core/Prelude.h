#pragma once
// What nearly every file of the game uses. Light on purpose: widgets, pictures and tables are included where needed.
#include "engine/frame/Log.h"
#include "engine/frame/World.h"

// The game's own names live in the global namespace; where one of them is also the engine's, the engine's is qualified.
using namespace engine;
