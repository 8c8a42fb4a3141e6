#pragma once
#include "engine/widgets/Label.h"
#include "game/core/events/GameEventHandler.h"

/// Stands in for the turbo button as long as that is locked, and always in the run mode: with words that nobody has
/// asked for.
class QX_AssetPanelTutorialMsg : public GameEventHandler {
 public:
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override;
  void update() override;

 private:
  void ShowTurbo();
  void SetTime();
  void Listen(GameEventType kind, bool on);

  LINK(Node, TurboMode);  ///< the button
  LINK(Node, TutorialMsg);
  LINK(Label, TutorialLabel);
  bool standsIn = false;  // the button is away
  bool isViewBubble = false;
  std::int64_t bubbleFloatTime = 0;  // when the bubble comes or goes
};
