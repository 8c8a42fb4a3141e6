/*
 * Gives a hero his starting skills from the sheets. It runs for new and for loaded heroes, and
 * try_emplace leaves a skill he already has at its level.
 */
#include "game/characters/collections/heroes/SkillHaveList.h"

#include "game/characters/collections/heroes/Character.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/sheets/SheetList.h"

void SkillHaveList::SetCharacterSkillSet(Character& character, const Excel::Character& desc) {
  auto& sheets = *Excel::SheetList::Inst;
  // Skills with a SkillActivePasiveType start at 0, the others at IsSkill.
  for (int id : desc.skill)
    if (auto* row = sheets.dic_Active->TryGetValue(id))
      character.active.try_emplace(std::to_string(id), row->SkillActivePasiveType != 0 ? 0 : row->IsSkill);
  for (auto& row : sheets.dic_Passive->Values())
    if (row.charIdx == character.ID && row.OpenGrade == 0) character.passive.try_emplace(std::to_string(row.ID), 1);
}
