#pragma once
#include "engine/widgets/Label.h"
#include "game/core/events/GameEventHandler.h"

/// Says for a second that the account has risen, and sends a point for each new level on its way.
class QX_PartyLVRewardText : public GameEventHandler {
 public:
  std::vector<GameEventType> EventList() override { return {GameEventType::ASSETPANEL_USERLEVEL}; }
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;

 private:
  Routine Hide();
  Routine SendPoints(int count);

  LINK(Node, AnchorCenter);
  LINK(Label, PartyLevelText);
  LINK(Node, PartyLevelupIcon);  ///< from where the points fly
  LINK(Node, EndPosition);       ///< and where they arrive
  RoutineHandle rouTine;
};
