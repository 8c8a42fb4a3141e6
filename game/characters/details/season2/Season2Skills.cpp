/*
 * Picks a hero's skills out of his active entries and answers what can be equipped. Nothing is
 * stored here: each call reads the hero and the skill table again.
 */
#include "game/characters/details/season2/Season2Skills.h"

#include "game/core/text/NJson.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

std::vector<Season2Skills::One> Season2Skills::Of(const Character& hero) {
  std::vector<One> all;
  for (auto& [key, level] : hero.active) {
    int id = 0;
    // The keys are texts; one that does not read as a number is passed over.
    auto* row = NJson::FromValue(engine::Value(key), id) ? SheetList::Inst->dic_Active->TryGetValue(id) : nullptr;
    if (row && row->IsSkill == 1) all.push_back({row, level});
  }
  // Grade skills come first, by opening grade, then the others; equal ones keep their order.
  std::ranges::stable_sort(
      all, {}, [](const One& one) { return std::pair(one.row->SkillActivePasiveType != 0, one.row->OpenGrade); });
  return all;
}

const Excel::Active* Season2Skills::Find(const Character& hero, int skill) {
  auto* row = SheetList::Inst->dic_Active->TryGetValue(skill);
  return row && row->IsSkill == 1 && hero.active.contains(std::to_string(skill)) ? row : nullptr;
}

bool Season2Skills::CanEquip(const Character& hero, const Excel::Active& row) {
  // Grade skills also need the grade, even when they have a level.
  return hero.GetActiveSkillLevel(row.ID) > 0 && (row.SkillActivePasiveType != 0 || hero.Grade() >= row.OpenGrade);
}

bool Season2Skills::IsOneAtHome(const Character& hero) {
  // True once a skill could be equipped but lies in no slot.
  return std::ranges::any_of(Of(hero), [&](const One& skill) {
    auto isIt = [&](auto& slot) { return slot.second == skill.row->ID; };
    return CanEquip(hero, *skill.row) && std::ranges::none_of(hero.s2EquipSkill, isIt);
  });
}
