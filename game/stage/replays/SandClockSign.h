#pragma once
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"

/// On the button of the hourglass: shows whether a replay goes on.
class SandClockSign : public Component {
 public:
  void enabled() override;
  void disabled() override;

 private:
  void Changed(GameEvent&) { Refresh(); }
  void Refresh();
  Hearings hears{{GameEventType::ASSETPANEL_REFRESH_SANDCLOCK_UI, {this, &SandClockSign::Changed}}};
  LINK(Node, activeSign);
};
