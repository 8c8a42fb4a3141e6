// Levels, grades and factors by which things grow: a gap ends the way there, and what the game cannot count exactly
// grows by another factor than the sheet says.
#include <cmath>

#include "game/tables/AccountLv.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/RunStages.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageIncome.h"
#include "tools/sheetpack/Checks.h"

namespace {

/// Big numbers keep four digits behind the point.
bool HasMoreThanFourDigits(double factor) {
  // Moves four digits before the point and looks at what is left behind it. 1.0375 becomes 10375
  // and passes; 1.00005 becomes 10000.5, is half a unit off and is refused. A float of 1.1 becomes
  // about 11000.0002, which the tolerance lets through.
  double scaled = factor * 10000;
  return std::abs(scaled - std::round(scaled)) > 0.02;  // a float is not exact, either
}

// The id is auto because most sheets name a row by its number, but CONST by the name of the
// constant.
void CheckFactor(const sheetpack::Refuse& refuse, const char* sheet, auto id, const char* column, double factor) {
  if (HasMoreThanFourDigits(factor))
    refuse(sheet, id, column, fmt::format("{} is a factor: only four digits behind the point count", factor));
}

/// Of texts that become big numbers. What is none counts as 0, and takes all there is to multiply.
void CheckNumber(const sheetpack::Refuse& refuse, const char* sheet, int id, const char* column,
                 std::string_view text) {
  // starts_with yields 0 or 1, so exactly one minus is cut off: -0.25 goes on as 0.25, while --1
  // keeps a minus and is refused. The fraction stays empty if there is no point.
  std::string_view digits = text.substr(text.starts_with('-')), fraction;
  // Splits at the first point only. 1.2.3 leaves 2.3 as its fraction, and the second point makes
  // that no number.
  if (auto point = digits.find('.'); point != digits.npos) {
    fraction = digits.substr(point + 1);
    digits = digits.substr(0, point);
  }
  // An empty part passes, as no character in it is wrong. That allows 5. with nothing behind the
  // point, and it is why empty digits need their own test below, which refuses .5 without its
  // zero.
  auto number = [](std::string_view part) {
    return std::ranges::all_of(part, [](char c) { return c >= '0' && c <= '9'; });
  };
  // Signs other than the minus, spaces and exponents are refused: 1e5 is no number here. Behind
  // the point the characters are counted, not the value, so 0.50000 is refused although 0.5
  // passes.
  if (digits.empty() || !number(digits) || !number(fraction))
    refuse(sheet, id, column, fmt::format("\"{}\" is no number", text));
  else if (fraction.size() > 4)
    refuse(sheet, id, column, fmt::format("{}: only four digits behind the point count", text));
}

}  // namespace

CHECK(growthIsExact) {
  // Heroes and monsters have the same three growth columns, so one generic lambda serves both
  // tables.
  auto units = [&](const char* sheet, const auto& table) {
    for (auto& [id, row] : table) {
      CheckFactor(refuse, sheet, id, "HP_inc", row.HP_inc);
      CheckFactor(refuse, sheet, id, "ATT_inc", row.ATT_inc);
      CheckFactor(refuse, sheet, id, "DEF_inc", row.DEF_inc);
    }
  };
  units("Character", *sheets.dic_Character);
  units("Monster", *sheets.dic_Monster);
  // These two tables map a wave straight to its factor, so there is no row to take a column from.
  for (auto& [wave, factor] : *sheets.dic_StageData_Gold) CheckFactor(refuse, "StageData_Gold", wave, "value", factor);
  for (auto& [wave, factor] : *sheets.dic_StageData_Gold_S2)
    CheckFactor(refuse, "StageData_Gold_S2", wave, "value", factor);
  CheckFactor(refuse, "CONST", "CHAR_GRADEUP_INC_PAR1", "value", sheets.dic_CONST->CHAR_GRADEUP_INC_PAR1);
  // Rows with contains at 0 are left out, here and for the relics below, so their steps may have
  // more digits.
  for (auto& [id, row] : *sheets.dic_PartyPassiveData)
    for (float step : row.ParameterAdd)
      if (row.contains) CheckFactor(refuse, "PartyPassiveData", id, "ParameterAdd", step);
  for (auto& [id, row] : *sheets.dic_RelicData)
    for (float step : row.Upgrade_Value)
      if (row.contains) CheckFactor(refuse, "RelicData", id, "Upgrade_Value", step);
}

