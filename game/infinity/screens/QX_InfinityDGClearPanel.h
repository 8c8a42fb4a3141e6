#pragma once
#include <map>
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/hud/result/FightResultPanel.h"
#include "game/infinity/screens/QX_InfinityDGTeamSettingBig_tem.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// The end of a fight: what it has brought, how the heroes are, who did how much, and the score.
class QX_InfinityDGClearPanel : public FightResultPanel {
 public:
  using Damage = std::map<int, BigIntegerExtend>;  ///< by the hero's id

  void InitChild(const PanelData& data) override;  ///< whether it was won, and a Damage
  void update() override;

 private:
  void RefreshUnitAndAttackRate(Damage damage);
  void ShowPrizes();
  void ShowPoints(float t);

  LINK(Animator, ani);
  LINK(ConfirmBtnControl, ConfrimBtn);
  LINK(Label, earnPointLb);
  LINK(Label, totalPointLb);
  LINK(engine::ScrollView, ScrollView);
  LINK(Arrangement, RewardGrid);
  LINK(Arrangement, unitListGrid);
  LINKS(QX_InfinityDGTeamSettingBig_tem, UnitList);
  LINK(Node, WoundsLabel);  ///< after a defeat, in place of prizes
  LINK(Node, StarPointObj);
  LINK(Label, StarPointLable);
  SETTING(std::string, OriginReward, "");  ///< the template of a reward
  int toEarnPoint = 0, fromTotalPoint = 0, toTotalPoint = 0;
  float waited = 0, t = 0;
  bool isCounting = false;
};
