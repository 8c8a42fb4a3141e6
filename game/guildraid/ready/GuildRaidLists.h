#pragma once
// What the members have done, and how their guild stands in its area.
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/GuildScreens.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/hud/ranking/RankingRow.h"

/// A win of a member.
class GuildRaidLog_tem : public Component {
 public:
  void SetItem(const GuildRaidControl::RaidMemberLog& log);

 private:
  LINK(Label, TimeLabel);
  LINK(Label, NickNameLabel);
  LINK(Label, StageLabel);
  LINK(Label, ScoreLabel);
};

/// The newest win stands first; the player's own newest one stands below the list, too.
class GuildRaidLog : public Component {
 public:
  void Show();
  void destroyed() override { rows.Clear(); }

 private:
  LINK(Arrangement, GridObj);
  LINK(ScrollView, scrollView);
  LINK(GuildRaidLog_tem, OriginItem);
  LINK(GuildRaidLog_tem, MyRankInfo);
  LINK(Node, NothingHere);
  GuildRows<GuildRaidLog_tem> rows;
};

/// A guild and its place.
class GuildRaidRanking_tem : public GuildRankingRow {
 public:
  void SetItem(const CurrentGuildRaidData& guild, bool isMine);

 private:
  void SetFontColor(Color color) override;

  LINK(GuildFlagView, Flag);
  LINK(Label, LB_TribeLevel);
};

/// The guilds of the area; the player's own stands below the list, too.
class GuildRaidRanking : public Component {
 public:
  void Show();
  void destroyed() override { rows.Clear(); }

 private:
  engine::Task<> Ask();
  void Fill();

  LINK(Arrangement, GridObj);
  LINK(ScrollView, scrollView);
  LINK(GuildRaidRanking_tem, OriginItem);
  LINK(GuildRaidRanking_tem, MyRankInfo);
  LINK(Node, NothingHere);
  GuildRows<GuildRaidRanking_tem> rows;
  std::vector<CurrentGuildRaidData> list;
};
