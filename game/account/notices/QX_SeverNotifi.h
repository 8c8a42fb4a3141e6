#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ScrollText.h"

/// The strip of news over a battle: what the operators say, the countdown to a maintenance, the finds and first kills
/// of other players, and the warning of a battle that got stuck.
class QX_SeverNotifi : public BasePanel {
 public:
  QX_SeverNotifi();

  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void ChildClearObj() override;
  void update() override;  ///< only while a maintenance is to come

 private:
  void ShowNotice();
  void ShowFound(GameEvent& ge);
  void ShowFirstKill(bool entrance);
  void ShowStuckBattle(GameEvent& ge);
  void CheckMaintenance();

  void ShowComment(std::string text, double seconds);
  void HideNotice();  ///< what other players found stays
  void HideNews();    ///< all but the countdown to a maintenance
  void HideWidgets();
  void HideAfter(double seconds);
  Routine Hide(double seconds);

  LINK(Node, GB_Comment);
  LINK(Label, Lb_commentObj);
  LINK(ScrollText, GB_NotifiObj);
  LINK(ScrollText, GB_MaintenaceObj);
  LINK(Sprite, UserProfile);
  LINK(Node, NotifiIcon);
  LINK(Node, grayScreenResetNotiObj);
  LINK(Sprite, grayScreenCountdownSprite);
  LINK(TweenScale, tween);
  LINK(Label, descLabel);

  bool isViewMaintenanceObj = false;  // its ticker runs
  bool FirstCall = false;             // this instance has been open before
  /// ASSETPANEL_NOTIFI_Notice while something shows that other players' finds must not replace; else none.
  GameEventType CurrentNotifiType{};
  RoutineHandle hideRoutine;
};
