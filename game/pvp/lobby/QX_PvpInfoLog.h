#pragma once
#include "game/pvp/lobby/QX_PvPInfoBase.h"

/// The player's own fights of this week, newest first, as the other tabs have fetched them.
class QX_PvpInfoLog : public QX_PvPInfoBase {
 public:
  TabItemList isTap() const override { return TabItemList::PVP_RECORD; }
  int MaxItemCount() override { return int(battleLog.size()); }
  void OnInitializeItem(QX_PvPRankingItem& row, int wrapIndex, int realIndex) override;
  void SetRankingList(List) override;
  Chosen FindRankingSelect(const std::string& account, std::int64_t time) override;
  void TryGetPvPList() override;
  void SetInterface(TabItemList tab) override;

 private:
  LINK(Node, NothingHere);
  std::vector<std::shared_ptr<PvpBattleLog>> battleLog;
};
