#pragma once
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/hud/ranking/RankingRow.h"
#include "game/raid/season/RaidRecords.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"

/// A player on a raid ranking. A tap tells everybody whom it chose, and each row marks itself when it shows him.
class QX_RaidIRankingItem : public RankingRow {
 public:
  /// `place`: 0 for who has none. `isMyRank`: the row below the list, which tells the
  /// player's share among `total`. `isLastRank`: of a season that is over.
  void SetRankingItem(CurrentUserRaidData& record, std::int64_t place, const std::string& selected, bool isMyRank,
                      bool isLastRank, std::int64_t total);
  void SetMyRankingPercent(std::int64_t place, std::int64_t maxCount);
  /// Nobody. The fifth of them says why.
  void SetBlankItemSetObject(int index);
  void SetBlankItemSetObject(const std::string& why);
  void OnClickSelectType();
  CLICK(QX_RaidIRankingItem, OnClickSelectType);

  std::vector<GameEventType> EventList() override {
    return {GameEventType::Raid_RANKING_SELECT_DETAIL_INFO, GameEventType::Last_Raid_RANKING_SELECT_DETAIL_INFO};
  }
  void HandleGameEvent(GameEvent& ge) override { Mark(ge.ReadString()); }

 private:
  void Mark(const std::string& selected);
  void ShowFirstKill(const CurrentUserRaidData& record, bool isMyRank);

  LINK(Node, NonRankingObj);
  LINK(Label, NonRankingLabel);
  LINK(Label, NoOneObject);  ///< when he was the first in the world
  SETTING(Color, DateColor, *Color::parse("#FFC44D"));
  LINK(Label, LB_Percent);
  std::string CurrentUserAccount;
  bool isLastRank = false;
};

class QX_RaidIRankingScroll : public RWUIWrapContentWraper<QX_RaidIRankingItem> {};
