/*
 * Declares the ranking page and its row. A row keeps a copy of its guild and, when tapped, hands
 * itself and that copy to the page, which marks it and fills the large view. The same row type
 * also serves for the player's own guild.
 */
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildScreens.h"
#include "game/hud/ranking/RankingRow.h"

/// A guild in the ranking.
class QX_GuildRanking_tem : public GuildRankingRow {
 public:
  // Places count from 1.
  void SetItem(int order, const GuildControl::RankingInfo& guild);
  void SetMyRanking(int order, const GuildControl::RankingInfo& guild);
  void SetMineLine(bool active) { MineLine->setActive(active); }
  void OnClick();
  CLICK(QX_GuildRanking_tem, OnClick);

 private:
  void SetTexts(const GuildControl::RankingInfo& guild);

  void SetFontColor(Color color) override;

  LINK(Label, LevelLable);
  // Marks the row that is shown large, not the player's own guild.
  LINK(Node, MineLine);
  GuildControl::RankingInfo guild_;
};

/// Which guild has come farthest: all members of it together. The one that was tapped shows large.
class QX_GuildRanking : public GuildPage {
 public:
  TabItemList Tab() const override { return TabItemList::Guild_Ranking; }
  void Show() override;
  // Public because the rows call it when tapped. The list calls it too, for the first place.
  void Choose(QX_GuildRanking_tem& row, const GuildControl::RankingInfo& guild);
  void destroyed() override { rows.Clear(); }

 private:
  engine::Task<> RefreshDBUpdateParameterInfo();
  void RefreshScrollList();

  LINK(Grid, GridObj);
  LINK(ScrollView, scrollView);
  LINK(QX_GuildRanking_tem, OriginItem);
  // Either this row or NotRanked is visible, never both.
  LINK(QX_GuildRanking_tem, MyGuildRankInfo);
  LINK(Node, NotRanked);
  LINK(Node, TopGuildInfoGameObj);
  LINK(GuildFlagView, flag);
  LINK(Label, TopGuildNameLabel);
  LINK(Label, TopGuildMasterLabel);
  LINK(Label, TopGuildLevelLabel);
  LINK(Label, TopTPointLabel);
  LINK(Node, NothingHere);
  GuildRows<QX_GuildRanking_tem> rows;
};
