/*
 * Counts what a skill waits for, decides whether it may be used and runs its rest down.
 * SetCondition raises the counts up to thresholds taken from the row and the hero's level,
 * CanUseSkill compares them, and UseSkill clears them and starts the rest. Until TickCooldownTime
 * has brought that rest to zero, nothing more is counted. The thresholds are worked out at each
 * call, so a new level counts at once.
 */
#include "game/run/skills/TouchSkill.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

namespace {

/// Skills with rules of their own, by their number or id.
enum Restless { block = 23, restsLess = 24 };
// These are compared with the skill's id, the two in the enum above with the SkillNumber of its
// row.
constexpr int blowsInARow[] = {303001, 304101}, kills[] = {304001, 304301}, wellOiled = 303901;

bool IsOneOf(int number, auto& list) { return std::ranges::count(list, number) > 0; }

/// With what the level adds, in whole steps: half a step goes to the even neighbour.
template <class T>
T Grown(T first, float perLevel, int level) {
  // Only the part that the level adds is rounded: 0.5 a level makes 1.5 at level 4, and so adds 2.
  return first + T(std::nearbyint(perLevel * float(std::max(0, level - 1))));
}

}  // namespace

Character* TouchSkill::TouchHero() {
  return Account::isSetInst() && Account::Inst->characters
             ? Account::Inst->characters->TryGetValue(Excel::CharacterDic::TouchAttackIdx)
             : nullptr;
}

void TouchSkill::Fields(StoredFields& stored) {
  // lastAtkTarget is not among the stored fields, so a row of blows that was cut short by a
  // restart begins again at 1.
  stored("_ct", cooldownTime);
  stored("_hv", hitValue);
  stored("_bhv", beHitValue);
  stored("_kc", killCount);
  stored("_bc", BlockCount);
}

// --- What it takes ---------------------------------------------------------------------------------------------------

const Excel::Active* TouchSkill::active() const { return Excel::SheetList::Inst->dic_Active->TryGetValue(id); }

int TouchSkill::Level() const {
  Character* hero = TouchHero();
  return hero ? hero->GetActiveSkillLevel(id) : 0;
}

int TouchSkill::GetMaxHitValue() const {
  auto* row = active();
  int level = row ? Level() : 0;
  // A skill not learned has a threshold of 0, which CanUseSkill takes as met and CanCallAutoSkill
  // as no waiting for blows.
  return level > 0 ? Grown(row->SkillActiveCount_MainChar, row->SkillActiveCount_MainChar_Lv, level) : 0;
}

int TouchSkill::GetMaxBeHitValue() const {
  auto* row = active();
  int level = row ? Level() : 0;
  return level > 0 ? Grown(row->SkillActiveCount_MainChar_Hit, row->SkillActiveCount_MainChar_Hit_Lv, level) : 0;
}

float TouchSkill::GetHPRatio() const {
  auto* row = active();
  int level = row ? Level() : 0;
  return level > 0 ? Grown(row->SkillCast_HPRate, row->SkillCast_HPRate_Lv, level) : 0;
}

float TouchSkill::Cooltime() const {
  auto* row = active();
  return row ? float(row->Cooltime) + row->Cooltime_Lv * float(std::max(0, Level() - 1)) : 0;
}

bool TouchSkill::CanUseSkill() const {
  auto* row = active();
  if (!row || row->SkillNumber == restsLess || cooldownTime > 0) return false;
  // The blocking skill needs no counts and no low HP, just the end of its rest.
  if (row->SkillNumber == block) return true;
  if (hitValue < GetMaxHitValue() || beHitValue < GetMaxBeHitValue()) return false;
  const TouchAttack* hero = TouchAttack::Ins.get();
  // A rate of 0 in the row means no condition on HP. Without a hero on the field, or with a MaxHP
  // of 0, the condition is passed over.
  return row->SkillCast_HPRate == 0 || !hero || hero->MaxHP() == 0 || hero->HpShare() <= GetHPRatio();
}

// --- What happens to it ----------------------------------------------------------------------------------------------

void TouchSkill::SetCondition(TouchSkillCondition condition, std::uint64_t value) {
  if (!active() || cooldownTime > 0) return;
  bool countsKills = IsOneOf(id, kills);
  if (condition == TouchSkillCondition::BEHIT) {
    if (beHitValue >= GetMaxBeHitValue()) return;
    beHitValue++;
  } else {
    // Skills in the kills list take KILLCOUNT alone, the others HIT alone. A full count returns
    // here too, so a change of target no longer sets it back.
    if (countsKills != (condition == TouchSkillCondition::KILLCOUNT) || hitValue >= GetMaxHitValue()) return;
    // The exchange remembers the new target and is reached only by skills that want blows in a
    // row. Monsters 1, 1, 2 make the counts 1, 2, 1.
    bool isOther = !countsKills && IsOneOf(id, blowsInARow) && std::exchange(lastAtkTarget, value) != value;
    hitValue = isOther ? 1 : hitValue + 1;
  }
  FireBaseStorageControl::UpdateFlagSet();
}

void TouchSkill::UseSkill(float customCooltime) {
  auto* row = active();
  if (!row) return;
  cooldownTime += customCooltime == 0 ? float(row->Cooltime) : customCooltime;
  // The discount falls on the sum, so on what was left of the old rest as well: 4 + 20 seconds
  // less a tenth are 21.6.
  cooldownTime *= 1 - GetDecreaseCooldown();
  hitValue = beHitValue = killCount = 0;
  lastAtkTarget = 0;
}

/// What one skill takes off all of them while he has it with him.
float TouchSkill::GetDecreaseCooldown() {
  Character* hero = TouchHero();
  if (GameManager::Mode != SceneList::Scenario_Run || !hero) return 0;
  auto* row = Excel::SheetList::Inst->dic_Active->TryGetValue(wellOiled);
  int level = hero->GetActiveSkillLevel(wellOiled);
  bool isWithHim = std::ranges::any_of(hero->s2EquipSkill, [](auto& slot) { return slot.second == wellOiled; });
  return row && level > 0 && isWithHim ? row->SkillBasePercent + row->Value_Level * float(level - 1) : 0;
}

void TouchSkill::TickCooldownTime(float deltaTime) {
  // Held at zero, so a long frame leaves no credit against the next rest.
  cooldownTime = std::max(cooldownTime - deltaTime, 0.f);
  FireBaseStorageControl::UpdateFlagSet();
}

// --- Who fires it ----------------------------------------------------------------------------------------------------

bool TouchSkill::CanCallAutoSkill() const {
  constexpr int firedByItself[] = {18, 19, 27};
  auto* row = active();
  // A skill that waits for blows is turned away here even when its count is full.
  return row && row->SkillActivePasiveType == 1 && GetMaxHitValue() == 0 && GetMaxBeHitValue() == 0 &&
         !IsOneOf(row->SkillNumber, firedByItself);
}

bool TouchSkill::IsCallSpecial() const {
  constexpr int special[] = {16, 18, 19, 25, 27, 28, 29};
  auto* row = active();
  return row && IsOneOf(row->SkillNumber, special);
}
