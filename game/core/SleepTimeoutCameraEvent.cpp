/*
 * Keeps a camera's switch equal to the bool of the last standby event, starting from on.
 */
#include "game/core/SleepTimeoutCameraEvent.h"

#include "engine/templates/Templates.h"

REGISTER_COMPONENT(SleepTimeoutCameraEvent);

void SleepTimeoutCameraEvent::ResettingEvent() {
  CameraControl->on = true;
  hears.Open();
}

void SleepTimeoutCameraEvent::destroyed() { hears.Close(); }

void SleepTimeoutCameraEvent::OnSleep(GameEvent& ge) { CameraControl->on = ge.ReadBool(); }
