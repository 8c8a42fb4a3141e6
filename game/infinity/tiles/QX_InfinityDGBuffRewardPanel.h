#pragma once
#include <vector>

#include "engine/widgets/Label.h"
#include "game/infinity/tiles/InfinityTilePanel.h"
#include "game/infinity/tiles/QX_InfinityDGBuffCard_tem.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A shop of blessings. Its cards stay the same until the player goes on, with or without one.
class QX_InfinityDGBuffRewardPanel : public InfinityTilePanel {
 public:
  QX_InfinityDGBuffRewardPanel() { EventTypeList = {GameEventType::INFINITYDG_BUFF_CARD_CHANGE_SELECT}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override { UpdateSelectChangeCard(ge.ReadInt()); }

 private:
  void UpdateSelectChangeCard(int changeBuffIdx);
  int Price() const;
  void OnClick_Ok();

  LINK(ConfirmBtnControl, ConfirmOkBtn);
  LINK(ConfirmBtnControl, ConfirmClosedBtn);
  LINKS(QX_InfinityDGBuffCard_tem, Cards);
  LINK(Label, RemainStarLabel);
  std::vector<int> _choiceBuffList, _showBuffList;
};
