#pragma once
#include <algorithm>

#include "tools/sheetpack/Checks.h"

namespace sheetpack {

struct RewardCell {
  const char* column;
  int number;
};

/// Refuses a reward that nobody would get. For every sheet that gives something:
///
///   CheckReward(sheets, refuse, "StageReward3", id, {"EventType", row.EventType}, {"Class_Type", row.Class_Type});
///
/// The first cell holds the kind, the second one says which of its kind.
void CheckReward(const Excel::SheetList& sheets, const Refuse& refuse, std::string_view sheet, int id, RewardCell kind,
                 RewardCell value);

/// Refuses a price that nobody can pay: the kind is no currency. 0 asks for nothing.
void CheckPrice(const Refuse& refuse, std::string_view sheet, int id, RewardCell kind);

/// What places in a ranking earn. Behind the last share somebody would get nothing.
template <class Table>
void CheckTiers(const Excel::SheetList& sheets, const Refuse& refuse, const char* sheet, const Table& table) {
  int most = 0;
  for (auto& row : table.Values()) {
    if (row.FixedLevel > 0 && row.RankingPercent != 0)
      refuse(sheet, row.Index, "RankingPercent", "a fixed place must have 0, or lower places get its reward, too");
    most = std::max(most, row.RankingPercent);
    std::size_t count = std::min({row.RewardType.size(), row.RewardValue.size(), row.RewardCount.size()});
    for (std::size_t i = 0; i < count; i++)
      CheckReward(sheets, refuse, sheet, row.Index, {"RewardType", row.RewardType[i]},
                  {"RewardValue", row.RewardValue[i]});
  }
  if (most != 100) refuse(sheet, "", "RankingPercent", "the last share must reach up to 100");
}

}  // namespace sheetpack
