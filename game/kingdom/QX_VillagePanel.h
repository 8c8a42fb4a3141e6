#pragma once
#include "game/ui/BasePanel.h"

/// The menu of a village, from which the lift of the kingdom goes. Nothing of the game leads here; it has no id.
class QX_VillagePanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void OnClickDungeon() {}  ///< its dungeon is closed
  void OnClickKingdom();
  CLICK(QX_VillagePanel, OnClickDungeon);
  CLICK(QX_VillagePanel, OnClickKingdom);
};
