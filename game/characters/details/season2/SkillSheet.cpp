/*
 * Fills the sheet of one skill at a given level from its table row, and offers the rank crown as a
 * static helper that needs no sheet.
 */
#include "game/characters/details/season2/SkillSheet.h"

#include "game/characters/details/skills/SkillTexts.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/tables/heroes/Actives.h"

REGISTER_COMPONENT(SkillSheet);

// Below grade 4 the sprite is only hidden and keeps its old picture. Grade 5 gets the first icon,
// any other grade from 4 up the second.
void SkillSheet::ShowRank(Sprite& sprite, int grade) {
  sprite.node().setActive(grade >= 4);
  if (grade >= 4) sprite.setPicture("Atlas/Common", grade == 5 ? "Icon_Skill_Rank01" : "Icon_Skill_Rank02");
}

void SkillSheet::Show(const Excel::Active& row, int level) {
  MyExtensions::SetNewImg(*SkillIcon, "Atlas/skill", row.SkillIcon);
  ShowRank(*SkillGrade, row.Grade);
  SkillLevel->setText(std::to_string(level));
  SkillLevel->setColor(GameManager::ActiveGradeColor(row.Grade, "#FFFFFFFF"));
  SkillName->setText(row.Name);
  SkillDesc->setText(SkillTexts::Description(row, level));
  SkillStatName->setText(row.SkillTypeDesc);
  SkillStatVal->setText(SkillTexts::Value(row, level));
}
