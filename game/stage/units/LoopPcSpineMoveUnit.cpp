/*
 * Runs a hero's leap, driven by the key events of his animation. The event skill_start opens the
 * dash, skill_end picks the goal and begins the flight, PlayNextAction moves him until he is near
 * enough for the hit, and hit_end closes it. While isEndSkill is false, the base class gets no new
 * animations, completions or steps. Death, a reset and other interruptions go through EndDash,
 * which puts the shared state back.
 */
#include "game/stage/units/LoopPcSpineMoveUnit.h"

#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"

namespace {

constexpr int toTheFoe = 1008, toTheTouchHero = 1009;
// The distance to strike from is measured along x. Two flights a second mean that a whole path
// takes half a second, however long it is.
constexpr float flyerHeight = 0.8f, strikesFrom = 2, flightsASecond = 2;

/// The parts of a skill that mean enemies.
bool meansEnemies(const AttackTarget& part) {
  auto whom = TARGET_INDICATOR(part.activeGroup->Target_Indicator);
  return whom == TARGET_INDICATOR::NONE || whom == TARGET_INDICATOR::ENEMY_SINGLE ||
         whom == TARGET_INDICATOR::ENEMY_ALL;
}

}  // namespace

bool LoopPcSpineMoveUnit::Leaps(int character) { return character == toTheFoe || character == toTheTouchHero; }

void LoopPcSpineMoveUnit::ChildInit() {
  isEndSkill = true;
  isFlying = false;
  LoopPcUnit::ChildInit();
}

void LoopPcSpineMoveUnit::PlayPart(E_Skill_Name part) {
  auto& clips = unit->Ani->Skills;
  isFlying = part == skill_idle;
  // Parts count from 1 and clips from 0, so part 2 plays clips[1]. A part without a clip plays
  // nothing, yet isFlying is set all the same.
  if (std::size_t(part) <= clips.size()) Play(UNIT_ANI::SKILL, {clips[std::size_t(part) - 1]});
  if (part == skill_end) SetLayer(BaseLayer());
}

// --- the flight ------------------------------------------------------------------------------------------------------

void LoopPcSpineMoveUnit::AniKeyEvent(std::string_view name) {
  bool isLeap = pSkill && pSkill->SkillNumber == 1;
  // Ordinary attacks are left to the base class. A dash under way stays here even if pSkill has
  // changed.
  if (!isLeap && isEndSkill) return LoopPcUnit::AniKeyEvent(name);
  if (name == "skill_start") {
    isEndSkill = false;
    // From here on the search and the strike use tmpSkill, not pSkill.
    tmpSkill = pSkill;
  } else if (name == "skill_end") {
    // After the dash has ended this event must not start another flight.
    if (!isEndSkill) {
      if (ChooseEnd())
        PlayPart(skill_idle);
      else
        EndDash(true);
    }
  } else if (name == "hit01" || name == "hit") {
    return Strike();
  } else if (name == "hit_end") {
    return EndDash(true);
  } else if (name == "attack_end" && tmpSkill && tmpSkill->IsSkill == 1) {
    GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_ATTACK_END);
    tmpSkill = nullptr;
  }
  LoopPcUnit::AniKeyEvent(name);
}

/// Where he flies; nowhere when nobody is left there.
bool LoopPcSpineMoveUnit::ChooseEnd() {
  if (!tmpSkill || !goUnit) return false;
  attackTargets = FindUnitTarget::FindTargetUnit(*this, tmpSkill);
  GameUnit* first = nullptr;
  for (AttackTarget& part : attackTargets) {
    // Each part that means enemies needs a living first target, or the flight is off; with several
    // such parts the last one sets the goal.
    if (!meansEnemies(part)) continue;
    first = part.targetList.empty() ? nullptr : part.targetList[0].get();
    if (!first || first->isDieUnit) return false;
  }
  if (!first) return false;
  endPos = first->TargetPosition;
  // Of a flyer only x is taken; y and z both become 0.8.
  if (first->unit->IsAirGround()) endPos = {endPos.x, flyerHeight, flyerHeight};
  // Replaces the goal only after the checks above, so this hero too needs a living enemy to leap.
  if (unit->Idx() == toTheTouchHero && TouchAttack::Ins) endPos = TouchAttack::Ins->TargetPosition;
  startPos = goUnit->worldPosition();
  lerpT = 0;
  return true;
}

