#pragma once
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/infinity/screens/QX_InfinityDGTeamSetting_tem.h"
#include "game/infinity/tiles/InfinityTilePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// Brings one of the dead back for diamonds: a few times a week, each time for more. It always leads back to the team.
class QX_InfinityDGPaidRevivePanel : public InfinityTilePanel {
 public:
  void InitChild(const PanelData& data) override;
  void EndPanel() override;
  void update() override;

  static int Cost();  ///< of the next one

 private:
  void OnCallbackClickSlot(int unitID);
  void OnClickComfirm();
  void ShowPrice();

  LINK(Arrangement, PortraitGrid);
  LINKS(QX_InfinityDGTeamSetting_tem, PortraitSlots);
  LINK(Label, RemainLabel);
  LINK(ConfirmBtnControl, ConfirmOkBtn);
  std::vector<int> _deathUnitList;
  int _selectUnitID = 0;
  Ref<QX_InfinityDGTeamSetting_tem> _selectSlotObj;  // who pops up
  float _playScale = 1;
};
