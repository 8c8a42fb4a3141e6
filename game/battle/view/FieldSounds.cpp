#include "game/battle/view/FieldSounds.h"

#include "engine/draw/Camera.h"
#include "engine/sound/Sound.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/ManySounds.h"

void FieldSounds::Play(const engine::ClipPtr& clip, Vec3 at) {
  constexpr float edge = 0.5f;    // how far to a side the edge of the screen is heard
  constexpr float apart = 0.06f;  // how much higher or lower one sounds than another
  auto& world = Game::World();
  const auto view = world.part<engine::Cameras>().lens(engine::View::battle);
  const float side = std::clamp((at.x - view.centre.x) / view.halfWidth(), -1.f, 1.f) * edge;
  ManySounds::Play(clip, 1 + world.random().looks.range(-apart, apart), side, GameManager::VolumeControl);
}
