#include "game/core/Game.h"

#include <cassert>
#include <vector>

namespace {
engine::World* current = nullptr;
std::vector<void (*)()>& forgets() {
  static std::vector<void (*)()> all;  // filled while other statics are made
  return all;
}
}  // namespace

Game::Game(engine::World& world) {
  assert(!current && "one game at a time");
  current = &world;
}

Game::~Game() {
  for (auto call : forgets()) call();
  current = nullptr;
}

engine::World& Game::World() {
  assert(current && "the game has not started");
  return *current;
}

Game::Forget::Forget(void (*call)()) { forgets().push_back(call); }
