#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"
#include "game/run/screens/RunStageInfo.h"

/// In the run mode it stands among the rewards of the road in place of the main stage's list: what the present stage
/// yields.
class QX_StageRewardSeason2 : public GameEventHandler {
 public:
  std::vector<GameEventType> EventList() override { return {GameEventType::GAMEINFO_TAP}; }
  void HandleGameEvent(GameEvent& ge) override;

 private:
  void RefreshView();

  LINK(Node, content);
  LINK(Label, RegionLable);
  LINK(Sprite, RegionTexture);
  LINK(RunStageInfo, stageInfo);
};
