/*
 * Indexes the rows of boxes and of their descriptions by box and level while the tables are
 * parsed. Lookups then use the account's current box level, so a box may change as the account
 * grows. The indexes point to the tables' own rows, which must therefore stay in place.
 */
#include "game/shop/tables/ArmsBox.h"

#include <algorithm>

#include "game/tables/AccountLv.h"
#include "game/tables/sheets/SheetList.h"

TABLE(ArmsBox)
TABLE(ArmsBoxDesc)

namespace Excel {
namespace {

/// Drawn weapons of any kind come last, the rest by their ids.
bool SortIndex(const ArmsBox* a, const ArmsBox* b) {
  auto order = [](const ArmsBox* row) {
    // False sorts before true: if row 1 is the ARMS_TOTAL one, rows 1, 2, 3 become 2, 3, 1.
    return std::pair(REWARD_TYPE(row->EventType) == REWARD_TYPE::ARMS_TOTAL, row->EventID);
  };
  return order(a) < order(b);
}

int BoxLevel() { return SheetList::Inst->dic_AccountLv->ArmBoxLv(); }

}  // namespace

void ArmsBoxDic::GenerateTableParse() {
  for (auto& row : Values()) {
    auto& levels = keyValuePairs[row.BoxID];
    auto level = std::ranges::find(levels, row.BoxLv, &Level::level);
    // Inserting at the end keeps the sheet's order, on which the fallback in GetBox depends.
    if (level == levels.end()) level = levels.insert(level, {row.BoxLv, {}});
    level->rows.push_back(&row);
  }
  for (auto& [box, levels] : keyValuePairs)
    for (Level& level : levels) std::ranges::sort(level.rows, SortIndex);
}

const ArmsBoxDic::Rows* ArmsBoxDic::GetBox(int boxID) const {
  auto box = keyValuePairs.find(boxID);
  if (box == keyValuePairs.end()) return nullptr;
  auto level = std::ranges::find(box->second, BoxLevel(), &Level::level);
  // A box is entered together with its first level, so front() exists.
  return &(level == box->second.end() ? box->second.front() : *level).rows;
}

void ArmsBoxDescDic::GenerateTableParse() {
  for (auto& row : Values())
    if (!keyValuePairs[row.BoxID].emplace(row.BoxLv, &row).second)
      throw SheetError("ArmsBoxDesc", 0, "BoxLv",
                       fmt::format("box {} has a second row for its level {}", row.BoxID, row.BoxLv));
}

const ArmsBoxDesc* ArmsBoxDescDic::TryGetValue(int boxID) const {
  auto box = keyValuePairs.find(boxID);
  if (box == keyValuePairs.end()) return nullptr;
  for (int level : {BoxLevel(), 1})
    if (auto row = box->second.find(level); row != box->second.end()) return row->second;
  return nullptr;
}

}  // namespace Excel
