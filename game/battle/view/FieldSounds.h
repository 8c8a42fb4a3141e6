#pragma once
#include <memory>

#include "game/core/Prelude.h"

namespace engine {
struct Clip;
}

/// What happens on the field again and again: blows, shots, coins. Each is heard from where it happens, and none quite
/// like the one before.
namespace FieldSounds {

/// No clip is allowed, and plays nothing.
void Play(const std::shared_ptr<const engine::Clip>& clip, Vec3 at);

}  // namespace FieldSounds
