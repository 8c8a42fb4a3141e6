#pragma once
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// Gifts for those who come back, a tab for each kind. It opens by itself every day, and stays until the day's gift is
/// taken.
class QX_EventPanel : public BasePanel {
 public:
  QX_EventPanel();
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void EndPanel() override;
  bool BackButtonControl() override;

 private:
  void SetTapList(TabItemList tab);
  /// Not beside the day's gift, which waits for nothing else. From the other tabs it leads there.
  void ShowCross();
  LINK(QX_Game_TabList, tapList);
  LINK(Node, closeBtn);
  TabItemList currentTab = TabItemList::EVENT_ATTEND;
};
