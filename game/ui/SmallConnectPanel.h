#pragma once
#include "game/ui/BasePanel.h"

/// The spinner around calls to the network. It takes all touches and the back key. It does not count: one end closes
/// it, however often it was shown.
class SmallConnectPanel : public BasePanel {
 public:
  /// `isSeen`: false for what the player is to watch meanwhile.
  static void ShowSmallConnectingPanel(bool isSeen = true);
  static void EndSmallConnectingPanel();
  void InitChild(const PanelData& data) override { veil->setActive(data.Get<bool>(0)); }
  bool BackButtonControl() override { return true; }

 private:
  LINK(Node, veil);
};
