/*
 * Computes the gold and the soul ratio of a wave by walking breakpoints, which must ascend because
 * both walks stop at the first one too far. Run gold starts from the gold of a main wave, so the
 * account's bonus is already in it.
 */
#include "game/tables/stages/StageIncome.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

TABLE(StageData_Gold)
TABLE(StageData_Gold_S2)
TABLE(StageData_Soul)
TABLE(StageData_Soul_S2)

namespace Excel {
namespace {

using Breakpoints = CustomDic<int, float>;

// Multiplies stretch by stretch. With 1.1 from wave 1 and 1.05 from wave 100, wave 102 takes one
// step of 1, 99 of 1.1 and two of 1.05.
BigIntegerExtend Grow(BigIntegerExtend gold, const Breakpoints& breakpoints, int stageID) {
  int wave = 0;
  float factor = 1;
  for (auto& [until, next] : breakpoints) {
    // A factor works only after its own wave, hence >=; the ratios below count from their wave on.
    if (until >= stageID) break;
    gold = Status_Unit::calculateByLevel(gold, factor, until - wave);
    wave = until, factor = next;
  }
  return Status_Unit::calculateByLevel(gold, factor, stageID - wave);
}

float Ratio(const Breakpoints& breakpoints, int stageID) {
  float ratio = 0;
  for (auto& [from, value] : breakpoints) {
    if (from > stageID) break;
    ratio = value;
  }
  return ratio;
}

}  // namespace

BigIntegerExtend StageData_GoldDic::GetDropGold(int stageID) const {
  BigIntegerExtend gold = SheetList::Inst->dic_CONST->GoldBaseValue;
  if (Account::Inst) {
    BigIntegerExtend pump = Account::Inst->AccountState[App::Enum::STATS::BasedGoldPumpByCharacterCount];
    if (pump > 0) gold *= 1 + pump;
  }
  return Grow(gold, *this, stageID);
}

BigIntegerExtend StageData_GoldDic::GetDropGoldRun(int stageID) const {
  int first = int(std::nearbyint(SheetList::Inst->dic_CONST->GoldBaseValue_S2));
  return Grow(GetDropGold(first), *SheetList::Inst->dic_StageData_Gold_S2, stageID);
}

float StageData_SoulDic::GetRatio(int stageID) const { return Ratio(*this, stageID); }
float StageData_SoulDic::GetRatioRun(int stageID) const {
  return Ratio(*SheetList::Inst->dic_StageData_Soul_S2, stageID);
}

}  // namespace Excel
