#pragma once
#include "engine/draw/Camera.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"

/// Switches a camera off while the standby screen covers the game.
class SleepTimeoutCameraEvent : public Component {
 public:
  LINK(engine::Camera, CameraControl);
  /// Camera on, and registered once again: after a restart the event bus has forgotten everybody.
  void ResettingEvent();

  void firstUpdate() override { ResettingEvent(); }
  void destroyed() override;

 private:
  void OnSleep(GameEvent& ge);
  Hearings hears{{GameEventType::SLEEP_TIME_OUT_CAMERA_CONTROL, {this, &SleepTimeoutCameraEvent::OnSleep}}};
};
