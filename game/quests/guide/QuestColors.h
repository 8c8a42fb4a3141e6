#pragma once
#include "engine/widgets/Sprite.h"

/// The background of a quest on the main screen: warm when its reward waits.
inline void ShowQuestGround(engine::Sprite& ground, bool isDone) {
  using engine::Color;
  if (isDone)
    ground.setGradient(Color{0.945098f, 0.972549f, 0.250980f, 1}, Color{1, 0.305882f, 0, 1});
  else
    ground.setGradient(Color{0.286275f, 0.321569f, 0.431373f, 1}, Color{0.133333f, 0.168627f, 0.239216f, 1});
}
