#pragma once
#include <functional>

namespace engine {

/// When a person logs out, the X server goes away under the open window, and its library ends the program at once. With
/// this `last` runs before: no call that wants the screen does anything any more. Empty: as before.
void whenScreenIsLost(std::function<void()> last);

}  // namespace engine
