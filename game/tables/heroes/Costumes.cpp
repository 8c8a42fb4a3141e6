/*
 * Groups the bonus rows by Costume_ID when the sheet is parsed, so that one lookup gives a group's
 * whole list.
 */
#include "game/tables/heroes/Costumes.h"

TABLE(Costume)
TABLE(Costume_Ability)

void Excel::Costume_AbilityDic::GenerateTableParse() {
  for (auto& row : Values()) keyValuePairs[row.Costume_ID].push_back(&row);
}

auto Excel::Costume_AbilityDic::TryGetValue(int idx) const -> const Group* {
  auto found = keyValuePairs.find(idx);
  return found == keyValuePairs.end() ? nullptr : &found->second;
}
