#pragma once
#include "game/raid/season/ranking/RaidRankingTab.h"

class Account;

/// Who stands where in the present season. A list is good for a minute.
class RaidRanking : public RaidRankingTab {
 public:
  TabItemList SelectTap() override { return TabItemList::Raid_Ranking; }
  void SetScrollSetting(bool) override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 protected:
  Ranking Held() const override { return RaidRankingList; }
  const Excel::BossRaidMain* SeasonOf() const override { return season; }
  bool IsLast() const override { return false; }

 private:
  /// The player's place, from 0, among how many, and who is just above him.
  struct Place {
    std::int64_t own = 0, total = 0;
    std::string above;
  };
  Routine EnableUI();
  static Task<std::optional<Place>> GetRaidCurrentInfo(std::shared_ptr<Account> account);
  bool IsFresh() const;
  void ShowMine();

  Ranking RaidRankingList;
  const Excel::BossRaidMain* season = nullptr;  // of the list
  Place mine;
  std::int64_t LastRankingUpdate = 0;
};
