#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/BasePanel.h"

struct InfinityDGRewardStatus;

/// What a place, or a share of all, earns at the end of the week.
class QX_InfinityDGRewardList_tem : public Component {
 public:
  void SetItem(const InfinityDGRewardStatus& reward);

 private:
  LINK(Sprite, iconSprite);
  LINK(Label, RankingLabel);
  LINK(Widget, BgSprite);
  LINKS(QX_RewardItemView, CreateRewardList);
};

class QX_InfinityDGRewardPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  bool ignoreVolumeDown() const override { return true; }

 private:
  LINK(Arrangement, RewardGrid);
  LINK(ScrollView, RewardScroll);
  LINKS(QX_InfinityDGRewardList_tem, rewardInfo);
};