CHECK(bigNumbersAreNumbers) {
  // For the stage sheets an empty cell is allowed. CheckNumber would refuse it, so it is kept away
  // from there.
  auto factor = [&](const char* sheet, int id, const char* column, const std::string& text) {
    if (!text.empty()) CheckNumber(refuse, sheet, id, column, text);
  };
  for (auto& [id, row] : *sheets.dic_ArmsPassive)
    for (auto& [column, list] :
         {std::pair("Base_Value", &row.Base_Value), std::pair("Upgrade_Value", &row.Upgrade_Value)}) {
      // Goes to CheckNumber directly and not through factor: an empty text is refused for weapons.
      CheckNumber(refuse, "ArmsPassive", id, column, (*list)[0]);
      // A comma separates entries, so [0,5] is the two numbers 0 and 5, and the passive would
      // count with 0.
      if (list->size() > 1) refuse("ArmsPassive", id, column, "only the first entry counts: write [0.5], not [0,5]");
    }
  for (auto& [id, row] : *sheets.dic_StageData_StatBonus) {
    factor("StageData_StatBonus", id, "HP_Multi", row.HP_Multi);
    factor("StageData_StatBonus", id, "HP_Div", row.HP_Div);
    factor("StageData_StatBonus", id, "ATK_Multi", row.ATK_Multi);
    factor("StageData_StatBonus", id, "ATK_Div", row.ATK_Div);
    factor("StageData_StatBonus", id, "DEF_Multi", row.DEF_Multi);
    factor("StageData_StatBonus", id, "DEF_Div", row.DEF_Div);
  }
  for (auto& [id, row] : *sheets.dic_StageData_AreaStat_S2) {
    factor("StageData_AreaStat_S2", id, "Atk", row.Atk);
    factor("StageData_AreaStat_S2", id, "Def", row.Def);
    factor("StageData_AreaStat_S2", id, "HP", row.HP);
  }
  for (auto& [id, row] : *sheets.dic_StageBossBuffData)
    factor("StageBossBuffData", id, "BossHP_Multi", row.BossHP_Multi);
}

CHECK(levelsHaveNoGap) {
  // Walks the keys in the order of the table and stops at the first that is not one more than the
  // last. With 1, 2 and 4 it refuses 4, where 3 belongs, and returns, since all later keys would
  // be off as well. It does not know how many levels there should be, so a table may end anywhere.
  auto ascends = [&](const char* sheet, const char* column, const auto& table, int first) {
    int expected = first;
    for (int level : table.Keys()) {
      if (level != expected) {
        refuse(sheet, level, column, fmt::format("comes where {} belongs: the way ends there", expected));
        return;
      }
      expected++;
    }
  };
  ascends("CharLvUp", "lv", *sheets.dic_CharLvUp, 1);
  ascends("Reborn", "Grade", *sheets.dic_Reborn, 2);  // every hero begins with the first grade
  ascends("AccountLv", "AccountLevel", *sheets.dic_AccountLv, 1);
  for (auto& [level, row] : *sheets.dic_CharLvUp) {
    // Holds for the last row too: if the sheet ends with level 200, its nextLv must still be 201.
    if (row.nextLv != level + 1) refuse("CharLvUp", level, "nextLv", fmt::format("must be {}", level + 1));
    if (row.needGold < 1) refuse("CharLvUp", level, "needGold", "the level would be a gift");
  }
  for (auto& [grade, row] : *sheets.dic_Reborn)
    if (row.Cost < 1) refuse("Reborn", grade, "Cost", "the grade would be a gift");
}
