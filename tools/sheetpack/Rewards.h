#pragma once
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

}  // namespace sheetpack
