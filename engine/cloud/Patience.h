#pragma once
// Stands between the game and its cloud, so that nothing waits for ever: a call that has no answer after a while fails.
#include <memory>

#include "engine/cloud/Cloud.h"

namespace engine::cloud {

/// Seconds of running frames, as web requests have them. A login screen or an ad may stand open for as long as a person
/// likes.
inline constexpr double longestAnswer = 20;

std::shared_ptr<Backend> patient(World& world, std::shared_ptr<Backend> inner);

}  // namespace engine::cloud
