#pragma once
// What the monsters of a wave leave: gold, and a share of it as soul. Both follow breakpoints, which ascend in the
// sheet.
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// The factor by which gold grows from wave to wave after the key's wave, up to the next key.
class StageData_GoldDic : public CustomDic<int, float> {
 public:
  BigIntegerExtend GetDropGold(int stageID) const;     ///< of the whole wave
  BigIntegerExtend GetDropGoldRun(int stageID) const;  ///< begins with that of a wave of the main stages
};
class StageData_Gold_S2Dic : public CustomDic<int, float> {};

/// How much soul there is for each gold, from the key's wave on.
class StageData_SoulDic : public CustomDic<int, float> {
 public:
  float GetRatio(int stageID) const;
  float GetRatioRun(int stageID) const;
};
class StageData_Soul_S2Dic : public CustomDic<int, float> {};

}  // namespace Excel
