#pragma once
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/modes/QX_DungeonList_tem.h"
#include "game/ui/BasePanel.h"

/// The menu of the five other ways to fight. Whoever enters one leaves the menu.
class QX_DungeonListPanel : public BasePanel {
 public:
  void InitChild(const PanelData&) override { RefreshUIMenuAll(); }
  bool ignoreVolumeDown() const override { return true; }
  void EndPanel() override;
  void update() override;

  void RefreshUIMenuAll();
  void OnClickTooltip();
  void OnEnterDungeon() { EndPanel(); }
  CLICK(QX_DungeonListPanel, OnClickTooltip);

 private:
  LINK(ScrollView, scrollview);
  LINKS(QX_DungeonList_tem, ItemDungeonLists);
  LINK(Node, tooltipObj);  ///< explains the menu, until the next touch
  bool canCloseTooltip = false;
  bool closedTooltip = false;  // by the present touch, so that its click does not open it again
};
