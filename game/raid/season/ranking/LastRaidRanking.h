#pragma once
#include "game/raid/season/ranking/RaidRankingTab.h"

/// The best hundred of the season before this one. They are asked for once a season.
class LastRaidRanking : public RaidRankingTab {
 public:
  TabItemList SelectTap() override { return TabItemList::Raid_Ranking_Last; }
  void SetScrollSetting(bool) override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 protected:
  Ranking Held() const override;
  const Excel::BossRaidMain* SeasonOf() const override;
  bool IsLast() const override { return true; }

 private:
  Routine Load();
  void InitScroll();
};
