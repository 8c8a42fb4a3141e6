#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/GuildScreens.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct GuildMission;
}

/// How the player stands to a mission of his guild.
namespace GuildMissions {
enum class State { open, done, taken };
State StateOf(const Excel::GuildMission& mission);
RewardItem RewardOf(const Excel::GuildMission& mission);
}  // namespace GuildMissions

class QX_GuildMissionList_tem : public Component {
 public:
  void SetItem(const Excel::GuildMission& mission);

 private:
  static engine::Task<> OnClick_GetReward(int mission);

  LINK(Label, MissionNameLabel);
  LINK(Label, RewardExpLabel);
  LINK(Label, ProgressLabel);
  LINK(Node, ProgressGauge);
  LINK(QX_RewardItemView, RewardItemObj);
  LINK(ConfirmBtnControl, ConfirmBtn);
};

/// What the members are to do today, and what each of them gets for it.
class QX_GuildMissionList : public GuildPage {
 public:
  TabItemList Tab() const override { return TabItemList::Guild_Mission; }
  void Show() override;
  void Renew() override { RefreshScrollList(); }
  void destroyed() override { rows.Clear(); }

  static inline bool IsDBUpdateCheckMission = false;  ///< something was done that the list has not heard of

 private:
  engine::Task<> RefreshDBUpdateParameterInfo();
  void RefreshScrollList();

  LINK(QX_GuildMissionList_tem, DailyMissionItem);
  LINK(Grid, GridObj);
  LINK(ScrollView, scrollView);
  LINK(QX_GuildMissionList_tem, OriginItem);
  GuildRows<QX_GuildMissionList_tem> rows;
};
