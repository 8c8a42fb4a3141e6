#pragma once
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/ready/GuildRaidBossView.h"
#include "game/guildraid/ready/GuildRaidLists.h"
#include "game/raid/season/RaidDetailViews.h"
#include "game/ui/lists/TabItemList.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// Members whose best boss lies within the same ten.
class QX_GuildRaidMemberStage_tem : public Component {
 public:
  void SetItem(const GuildRaidControl::RaidStageMember* info, int last);  ///< none: nobody has come so far

 private:
  LINK(Label, stage);
  LINK(Label, count);
  LINK(Sprite, icon);
  LINK(Node, myIcon);
};

/// A boss of the guild's area, what he can do and pays, the team that goes to him, and the way there.
class GuildRaidDetail : public GameEventHandler {
 public:
  void Open();
  void ShowTab(TabItemList tab);
  void OnClickLvUp() { Step(1); }
  void OnClickLvDown() { Step(-1); }
  CLICK(GuildRaidDetail, OnClickLvUp);
  CLICK(GuildRaidDetail, OnClickLvDown);

  std::vector<GameEventType> EventList() override { return {GameEventType::CHARACTER_REPOSITION_DATA}; }
  void HandleGameEvent(GameEvent&) override;
  void created() override;

  /// Those who fought last, then who fights on the road, then the others; the touch hero first, nobody of the banned.
  static std::vector<RaidPartyUnit> MakeTeam(const std::vector<int>& banned);
  static std::string TeamKey();  ///< of the preference that keeps the team

 private:
  void ShowArea();
  void Step(int by);
  void SetBossUI();
  void ShowWins(bool isKnown);
  void ShowMembers();
  engine::Task<> Load();
  void OnClickBattle();
  const Excel::GuildBattleMonsterData* Boss() const;

  LINK(RaidDetail_Unit, detail_Unit);
  LINK(RaidDetail_Skill, detail_Skill);
  LINK(Node, Right_SkillReward);
  LINK(GuildRaidRanking, Right_BattleRanking);
  LINK(GuildRaidLog, Right_BattleLog);
  LINK(GuildRaidBossView, boss);
  LINK(GuildRaidPrize, detail_Reward);
  LINK(Label, LB_hp);
  LINK(Label, LB_BaseStage);
  LINK(ConfirmBtnControl, teamSettingBtn);
  LINK(ConfirmBtnControl, battleBtn);
  LINK(Button, Btn_LvDown);
  LINK(Button, Btn_LvUp);
  LINKS(QX_GuildRaidMemberStage_tem, potoList);
  LINK(Label, LB_list);
  std::vector<const Excel::GuildBattleMonsterData*> stageMonsterList;
  std::vector<int> BanList;  // of the player's own heroes
  int curStage = 0;
  bool hasWinLeft = false;
};
