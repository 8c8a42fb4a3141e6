#pragma once
#include "game/core/Prelude.h"
#include "game/core/events/GameEvent.h"

/// On the button of the sand clock: shows whether a replay goes on.
class SandClockSign : public Component {
 public:
  void enabled() override;
  void disabled() override;

 private:
  void Refresh(GameEvent&) { Refresh(); }
  void Refresh();
  LINK(Node, activeSign);
};
