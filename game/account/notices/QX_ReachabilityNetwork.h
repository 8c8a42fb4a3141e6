#pragma once
#include "engine/widgets/Label.h"
#include "game/ui/BasePanel.h"

/// Covers the game while it has no connection, and loads the account anew when it is back: only a fresh one may be
/// saved.
class QX_ReachabilityNetwork : public BasePanel {
 public:
  QX_ReachabilityNetwork() { EventTypeList = {GameEventType::NETWORK_CONNECTED}; }

  /// Every frame: opens this screen when the connection is lost.
  static void ReachabilityNetworkControl();
  /// From the request of this screen until its object is gone. Battles wait for its end before they go on.
  static inline bool isEnableNetWorkControl = false;

  void OnclickRetryConnect();
  void OnClickExitGame();
  CLICK(QX_ReachabilityNetwork, OnclickRetryConnect);
  CLICK(QX_ReachabilityNetwork, OnClickExitGame);

  bool isTerminated() const override { return true; }
  bool BackButtonControl() override { return true; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void OnDestroyed() override { isEnableNetWorkControl = false; }

 private:
  Routine RetrySoon();
  Routine AwaitTheFirst();
  Routine LookForRoom();
  void Retry();
  Task<> SaveFirst();
  Task<> Reload();

  LINK(Label, timeLabel);
  LINK(Label, reasonLabel);
  bool isCheckConnect = false;  // the account is being loaded
};
