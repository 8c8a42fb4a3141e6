#pragma once
// What the player has done in the infinity dungeon, so that somebody can look it up later. Nobody waits for it.
#include "engine/value/Value.h"

namespace InfinityLog {

/// Notes a step: {"RewardItem", 12}. The moment stands before its fields.
void Write(const engine::Map& fields);
/// Forgets what is older than a week.
void RemoveOld();

}  // namespace InfinityLog