void LoopPcSpineMoveUnit::PlayNextAction() {
  if (isEndSkill) return LoopPcUnit::PlayNextAction();
  // The inherited step is skipped during a dash, so the buffs are updated here.
  UpdateBuff();
  if (!isFlying || !goUnit) return;
  Vec3 at = startPos + (endPos - startPos) * std::min(lerpT, 1.f);
  goUnit->setWorldPosition(at);
  lerpT += StepSeconds() * flightsASecond;
  // From x 0 to 10 he strikes once x is past 8, after about 0.4 seconds. Playing the hit clears
  // isFlying, so this happens once a flight.
  if (std::abs(at.x - endPos.x) < strikesFrom || lerpT > 1) PlayPart(skill_hit);
}

void LoopPcSpineMoveUnit::Strike() {
  if (!tmpSkill) return;
  // Searched anew, since the targets found before the flight may have died or moved meanwhile.
  AttackTargets found = FindUnitTarget::FindTargetUnit(*this, tmpSkill);
  for (AttackTarget& part : found)
    if (part.activeGroup->InterfaceView == 1)
      Projectile::HitAtOnce(*this, *tmpSkill, part.targetList, *part.activeGroup, projectileParam());
}

// --- its end ---------------------------------------------------------------------------------------------------------

void LoopPcSpineMoveUnit::EndDash(bool tellsTouchPad) {
  // A second call returns here, so callers need not check for a dash, and the event below is not
  // sent twice.
  if (std::exchange(isEndSkill, true)) return;
  tmpSkill = nullptr;
  isFlying = false;
  lerpT = 0;
  // The flight moved only goUnit, so a local position of zero brings it back to its parent.
  if (goUnit) goUnit->setPosition({});
  if (tellsTouchPad) GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_ATTACK_END);
  if (!isDieUnit) PlayPart(skill_end);
  // PlayPart sets the layer as well, but it is not called for the dead.
  SetLayer(BaseLayer());
}

void LoopPcSpineMoveUnit::SetAni(UNIT_ANI ani, int idx, GameUnit* Target) {
  // Must come first: the next line would drop the death animation during a dash.
  if (ani == UNIT_ANI::DIE) EndDash(true);
  if (isEndSkill) LoopPcUnit::SetAni(ani, idx, Target);
}

// The parts of a leap follow each other by key events, so a finished clip must not make the base
// class choose the next one.
void LoopPcSpineMoveUnit::OnAniComplete(engine::PuppetEntry& track) {
  if (isEndSkill) LoopPcUnit::OnAniComplete(track);
}

void LoopPcSpineMoveUnit::ClearCurrentSkill() {
  LoopPcUnit::ClearCurrentSkill();
  EndDash(true);
}

void LoopPcSpineMoveUnit::ResetPC() {
  EndDash(false);
  LoopPcUnit::ResetPC();
}

void LoopPcSpineMoveUnit::SetHideUnit_ToCar() {
  // While a dash is open, SetAni ignores IDLE, so the dash has to end first.
  EndDash(false);
  SetState(UNIT_STATE::IDLE);
  SetAni(UNIT_ANI::IDLE);
  LoopPcUnit::SetHideUnit_ToCar();
}

void LoopPcSpineMoveUnit::PC_UNIT_END_SKILL_DARK_DISAPPEAR(GameEvent& ge) {
  LoopPcUnit::PC_UNIT_END_SKILL_DARK_DISAPPEAR(ge);
  if (!isEndSkill) SetLayer(engine::Layer::SkillUnit);  // he stays in front as long as he flies
}

void LoopPcSpineMoveUnit::CHARACTER_REPOSITION_SET(GameEvent& ge) {
  // Brings the figure back before the base class handles the new position.
  EndDash(true);
  LoopPcUnit::CHARACTER_REPOSITION_SET(ge);
}
