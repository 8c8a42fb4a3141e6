#pragma once
#include "game/core/Prelude.h"

class GameUnit;

/// The dust at the heels of whoever runs. He holds it, and tells it of each of his frames.
class RunDust {
 public:
  void Step(GameUnit& runner);
  void Release();

 private:
  Ref<Node> dust;
};
