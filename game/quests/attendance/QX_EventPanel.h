#pragma once
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// Gifts for those who come back, a tab for each kind. It opens by itself every day, and stays until the day's gift is
/// taken.
class QX_EventPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void EndPanel() override;

 private:
  void SetTapList(TabItemList tab);
  LINK(QX_Game_TabList, tapList);
};
