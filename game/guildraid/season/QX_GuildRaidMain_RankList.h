#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/GuildScreens.h"
#include "game/hud/ranking/RankingRow.h"

/// A guild in a list of the guild raid.
class QX_GuildRaidMain_RankList_tem : public GuildRankingRow {
 public:
  void SetItem(int order, const std::string& name, const std::string& points, GuildFlag flag);

 private:
  LINK(GuildFlagView, Flag);
};

/// The guilds of an area: those that have chosen it, by their points as guilds, or those of the last season.
class QX_GuildRaidMain_RankList : public Component {
 public:
  void AskAgain() { isAsked = false; }
  void ShowGuilds(int area);
  void ShowLastSeason(int area);
  void destroyed() override { rows.Clear(); }

 private:
  void Fill();
  engine::Task<> Ask();

  LINK(Arrangement, GridObj);
  LINK(ScrollView, scrollView);
  LINK(QX_GuildRaidMain_RankList_tem, OriginItem);
  LINK(Label, LB_Score);
  LINK(Node, NothingHere);
  GuildRows<QX_GuildRaidMain_RankList_tem> rows;
  int area = 0;
  bool ofLastSeason = false, isAsked = false;  // since the screen was opened
};
