#pragma once
// The closed list of what the game's parts tell each other over the event bus. The sender fixes what a kind carries.

/// A new one is a line in GameEventTypes.inc.
enum class GameEventType : int {
#define EVENT(name, number) name = number,
#include "game/core/events/GameEventTypes.inc"
};
