#pragma once
#include <memory>

namespace engine {
struct Clip;
}

/// For what sounds many times a second: each rings on beside the next, at a pitch and a place of its own. Of what
/// sounds at once a few are heard, and none twice.
namespace ManySounds {

/// `side`: from -1, left, to 1. No clip is allowed, and plays nothing.
void Play(const std::shared_ptr<const engine::Clip>& clip, float pitch, float side, float volume = 1);

}  // namespace ManySounds
