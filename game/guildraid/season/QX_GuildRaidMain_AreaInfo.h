#pragma once
#include <map>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/guild/GuildScreens.h"
#include "game/guildraid/GuildRaidRecords.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// How many of all guilds have chosen an area.
class QX_GuildRaidMain_Rate : public Component {
 public:
  SETTING(int, area, 0);
  void Show();

 private:
  LINK(Label, AreaName);
  LINK(Node, ProgressGauge);
  LINK(Label, ProgressLabel);
};

/// A hero who stays at home.
class QX_GuildRaidPortrait_tem : public Component {
 public:
  void SetData(int characterIdx);

 private:
  LINK(Sprite, CharacterIcon);
};

/// What is to be known of an area, and the one thing that can be done there now.
class QX_GuildRaidMain_AreaInfo : public Component {
 public:
  void SelectArea(int area);
  static std::string RateText(int area);  ///< "43.8%" of the guilds have chosen it

  void created() override;
  void destroyed() override { rewards.Clear(), banned.Clear(); }

 private:
  void SetConfirmBtnState();
  void ShowMenuAreaTopRateInfo();
  void RefreshAreaToprankInfo();
  engine::Task<> AskTopRank();
  void OnClick_Confirm();
  engine::Task<> Choose();

  OWNER(class QX_GuildRaidMain, panel);
  LINK(Node, GObjJoinRateInfo);
  LINKS(QX_GuildRaidMain_Rate, rates);
  LINK(Node, GObjAreaTopRank);
  LINK(Node, TopRankEmpty);
  LINK(Node, GObjRankTopInfo);
  LINK(GuildFlagView, TopRankFlag);
  LINK(Label, TopRankNameLabel);
  LINK(Label, TopRankLevelLabel);
  LINK(Label, TopRankMasterLabel);
  LINK(Label, TopRankScoreLabel);
  LINK(Arrangement, RewardGrid);
  LINK(QX_RewardItemView, RewardOriginItem);
  LINK(Arrangement, BanCharGrid);
  LINK(QX_GuildRaidPortrait_tem, BanOriginItem);
  LINK(ConfirmBtnControl, CfrButton);
  int _selectArea = 0;
  GuildRows<QX_RewardItemView> rewards;
  GuildRows<QX_GuildRaidPortrait_tem> banned;
  std::map<int, std::vector<CurrentGuildRaidData>> _dicoGuildRanking;  // the best guild of each area, once it is known
  int season = 0;                                                      // that these belong to
  bool isWaitServerResult = false;
};
