#pragma once
#include "game/core/Prelude.h"

/// What lives in battle time: the battle itself and everything on its field. The object that creates a battle stands at
/// the origin in its own size, so the places of what hangs below it are places in the world.
class TimeActionControl : public Component {
 public:
  /// How fast time goes on for it: 1 as usual, 0 while the battle is paused.
  virtual float TimeScale() const = 0;
  /// On an inactive object nothing starts, and the handle tests as none.
  RoutineHandle startRoutine(Routine routine) { return start(std::move(routine)); }
};
