#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "game/hud/ranking/QX_RankingItemBase.h"
#include "game/hud/ranking/QX_TopRankUserInfo.h"
#include "game/ui/lists/QX_TapItemScroll.h"

class QX_RankingScroll : public RWUIWrapContentWraper<QX_RankingItemBase> {};

/// The players by how far they have come: a tab, and what everybody else knows of this ranking.
///
/// There are two lists, of the player's server and of all live servers together. Each is fetched when somebody asks for
/// it, and then kept for ten minutes, whatever became of the fetch.
class QX_ScenarioRanking : public QX_TapItemScroll<QX_RankingScroll, QX_RankingItemBase> {
 public:
  using Rankings = std::shared_ptr<const std::vector<StageRanking>>;
  static constexpr int MaxRanking = 100;  ///< rows that are shown

  // Best first; none before the first answer. The player's own entry may stand behind the hundred.
  static inline Rankings StageRankings, UnifyStageRankings;
  static inline std::optional<StageRanking> myRankingData, myUnifyRankingData;

  /// Runs `EndAction` when the list is as new as it can be: at once, also while it is being fetched, or when the fetch
  /// that this begins has ended. May be asked in every frame.
  static void OnRankUserStageList(std::function<void()> EndAction);
  static void OnUnifyRankUserStageList(std::function<void()> EndAction);

  void OnClick_LocalRankUserList() { ShowList(true); }
  void OnClick_GlobalRankUserList() { ShowList(false); }
  CLICK(QX_ScenarioRanking, OnClick_LocalRankUserList);
  CLICK(QX_ScenarioRanking, OnClick_GlobalRankUserList);
  void OnClickRank(const StageRanking& rank);

  TabItemList SelectTap() override { return TabItemList::Reward_Ranking; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override;
  std::string OriginItem() override { return ItemPath; }
  void SetItem(QX_RankingItemBase& row, int realIndex) override;
  void SetScrollSetting(bool isChangeTap) override;
  void SetScrollView() override;
  void ClearChild() override;
  void ChildUpdateAllInfo() override;

 private:
  void ShowList(bool local);
  const Rankings& InView() const { return isLocalRankUserList ? StageRankings : UnifyStageRankings; }

  LINK(Node, content);  ///< all that shows only while the tab is chosen
  LINK(QX_RankingItemBase, setMyRanking);
  LINK(QX_TopRankUserInfo, TopUserInfo);
  LINK(Node, nobodyLabel);  ///< says that the server did not answer
  LINK(Label, RankingList_Title01);
  LINK(Label, RankingList_Title02);
  LINK(Node, GoUnifyRankingToggle);
  LINK(Node, GoUnifyRankingGlobal);
  LINK(Node, GoUnifyRankingLocal);
  SETTING(std::string, ItemPath, "UI/UIContent/Item_RankingPvp");
  bool isLocalRankUserList = true;
};
