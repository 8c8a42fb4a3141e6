#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"
#include "game/stage/TurboMode.h"

/// The button that switches the turbo. While it is off, an arrow points at it now and then.
class QX_AssetPaneTurboMode : public GameEventHandler {
 public:
  static bool IsLocked();  ///< the tutorial has not come to it
  static bool IsOpen();    ///< the player may use it

  void Onclick_TouchTurbo();
  CLICK(QX_AssetPaneTurboMode, Onclick_TouchTurbo);

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void update() override;

 private:
  void TurboInterfaceOff(TurboMode::Status state);
  void ShowArrow();

  LINK(Sprite, Icon);
  LINK(Label, LB_auto);  ///< the time that is left
  LINK(Node, auto_ring);
  LINK(Sprite, GuageSprite);  ///< until it can be switched again
  LINK(Label, LB_CoolTime);
  LINK(Node, TurboArrow);
  LINK(Node, TurboArrowLabel);
  bool arrowIcon_Show = false;
  float arrowIcon_TimeCnt = 0;
  TurboMode::Status OldStatus = TurboMode::Status::NONE;
  std::int64_t shownSecond = 0;
};
