/*
 * Draws the boxes that bosses drop. While parsing, both tables sort their rows into lists by mode
 * or by group; these hold pointers to the table's own rows, which must therefore stay where they
 * are. The draws use the battle's random numbers.
 */
#include "game/tables/Boxes.h"

#include "engine/frame/World.h"
#include "game/core/Game.h"

TABLE(BossRandomBox)
TABLE(BossRandomBoxGroup)
TABLE(FieldSupplyBox)

namespace Excel {

void BossRandomBoxDic::GenerateTableParse() {
  // Type is one less than the mode's SceneList value: Type 1 is filed under 2.
  for (auto& row : Values()) boxes[::SceneList(std::int64_t(row.Type) + 1)].push_back(&row);
}

const BossRandomBox* BossRandomBoxDic::TryGetValue(::SceneList mode, int findIndex) const {
  auto ofMode = boxes.find(mode);
  if (ofMode == boxes.end()) return nullptr;
  auto falls = [findIndex](auto* row) { return row->CountMin <= findIndex && findIndex <= row->CountMax; };
  auto possible = std::ranges::count_if(ofMode->second, falls);
  if (possible == 0) return nullptr;
  int drawn = Game::World().random().battle.range(0, int(possible));
  // Only rows that may fall count `drawn` down, as falls() is tested first: a 1 skips the first of
  // them and takes the second.
  return *std::ranges::find_if(ofMode->second, [&](auto* row) { return falls(row) && drawn-- == 0; });
}

void BossRandomBoxGroupDic::GenerateTableParse() {
  for (auto& row : Values()) GroupBoxList[row.GroupID].push_back(&row);
}

const std::vector<const BossRandomBoxGroup*>& BossRandomBoxGroupDic::GetList(int BoxGroupID) const {
  static const std::vector<const BossRandomBoxGroup*> none;
  auto found = GroupBoxList.find(BoxGroupID);
  return found == GroupBoxList.end() ? none : found->second;
}

const BossRandomBoxGroup* BossRandomBoxGroupDic::FindTryGetBox(int BoxGroupID) const {
  auto& list = GetList(BoxGroupID);
  if (list.empty()) return nullptr;
  // With three weights of 3000, a draw of 3000 takes the first row, 3001 the second and 6001 the
  // third. 9500 is beyond their sum of 9000 and falls to the last.
  int drawn = Game::World().random().battle.range(0, 10000), sum = 0;
  for (auto* row : list)
    if ((sum += row->Ratio) >= drawn) return row;
  return list.back();
}

}  // namespace Excel
