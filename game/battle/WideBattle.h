#pragma once
#include "game/battle/MainBattle.h"

/// A battle that needs more room than the road: every screen shows as much of its field.
class WideBattle : public MainBattle {
 public:
  static constexpr float Width = 29.333332f;
  void AdjustCameraScale(engine::Camera& camera) override {
    SetCameraWidth(camera, Width);
    SetCharacterSpawns();
  }
};
