#pragma once
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// Gifts for those who come back, a tab for each kind. It opens by itself every day, and stays until the day's gift is
/// taken.
class QX_EventPanel : public BasePanel {
 public:
  QX_EventPanel();
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent&) override { ShowCross(); }
  void EndPanel() override;

 private:
  void SetTapList(TabItemList tab);
  void ShowCross();  ///< once it closes the panel for good
  LINK(QX_Game_TabList, tapList);
  LINK(Node, closeBtn);
};
