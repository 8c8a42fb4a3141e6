#pragma once
#include <functional>

#include "game/ui/UI_PANEL.h"

namespace engine {
class Driver;
}

/// What a script needs that plays a mode through its screens, there and back: the outings, and commands that fight.
namespace ScreenPlay {

bool IsOpen(UI_PANEL panel);
/// Lets the game run until something happens, and looks every `glance` frames. False when it never does.
bool WaitFor(engine::Driver& driver, double seconds, const std::function<bool()>& happens, int glance = 30);
/// Of the story that a mode tells whoever enters it for the first time.
void TurnPages(engine::Driver& driver);
/// Of a hero, if it is ready; of all who fight.
void FireSkill(int hero);
void FireSkills();

}  // namespace ScreenPlay
