#pragma once
#include "engine/widgets/Label.h"
#include "game/raid/season/RaidDetail.h"
#include "game/raid/season/ranking/LastRaidRanking.h"
#include "game/raid/season/ranking/RaidRanking.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// The raid's main screen. It closes by itself when the season ends, and when the heroes leave for the gate.
class QX_RaidInfoPanel : public BasePanel {
 public:
  QX_RaidInfoPanel() { EventTypeList = {GameEventType::GAMEINFO_TAP, GameEventType::RAID_ENTER_STAGING}; }
  void InitChild(const PanelData& data) override;
  bool ignoreVolumeDown() const override { return true; }
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;
  void OnClickCloseBtn();  ///< back to the menu of modes
  void OnClickMoreInfo();  ///< what each place earns
  CLICK(QX_RaidInfoPanel, OnClickCloseBtn);
  CLICK(QX_RaidInfoPanel, OnClickMoreInfo);

 private:
  LINK(Label, LB_Time);
  LINK(Label, LB_Num);
  LINK(QX_Game_TabList, TapItemList);
  LINK(::RaidDetail, RaidDetail);
  LINK(::RaidRanking, RaidRanking);
  LINK(::LastRaidRanking, LastRaidRanking);
  TabItemList SelectRaid = TabItemList::Raid_Battle;
};
