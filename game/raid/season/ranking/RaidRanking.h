#pragma once
#include "game/hud/ranking/RankedPlace.h"
#include "game/raid/season/ranking/RaidRankingTab.h"

class Account;

/// Who stands where in the present season. A list is good for a minute, or until the player has fought.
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
  /// The player's place, and who is just above him.
  struct Place : RankedPlace {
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
  std::string progress;  // of the player, by then
};
