#include "game/tables/Boxes.h"

#include "engine/frame/World.h"
#include "game/core/Game.h"

TABLE(BossRandomBox)
TABLE(BossRandomBoxGroup)
TABLE(FieldSupplyBox)

namespace Excel {

const BossRandomBox* BossRandomBoxDic::TryGetValue(::SceneList mode, int findIndex) const {
  std::vector<const BossRandomBox*> possible;
  for (auto& row : Values())
    if (::SceneList(row.Type + 1) == mode && row.CountMin <= findIndex && findIndex <= row.CountMax)
      possible.push_back(&row);
  if (possible.empty()) return nullptr;
  return possible[std::size_t(Game::World().random().battle.range(0, int(possible.size())))];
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
  int drawn = Game::World().random().battle.range(0, 10000), sum = 0;
  for (auto* row : list)
    if ((sum += row->Ratio) >= drawn) return row;
  return list.back();
}

}  // namespace Excel
