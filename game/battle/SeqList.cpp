/*
 * Turns lists of skill ids into pointers to their rows and hands these out in turn. The
 * constructors here filter their ids through KnownOf, so `skills` keeps the given order and
 * repeats, but no null. Current and GetSeq share SeqIndex, the place of the next skill.
 */
#include "game/battle/SeqList.h"

#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"

namespace {

std::vector<const Excel::Active*> KnownOf(const std::vector<int>& order, const auto& find) {
  std::vector<const Excel::Active*> skills;
  for (int id : order)
    if (const Excel::Active* skill = find(id)) skills.push_back(skill);
  return skills;
}

auto amongThese(const std::map<int, const Excel::Active*>& learned) {
  return [&learned](int number) {
    auto found = learned.find(number);
    return found == learned.end() ? nullptr : found->second;
  };
}

}  // namespace

SeqList::SeqList(const std::vector<int>& skillIds)
    : skills(KnownOf(skillIds, [](int id) { return Excel::SheetList::Inst->dic_Active->TryGetValue(id); })) {}

SeqList::SeqList(const std::map<int, const Excel::Active*>& Active, const Excel::Character& PlayerSheet)
    : skills(KnownOf(PlayerSheet.SkillSeq, amongThese(Active))) {}

SeqList::SeqList(const std::map<int, const Excel::Active*>& Active, const Excel::Monster& EnemySheet)
    : skills(KnownOf(EnemySheet.SkillSeq, amongThese(Active))) {}

const Excel::Active* SeqList::Current() {
  if (skills.empty()) return nullptr;
  const Excel::Active* skill = skills[SeqIndex];
  // After the last entry it starts again: with three skills the index goes 0, 1, 2, 0.
  SeqIndex = (SeqIndex + 1) % skills.size();
  return skill;
}

const Excel::Active* SeqList::GetSeq(int& currentIndex) {
  if (skills.empty()) return nullptr;
  if (currentIndex < 0 || std::size_t(currentIndex) >= skills.size()) currentIndex = 0;
  // Current reads the same index, so its next call returns this very skill before it moves on.
  SeqIndex = std::size_t(currentIndex);
  return skills[SeqIndex];
}
