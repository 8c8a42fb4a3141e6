#pragma once
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// What waits to be taken, each kind behind a tab: the rewards of the road, and closed boxes. It is opened with the tab
/// that shows first, and with true when a finger shall point at what can be taken there.
class QX_RewardPanel : public BasePanel {
 public:
  QX_RewardPanel() { EventTypeList = {GameEventType::GAMEINFO_TAP, GameEventType::ASSETPANEL_DROPBOSSBOX}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  LINK(QX_Game_TabList, TabList);
  TabItemList LastTapSelect = TabItemList::NONE;
};
