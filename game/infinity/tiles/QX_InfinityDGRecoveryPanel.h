/*
 * Declares the healing panel, which keeps the chosen heroes and the heal rate from its opening
 * until the player confirms.
 */
#pragma once
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/infinity/screens/QX_InfinityDGTeamSettingBig_tem.h"
#include "game/infinity/tiles/InfinityTilePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A healer: one of the wounded, the team, or everybody.
class QX_InfinityDGRecoveryPanel : public InfinityTilePanel {
 public:
  // Compared with the tile's Tile_Heal_Type, so the numbers must match the table.
  enum HealType { Random = 1, Teamset = 2, AllUnits = 3 };
  void InitChild(const PanelData& data) override;

 private:
  void OnClick_Ok();

  LINK(Arrangement, BigProtGrid);
  LINKS(QX_InfinityDGTeamSettingBig_tem, BigPortraits);
  LINK(Label, InfoLabel);
  LINK(ConfirmBtnControl, ConfirmOkBtn);
  LINK(ConfirmBtnControl, ConfirmClosedBtn);
  // A share of full health: 0.3 is 30 percent.
  float _healRate = 0;
  // May hold ids of 0 or less from the team, and more heroes than there are portraits.
  std::vector<int> _healCharIDs;
};
