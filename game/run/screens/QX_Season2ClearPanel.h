#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/hud/result/FightResultPanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A boss of the run mode is beaten: the stage, and what it has paid. It is the player's already.
class QX_Season2ClearPanel : public FightResultPanel {
 public:
  void InitChild(const PanelData& data) override;  ///< the stage, the rewards

 private:
  LINK(Animator, ani);
  LINK(Label, DungeonLevel);
  LINK(Sprite, FlagIcon);
  LINK(Table, RewardGrid);
  LINK(ConfirmBtnControl, ConfrimBtn);
};
