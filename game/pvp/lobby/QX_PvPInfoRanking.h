#pragma once
#include "game/pvp/lobby/QX_PvPInfoBase.h"
#include "game/pvp/lobby/QX_PvPRankingItem.h"

/// What both rankings share: a hundred rows, and the player's own one, which stays.
class PvPRankingTab : public QX_PvPInfoBase {
 public:
  static constexpr int MaxRanking = 100;
  int MaxItemCount() override { return OriginRankingList ? std::min(int(OriginRankingList->size()), MaxRanking) : 0; }
  void OnInitializeItem(QX_PvPRankingItem& row, int wrapIndex, int realIndex) override;
  Chosen FindRankingSelect(const std::string& account, std::int64_t time) override;
  void SetInterface(TabItemList tab) override;
  void OnClickViewPvPReward();
  CLICK(PvPRankingTab, OnClickViewPvPReward);

 protected:
  void ShowAll(List list, const std::shared_ptr<PvPRanking>& mine);

  LINK(Node, EnableObject);
  LINK(QX_PvPRankingItem, MyRanking);
  List OriginRankingList;
};

/// This week's.
class QX_PvPInfoRanking : public PvPRankingTab {
 public:
  TabItemList isTap() const override { return TabItemList::PVP_RANKING; }
  void SetRankingList(List list) override;
  void TryGetPvPList() override { GetPvP100Rank().forget(); }
  void update() override;

 private:
  engine::Task<> GetPvP100Rank();
  double refreshCooldown = 0;  // seconds in which the kept list does
};

/// Last week's, which the server has left in the cloud.
class QX_PvPInfoPrevRanking : public PvPRankingTab {
 public:
  TabItemList isTap() const override { return TabItemList::PVP_LASTRANKING; }
  void SetRankingList(List list) override { ShowAll(std::move(list), myLastPvPRankingInfo); }
  void TryGetPvPList() override { GetLastPvPRanking().forget(); }

 private:
  engine::Task<> GetLastPvPRanking();
};
