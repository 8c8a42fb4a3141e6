#pragma once
// The game in one world. Tests and the driver start many games in one process, so whatever the game keeps in statics is
// forgotten when its world ends.

namespace engine {
class World;
}

/// `world.part<Game>()`, made by startGame before anything else of the game.
class Game {
 public:
  explicit Game(engine::World& world);
  ~Game();

  /// The world that the game runs in.
  static engine::World& World();

  struct Forget {
    explicit Forget(void (*call)());
  };
};

/// Beside a static: `FORGET([] { pools.clear(); });`. Handles (Ref) empty themselves and need none.
#define FORGET(...) [[maybe_unused]] static const Game::Forget FORGET_NAMED(__COUNTER__)(__VA_ARGS__)
#define FORGET_NAMED(number) FORGET_JOINED(number)
#define FORGET_JOINED(number) forget##number
