#pragma once
#include "game/ui/BasePanel.h"

/// The spinner around calls to the network. It takes all touches and the back key. It does not count: one end closes
/// it, however often it was shown.
class SmallConnectPanel : public BasePanel {
 public:
  static void ShowSmallConnectingPanel();
  static void EndSmallConnectingPanel();
  bool BackButtonControl() override { return true; }
};
