#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/SceneList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A boss of the guild raid has won. The same team may try again, whatever the number of today's wins.
class QX_GuildFailPanel : public BasePanel {
 public:
  void created() override;
  void InitChild(const PanelData& data) override;
  void EndPanel() override;  ///< back to the road

 private:
  void OnClickRestart();

  LINK(Sprite, flagSprite);  ///< the boss's face
  LINK(Label, LB_stageNum);
  LINK(ConfirmBtnControl, restartBtn);
  LINK(ConfirmBtnControl, endBtn);
  SceneList next = SceneList::Scenario_Auto;
};
