#pragma once
#include <string>
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/result/FightResultPanel.h"

/// The end of a fight in the arena: who has won, what that has moved, and what the player's place has earned. The
/// battle opens it with {1, 0 or -1, his place, his opponent's place, the time}.
class QX_PvPResultPanel : public FightResultPanel {
 public:
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  void EndPanel() override;  ///< not before the outcome has been shown
  bool BackButtonControl() override { return EndPanel(), true; }

 private:
  void ShowPrizes();

  LINK(Animator, ani);
  LINK(Label, LBUserRank);
  LINK(Label, LB_Present);
  LINK(ScrollView, RewardScroll);
  LINK(Arrangement, RewardGrid);
  SETTING(std::string, OriginReward, "");
  bool EndPanelEnable = false;
  std::vector<Ref<Node>> rewardItemList;
};
