/*
 * Declares a tab that brings no rows of its own: it counts zero items, its SetItem does nothing,
 * and it never reports itself as the current tab. What it does itself is the titles, the clearing
 * and the player's row.
 */
#pragma once
#include "game/hud/ranking/QX_RankingItemBase.h"
#include "game/hud/ranking/QX_ScenarioRanking.h"
#include "game/hud/ranking/QX_TopRankUserInfo.h"

/// The frame of a ranking whose rows somebody else brings: titles and the player's own row, by the kind of the ranking.
class QX_Ranking : public QX_TapItemScroll<QX_RankingScroll, QX_RankingItemBase> {
 public:
  // The setting RankingTypes stores these values as plain numbers, so changing one changes the
  // kind of every frame set to it.
  enum class RankingType : int { PVPRANKING = 1, StageRanking = 4, KingdomRanking = 5, KingdomRankingWeekly = 7 };

  TabItemList SelectTap() override { return TabItemList::NONE; }
  bool IsCurrentTap(TabItemList) override { return false; }
  bool ContainThisGroup(const Tabs& group) override;
  int MaxItemCount() override { return 0; }
  std::string OriginItem() override { return ItemPath; }
  void SetItem(QX_RankingItemBase&, int) override {}
  void SetScrollSetting(bool isChangeTap) override;
  void SetScrollView() override;
  void ChildUpdateAllInfo() override;
  // Redraws without clearing the rows or asking for a nickname, as SetScrollSetting does.
  void UpdateRankingList() { SetScrollView(); }

 private:
  SETTING(int, RankingTypes, int(RankingType::StageRanking));
  LINK(QX_RankingItemBase, setMyRanking);
  LINK(QX_TopRankUserInfo, TopUserInfo);
  LINK(Label, RankingList_Title01);
  LINK(Label, RankingList_Title02);
  SETTING(std::string, ItemPath, "UI/UIContent/Item_RankingPvp");
};
