#pragma once
#include "game/core/events/GameEventHandler.h"

/// Stacks what comes and goes at the right edge of the main screen: the quest of the day, the mine, and the boost that
/// is offered, which is a panel of its own. Whatever hides leaves no gap.
class QX_RightShortCutPositioner : public GameEventHandler {
 public:
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent&) override { isStale = true; }
  void ChildUpdateAllInfo() override { isStale = true; }
  void update() override;

 private:
  void Reposition();

  SETTING(Vec2, originPos, {});  ///< of the uppermost one
  SETTING(float, height, 76);
  SETTING(float, padding, 6);
  LINK(Node, questShortCut);
  LINK(Node, collectGold);
  bool isStale = false;  // they hear the same events, and show or hide first
};
