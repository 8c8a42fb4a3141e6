#include "game/combat/stats/Status_Calculator.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

BigIntegerExtend Status_Calculator::GetWeaponValue(int iLevel, int RealGrade, int transcendenceLv,
                                                   const Excel::ArmsPassive& row) {
  auto& known = row.worth;
  if (known.level == iLevel && known.realGrade == RealGrade && known.transcendence == transcendenceLv)
    return known.value;

  int extra = SheetList::Inst->dic_ArmsPassiveMultifly->TryGetValue(RealGrade, iLevel).value_or(0);
  int steps = std::max(iLevel + extra - row.OpenLevel, 0);
  BigIntegerExtend value = row.BaseValue;
  if (row.contains == 1)
    for (int i = 0; i < steps; i++) value *= row.UpgradeValue;  // one power would not be cut at each step
  else
    value += row.UpgradeValue * steps;

  auto* grade = SheetList::Inst->dic_ArmsLvUp->TryGetValue((RealGrade - 1) / 4 + 1);
  auto place = std::size_t(transcendenceLv);  // below 0 it lies beyond every list
  if (grade && place < std::min(grade->Lv_Cap.size(), grade->ADH_Par.size())) value *= grade->ADH_Par[place];

  known = {iLevel, RealGrade, transcendenceLv, value};
  return value;
}
