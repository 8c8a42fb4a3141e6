#include "game/Start.h"

#include "engine/frame/World.h"

void startGame(engine::World& world) {
  world.addScene("Start", [](engine::World& made) { made.make("Start"); });
  world.loadScene("Start");
}
