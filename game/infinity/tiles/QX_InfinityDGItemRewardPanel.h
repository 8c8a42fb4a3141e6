#pragma once
#include "engine/motion/Tween.h"
#include "game/infinity/tiles/InfinityTilePanel.h"
#include "game/infinity/tiles/QX_InfinityDGBuffCard_tem.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A chest. Whichever of its cards is touched, the first draw is what the player gets; the others show what else there
/// was.
class QX_InfinityDGItemRewardPanel : public InfinityTilePanel {
 public:
  void InitChild(const PanelData& data) override;

 private:
  void OnCallbackChoiceCard(int cardIdx);

  LINK(ConfirmBtnControl, ConfirmOkBtn);
  LINK(ConfirmBtnControl, ConfirmClosedBtn);
  LINKS(QX_InfinityDGBuffCard_tem, ItemCards);
  LINKS(TweenAlpha, cardAlphaLists);
  int _rewardGroupID = 0;
};
