#pragma once
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

struct Monster {
  COLUMNS((int, ID), (LocalizeString, Name), (float, Height), (float, Width), (int, Air_Ground), (float, YPosChase),
          (int, Type1), (int, Type2), (int, Area), (int, Ani), (std::vector<int>, DamagedEffect),
          (std::vector<int>, skill), (std::vector<int>, SkillSeq), (float, HP), (float, ATK), (float, DEF),
          (float, CRIT), (float, CPOW), (float, HIT), (float, DOD), (float, ATTSPEED), (float, MOVSPD), (float, HP_inc),
          (float, ATT_inc), (float, DEF_inc), (int, HIT_inc_start_Lv), (float, HIT_inc), (float, DOD_inc),
          (float, break_rate), (float, break_rate_inc), (float, break_time), (float, break_time_inc),
          (int, GoldAppear_Min), (int, GoldAppear_Max), (int, isBoss))

  BigIntegerExtend HPAmount, ATKAmount, DEFAmount;  ///< HP, ATK and DEF as what stats count in

  bool IsAirGround() const { return Air_Ground == 2; }  ///< it flies
  bool IsBoss() const { return isBoss == 2; }
};
class MonsterDic : public CustomDic<int, Monster> {
  void GenerateTableParse() override {
    for (Monster& row : Rows()) row.HPAmount = row.HP, row.ATKAmount = row.ATK, row.DEFAmount = row.DEF;
  }
};

/// Monsters that come together. POS holds, slot by slot, the number of the point at which each appears; a slot with the
/// monster 0 is empty.
struct LevelDesign {
  COLUMNS((int, LevelID), (std::vector<int>, ID), (std::vector<int>, POS))
};
class LevelDesignDic : public CustomDic<int, LevelDesign> {};

}  // namespace Excel
