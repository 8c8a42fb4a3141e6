#pragma once
#include "engine/widgets/Label.h"
#include "game/core/Prelude.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"

/// What a stage of a run area yields: on the map, and among the rewards of the road.
class RunStageInfo : public Component {
 public:
  /// `wave`: of the stage. What its first victory brings has a stamp when it was paid.
  void Show(int area, int wave);

 private:
  static void Fill(const std::vector<Ref<QX_RewardItemView>>& places, const std::vector<RewardItem>& items);

  LINK(Label, StageNumLabel);
  LINK(Label, GoldRecLabel);
  LINK(Label, KarmaRecLabel);
  LINKS(QX_RewardItemView, FirstReward);
  LINKS(QX_RewardItemView, ClearReward);
  LINK(Node, FirstRewardComplete);
};
