#include "game/guild/GuildTables.h"

#include <algorithm>

#include "game/tables/sheets/SheetList.h"

TABLE(GuildBase)
TABLE(GuildPassive)
TABLE(GuildBoxData)

namespace Excel {

GuildBaseDic::Standing GuildBaseDic::At(int guildExp) const {
  for (const GuildBase& row : Values()) {
    if (row.exp_need > float(guildExp)) return {&row, guildExp, &row == &std::prev(end())->second};
    guildExp -= int(row.exp_need);
  }
  return {nullptr, guildExp};
}

float GuildBaseDic::Standing::Share() const {
  return isLast ? 1 : row ? std::clamp(float(exp) / row->exp_need, 0.f, 1.f) : 0;
}

float GuildPassive::ValueAt(int level) const {
  if (level <= 0 || Parameter.size() < 2) return 0;
  return Parameter[0] + Parameter[1] * float(level - 1);
}

const std::vector<const GuildBoxData*>* GuildBoxDataDic::TryGetGroupList(int groupId) const {
  auto found = GroupList.find(groupId);
  return found == GroupList.end() ? nullptr : &found->second;
}

void GuildBoxDataDic::GenerateTableParse() {
  for (const GuildBoxData& row : Values())
    if (!row.BoxGroup.empty()) GroupList[row.BoxGroup.front()].push_back(&row);
}

}  // namespace Excel
