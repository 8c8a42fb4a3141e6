#pragma once
#include "game/core/Prelude.h"

/// What the lift sounds like: its clips call these operations.
class CK_EVAni_Sound : public Component {
 public:
  void EV_Sound_Move();
  void EV_Sound_Stop();
  void EV_Sound_OpenDoor();
  CLICK(CK_EVAni_Sound, EV_Sound_Move);
  CLICK(CK_EVAni_Sound, EV_Sound_Stop);
  CLICK(CK_EVAni_Sound, EV_Sound_OpenDoor);
};
