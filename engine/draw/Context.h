#pragma once

namespace engine {

/// Makes sure that something can be drawn into. A program without a window gets one that nobody sees and that needs no
/// display. Throws std::runtime_error when the system cannot draw at all.
void ensureDrawingContext();

}  // namespace engine
