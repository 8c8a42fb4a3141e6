/*
 * Ties each of three stats to its bonus stat and to the two Status_Unit methods that work it out,
 * and finds the name a stat is shown by.
 */
#include "game/characters/details/hero/GradeStats.h"

#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LocalizationUI.h"

using STATS = App::Enum::STATS;

// Entries follow the field order. The two methods differ in signature and cannot be swapped
// unnoticed; the two stats can.
const std::array<GradeStats, 3> GradeStats::All{{
    {STATS::ATK, STATS::ADDBONUS_ADK, &Status_Unit::Calc_LvGradeAtk, &Status_Unit::Final_ATK},
    {STATS::DEF, STATS::ADDBONUS_DEF, &Status_Unit::Calc_LvGradeDef, &Status_Unit::Final_Def},
    {STATS::HP, STATS::ADDBONUS_HP, &Status_Unit::Calc_LvGradeMaxHp, &Status_Unit::Final_MaxHp},
}};

std::string GradeStats::Name(STATS stat) {
  return LocalizationUI::GetUiText(Excel::LanguageDic::GetStatsName(App::Enum::STAT_TARGET::UNIT, stat, false));
}
