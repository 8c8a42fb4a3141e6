#pragma once
// The bonus wheel: for some days in a row, one prize a day.
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// A run of days, one group of prizes for each.
struct EventRoulette_Main {
  /// RouletteBreakerIndex: runs after which this one never begins. Start_date, End_date: when it may begin.
  COLUMNS((int, idx), (std::vector<int>, RouletteBreakerIndex), (LocalizeString, RouletteTitle),
          (LocalizeString, RouletteText001), (LocalizeString, RouletteText002), (LocalizeString, RouletteText003),
          (std::int64_t, Start_date), (std::int64_t, End_date), (int, RouletteFreeCount), (int, RouletteAdCount),
          (int, RouletteGemCount), (int, RoulettePriceBase), (int, RoulettePriceAdd),
          (std::vector<int>, RouletteGroupID))
};
class EventRoulette_MainDic : public CustomDic<int, EventRoulette_Main> {};

/// A prize, and its place on the wheel of its day.
struct EventRoulette_Group {
  COLUMNS((int, idx), (int, GroupID), (std::string, EventRouletteCenterAtlas), (std::string, EventRouletteCenterImage),
          (std::string, EventRouletteAtlas), (std::string, EventRouletteImage),
          (LocalizeString, EventRouletteCountLabel), (int, EventRouletteType), (int, EventRouletteValue),
          (int, EventRouletteCount), (std::uint64_t, EventRouletteRatio), (LocalizeString, EventRouletteMailTitle),
          (LocalizeString, EventRouletteMailBody))
  RewardItem Reward() const { return {EventRouletteType, EventRouletteValue, EventRouletteCount}; }
};
class EventRoulette_GroupDic : public CustomDic<int, EventRoulette_Group> {
 public:
  std::vector<const EventRoulette_Group*> Group(int id) const {
    std::vector<const EventRoulette_Group*> rows;
    for (auto& row : Values())
      if (row.GroupID == id) rows.push_back(&row);
    return rows;
  }
};

}  // namespace Excel
