/*
 * Keeps a TouchSkill for each id that was stored or asked for, and turns them into a map of id
 * texts and back. TryGetTouchSkill adds a missing entry if the touch hero has learned the skill.
 * The skill that blocks critical blows is sought among his equipped ones at each call, so a change
 * of equipment counts at once. Ask CanBlockCritAtk before BlockCrit, which looks neither at the
 * mode nor at a running rest.
 */
#include "game/run/skills/Season2SkillCooltimeControl.h"

#include <charconv>
#include <cmath>

#include "game/characters/collections/heroes/Character.h"
#include "game/core/GameManager.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"

namespace {

constexpr int blockNumber = 23;  // the number of the skill

/// 0 when it is none.
int IdOf(const std::string& key) {
  int id = 0;
  const char* end = key.data() + key.size();
  // The whole key must be a number: "12x" gives 0. So does one too large for an int, as from_chars
  // then leaves id untouched.
  return std::from_chars(key.data(), end, id).ptr == end ? id : 0;
}

float BlocksOf(const Excel::Active& skill, int level) {
  return skill.SkillBasePercent + skill.Value_Level * float(std::max(0, level - 1));
}

}  // namespace

Season2SkillCooltimeControl::Season2SkillCooltimeControl(std::string key, const engine::Map& userData)
    : Season2SkillCooltimeControl(std::move(key)) {
  for (auto& [name, stored] : userData)
    if (int id = IdOf(name)) {
      // A value that is no map still makes an entry, with nothing counted and no rest.
      TouchSkill& skill = skillDic.try_emplace(id, id).first->second;
      if (stored.isMap()) StoredFields::Read(stored.map(), skill);
    }
}

engine::Map Season2SkillCooltimeControl::GetAllData() {
  engine::Map all;
  for (auto& [id, skill] : skillDic) all.set(std::to_string(id), StoredFields::Write(skill));
  return all;
}

void Season2SkillCooltimeControl::Initialize() {
  if (Character* hero = TouchSkill::TouchHero())
    for (auto& [key, level] : hero->active)
      if (int id = IdOf(key)) skillDic.try_emplace(id, id);
}

TouchSkill* Season2SkillCooltimeControl::TryGetTouchSkill(int skillIdx) {
  // A known skill is returned without asking the hero, so stored ones are found before there is an
  // account.
  if (TouchSkill* known = skillDic.TryGetValue(skillIdx)) return known;
  Character* hero = TouchSkill::TouchHero();
  if (!hero) return nullptr;
  if (hero->active.contains(std::to_string(skillIdx))) return &skillDic.try_emplace(skillIdx, skillIdx).first->second;
  log::error("\"{}\"는 터치 영웅에게 없습니다.", skillIdx);
  return nullptr;
}

void Season2SkillCooltimeControl::SetSkillCooltime(int skillIdx) {
  if (TouchSkill* skill = TryGetTouchSkill(skillIdx)) skill->UseSkill(skill->Cooltime());
}

// --- Blocking critical blows -----------------------------------------------------------------------------------------

int Season2SkillCooltimeControl::Blocker() const {
  if (Character* hero = TouchSkill::TouchHero())
    for (auto& [slot, id] : hero->s2EquipSkill)
      if (auto* row = Excel::SheetList::Inst->dic_Active->TryGetValue(id); row && row->SkillNumber == blockNumber)
        return id;
  return 0;
}

bool Season2SkillCooltimeControl::CanBlockCritAtk() const {
  // This look adds no entry: a blocker that is not in skillDic yet blocks nothing.
  const TouchSkill* skill = GameManager::Mode == SceneList::Scenario_Run ? skillDic.TryGetValue(Blocker()) : nullptr;
  return skill && skill->cooldownTime <= 0;
}

void Season2SkillCooltimeControl::BlockCrit() {
  int id = Blocker();
  TouchSkill* skill = id ? TryGetTouchSkill(id) : nullptr;
  // The blow is counted before the comparison, so with a limit of 3 the third block starts the
  // rest.
  if (!skill || ++skill->BlockCount < BlocksOf(*skill->active(), skill->Level())) return;
  skill->UseSkill(skill->Cooltime());
  // UseSkill leaves this count alone, so it is cleared here.
  skill->BlockCount = 0;
}

int Season2SkillCooltimeControl::MaxCritBlockCount() const {
  const TouchSkill* skill = skillDic.TryGetValue(Blocker());
  return skill ? int(std::nearbyint(BlocksOf(*skill->active(), skill->Level()))) : 0;
}
