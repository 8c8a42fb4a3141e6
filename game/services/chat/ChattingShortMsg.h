#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"
#include "game/core/events/Hearings.h"

/// The newest message of the chat as one line on the main screen, or for how long the player may not write.
class ChattingShortMsg : public GameEventHandler {
 public:
  void SetChattingMsg();

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent&) override { SetChattingMsg(); }
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override { untilOpen.Close(); }
  void update() override;

 private:
  Hearings untilOpen{{GameEventType::ASSETPANEL_STAGE, {this, &ChattingShortMsg::HandleGameEvent}}};
  void ShowUser(bool isOperator);

  LINK(Label, LB_Comment);
  LINK(Node, NormalUser);
  LINK(Sprite, iconSprite);
  LINK(Node, GmUser);
  LINK(Sprite, GmImage);
  bool isChattingBlock = false;
  std::int64_t ChattingBlockEndTime = 0;
};
