#pragma once
#include "engine/widgets/Label.h"
#include "game/guildraid/ready/GuildRaidDetail.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// Before a battle of the guild raid. It also opens by itself after one, when the season may be over.
class QX_GuildTeamPanel : public BasePanel {
 public:
  QX_GuildTeamPanel() { EventTypeList = {GameEventType::GAMEINFO_TAP}; }
  bool ignoreVolumeDown() const override { return true; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;
  void EndPanel() override;  ///< back to the map

 private:
  LINK(QX_Game_TabList, tabList);
  LINK(Label, LB_TimeName);
  LINK(Label, LB_Time);
  LINK(GuildRaidDetail, detail);
  std::int64_t shownSecond = 0;
};
