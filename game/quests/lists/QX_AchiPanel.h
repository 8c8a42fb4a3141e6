#pragma once
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// What the player is after: achievements, the quests of the day, his letters, the ranking. It is opened with the tab
/// that shows first. A tab shows when the template holds its list.
class QX_AchiPanel : public BasePanel {
 public:
  QX_AchiPanel() { EventTypeList = {GameEventType::GAMEINFO_TAP}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override { lastSelectTap = TabItemList(ge.ReadInt()); }

 private:
  LINK(QX_Game_TabList, TabList);
  TabItemList lastSelectTap = TabItemList::Reward_PostOffice;
};
