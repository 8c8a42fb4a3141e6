/*
 * Turns an ability's row into a text with its number, a grade name and the grade's colour. Show
 * takes the number from Number and the name from GradeName, and both can also be called without a
 * widget.
 */
#include "game/characters/details/abilities/AbilityLook.h"

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(AbilityLook);

/// As the game's own number first: a fraction of the machine makes 30.000001 of 30 %, and 31 of that.
int AbilityLook::Number(const Excel::AbilityPassiveList& row, bool isRoundedUp) {
  bool isWhole = row.AbilityType == 16 || row.AbilityType == 17 || row.AbilityType == 135;  // levels, grades and counts
  BigIntegerExtend value = row.AbilityApplied_Value;
  if (isWhole) return value.ToInt();
  value = value * 100;
  int cut = value.ToInt();
  // 0.071 becomes 7.1 and is cut to 7, or gives 8 when rounded up; 0.3 becomes 30, is not above
  // its cut and stays 30.
  return isRoundedUp && value > cut ? cut + 1 : cut;
}

std::string AbilityLook::GradeName(int grade) {
  constexpr const char* names[] = {"WEAPON_GRADE_Normal", "WEAPON_GRADE_High", "WEAPON_GRADE_Rare", "WEAPON_GRADE_Hero",
                                   "WEAPON_GRADE_Legend"};
  return grade >= 1 && grade <= 5 ? LocalizationUI::GetUiText(names[grade - 1]) : "";
}

void AbilityLook::Show(const Excel::AbilityPassiveList& row, bool isRoundedUp) {
  AbilityDesc->setText(FormatText(row.AbilityName.ToString(), Number(row, isRoundedUp)));
  // A grade outside 1 to 5 has no name or colour here. The description is already set by then,
  // while the label and the colours keep what they had.
  if (row.AbilityGrade < 1 || row.AbilityGrade > 5) return;
  const Color colors[] = {Grade_01, Grade_02, Grade_03, Grade_04, Grade_05};
  GradeLabel->setText(GradeName(row.AbilityGrade));
  GradeBgSpr->setColor(colors[row.AbilityGrade - 1]);
  AbilityDesc->setColor(colors[row.AbilityGrade - 1]);
}
