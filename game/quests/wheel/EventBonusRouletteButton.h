#pragma once
#include "engine/widgets/Label.h"
#include "game/core/events/GameEventHandler.h"

class RouletteStatus;

/// The way to the bonus wheel on the main screen: how many days are left, or when the next one begins.
class EventBonusRouletteButton : public GameEventHandler {
 public:
  void ViewEvntRoulettePanel();
  CLICK(EventBonusRouletteButton, ViewEvntRoulettePanel);

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent&) override { UpdateLabel(); }
  void ChildUpdateAllInfo() override { UpdateLabel(); }
  void update() override;

 private:
  void UpdateLabel();

  LINK(Node, OpenBtnControl);
  LINK(Label, OpenLB);
  enum { open = 0, takenLast = 1, taken = 2 } Status = open;
  std::int64_t EndDate = 0;  // of the day, while the next one is waited for
  std::int64_t shown = 0;    // seconds that the label says
};
