/*
 * Links passives to their heroes, effects and prices after loading, and works out the value and
 * the next price of a party passive. DataParsing looks rows up in the other tables, so those must
 * be filled first. It appends pointers to table rows, so a second run on the same table would
 * double the lists.
 */
#include "game/tables/heroes/Passives.h"

#include "game/combat/stats/Status_Unit.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

TABLE(Passive)
TABLE(PartyPassive)
TABLE(PartyPassiveData)
TABLE(PartyPassiveLvUp)

namespace Excel {

void PassiveDic::DataParsing(const SheetList& inst) {
  // A passive of an unknown character stays in the table but gets no place in a list.
  for (auto& row : Values())
    if (inst.dic_Character->ContainsKey(row.charIdx)) PassiveList[row.charIdx].push_back(&row);
  for (auto& [character, list] : PassiveList)
    std::ranges::sort(list, {}, [](auto* row) { return std::tuple(row->OpenGrade, row->MaxLevel, row->ID); });
}

float PartyPassiveData::GetParameter(int level) const {
  float value = ParameterBase;
  int left = level;
  // Each segment takes as many of the remaining steps as it covers. Base 10 with sizes 3, 2 and
  // additions 1.5, 2 gives 13 after two steps and 15 after three; past the last segment the value
  // stays.
  for (std::size_t i = 0; i < ParameterValue.size() && left > 0; i++) {
    int steps = std::min(left, ParameterValue[i] - 1);
    float step = ParameterAdd[i];
    value = contains ? value * Status_Unit::GetPow(step, steps).ToFloat() : value + step * float(steps);
    left -= steps;
  }
  return value;
}

void PartyPassive::SetPassiveData(const SheetList& inst) {
  for (int id : PassiveDataIndex)
    if (auto* data = inst.dic_PartyPassiveData->TryGetValue(id)) PassiveData.push_back(data);
  for (auto& row : inst.dic_PartyPassiveLvUp->Values())
    if (row.GroupID == LevelUpGroup) PassiveLVUp.push_back(&row);
  std::ranges::sort(PassiveLVUp, {}, &PartyPassiveLvUp::SkillLvUp);
}

const PartyPassiveLvUp* PartyPassive::GetCost(int level) const {
  int next = level + 1;
  // Besides MaxLevel, the number of price rows ends the way: with three rows there is no step up
  // from level 3.
  if (next > MaxLevel || next > int(PassiveLVUp.size())) return nullptr;
  auto found = std::ranges::find(PassiveLVUp, next, &PartyPassiveLvUp::SkillLvUp);
  return found == PassiveLVUp.end() ? nullptr : *found;
}

void PartyPassiveDic::DataParsing(const SheetList& inst) {
  AllKeyList.assign(Keys().begin(), Keys().end());
  // Higher Sorting comes first, hence the minus; the ID settles ties.
  std::ranges::sort(AllKeyList, {}, [this](int id) {
    const PartyPassive& row = (*this)[id];
    return std::tuple(-row.Sorting, row.OpenGrade, id);
  });
  for (PartyPassive& row : Rows()) {
    row.SetPassiveData(inst);
    if (row.Sorting == 1) TopKeyList.push_back(row.ID);
  }
  std::ranges::copy_if(AllKeyList, std::back_inserter(ScrollKeyList),
                       [this](int id) { return (*this)[id].Sorting != 1; });
}

}  // namespace Excel
