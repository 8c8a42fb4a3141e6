#pragma once
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/modes/QX_DungeonList_tem.h"
#include "game/ui/BasePanel.h"

/// The menu of the other ways to fight: a card for each mode that has stated one. Whoever enters one leaves the menu.
class QX_DungeonListPanel : public BasePanel {
 public:
  void InitChild(const PanelData&) override { RefreshUIMenuAll(); }
  bool ignoreVolumeDown() const override { return true; }
  void EndPanel() override;
  void OnDestroyed() override { ItemDungeonLists.clear(); }
  void update() override;

  void RefreshUIMenuAll();
  void OnClickTooltip();
  void OnEnterDungeon() { EndPanel(); }
  CLICK(QX_DungeonListPanel, OnClickTooltip);

 private:
  LINK(ScrollView, scrollview);
  LINK(Grid, cardsGrid);
  LINK(Node, tooltipObj);                                 ///< explains the menu, until the next touch
  std::vector<Ref<QX_DungeonList_tem>> ItemDungeonLists;  // made once, in the order of the cards
  bool canCloseTooltip = false;
  bool closedTooltip = false;  // by the present touch, so that its click does not open it again
};
