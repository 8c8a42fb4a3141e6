#include "game/core/SleepTimeoutCameraEvent.h"

#include "engine/templates/Templates.h"

REGISTER_COMPONENT(SleepTimeoutCameraEvent);

namespace {
constexpr GameEventType sleepChanged = GameEventType::SLEEP_TIME_OUT_CAMERA_CONTROL;
}

void SleepTimeoutCameraEvent::ResettingEvent() {
  CameraControl->on = true;
  GameEventSubject::UnregisterHandler(sleepChanged, Handler());
  GameEventSubject::RegisterHandler(sleepChanged, Handler());
}

void SleepTimeoutCameraEvent::destroyed() { GameEventSubject::UnregisterHandler(sleepChanged, Handler()); }

void SleepTimeoutCameraEvent::OnSleep(GameEvent& ge) { CameraControl->on = ge.ReadBool(); }
