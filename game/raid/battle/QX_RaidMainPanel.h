#pragma once
#include "game/ui/BasePanel.h"

/// What the player needs in a raid: the touch pad, and the skills of his team.
class QX_RaidMainPanel : public BasePanel {
 public:
  bool BackButtonControl() override { return true; }  // the fight goes on
  bool isTerminated() const override { return true; }
};
