/*
 * Lets the touch hero walk to the right until something holds him up, and leaves the fighting
 * itself to TouchAttack. Each frame sorts out the state first: an idle hero walks or turns to a
 * target, a moving one gives up a target that has left the view, and a skill without enemies is
 * dropped. All distances are measured along x from TargetPosition, so each step must keep it up to
 * date.
 */
#include "game/battle/march/LeadingTouchHero.h"

#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/heroes/Actives.h"

// --- Whom he sees ----------------------------------------------------------------------------------------------------

bool LeadingTouchHero::IsWithin(float reach, bool newcomersCount) const {
  // Monsters on both sides count, the dead and flyers do not. With newcomersCount, those who
  // cannot be attacked yet count as well.
  for (GameUnit& monster : manager->ctrlList.GetUnit(AttackGroup()))
    if (std::abs(monster.TargetPosition.x - TargetPosition.x) <= reach && !monster.isDieUnit &&
        !monster.Data().IsAirGround() && (newcomersCount || monster.CanAttacked()))
      return true;
  return false;
}

// Without a skill at hand the whole width of the camera is his reach.
bool LeadingTouchHero::CanAttackMelee() const { return IsWithin(pSkill ? Reach() : manager->cameraWidth, false); }

bool LeadingTouchHero::CheckRange() const {
  const auto& combo = unit->SkillSeq.SkillSeq();
  const Excel::Active* first = combo.empty() ? nullptr : combo[0];
  // Newcomers count here, so he stops in front of them before he can strike them, and does not run
  // into them meanwhile. An empty combo or a blow without groups holds nobody up.
  return first && !first->Group().empty() && IsWithin(first->Group()[0]->Distance + unit->addDistance(), true);
}

bool LeadingTouchHero::IsHeldUp() const { return CanAttackMelee() || CheckRange() || IsEnemyInCamera(false); }

/// A skill hits flyers, a blow does not.
bool LeadingTouchHero::CanChoose(const GameUnit& monster) const {
  bool skill = pSkill && pSkill->IsSkill == 1;
  return monster.CanAttacked() && (skill || !monster.Data().IsAirGround());
}

bool LeadingTouchHero::TouchAttackCall(Vec3 position, bool ForceCall, bool autoAttack, bool isRealTouch) {
  return manager->State == STAGE_STATE::BATTLE &&
         TouchAttack::TouchAttackCall(position, ForceCall, autoAttack, isRealTouch);
}

// --- The frame -------------------------------------------------------------------------------------------------------

void LeadingTouchHero::PlayNextAction() {
  if (isRaidIdle || _state == UNIT_STATE::RAID_ENTER || unit->Buffs.isStun) return TouchAttack::PlayNextAction();
  BaseUnit::PlayNextAction();
  if (manager->State == STAGE_STATE::IDLE) {  // he runs, and the field comes to him
    Face(true);
    SetAni(UNIT_ANI::RUN);
    MoveSpawObj();
    return UpdateBuff();
  }
  if (manager->State != STAGE_STATE::BATTLE && !IsDriving()) return SetAni(UNIT_ANI::IDLE);
  switch (_state) {
    case UNIT_STATE::IDLE:
      CheckAttackSeq();
      // If he is held up but nobody can be attacked yet, neither line applies and he stays where
      // he is.
      if (TargetPosition.x < WalksTo() && !IsHeldUp()) return GoOn();
      if (CanAttackMelee()) MoveToTarget();
      break;
    case UNIT_STATE::MOVE: {
      // A target that is gone or out of the picture is not chased: he is idle again, and the next
      // frame decides anew.
      GameUnit* target = TouchAttackTarget.get();
      bool isInView = target && std::abs(manager->cameraPosition.x - target->TargetPosition.x) < manager->cameraWidth;
      if (isInView) break;
      setBaseState(UNIT_STATE::IDLE);
      return UpdateBuff();
    }
    case UNIT_STATE::ATTACK_ING:
      // Only a skill is broken off; an ordinary blow runs on even when nobody is left.
      if (pSkill && pSkill->IsSkill == 1 && !IsEnemyInCamera(true)) DropSkill();
      break;
    case UNIT_STATE::SPAWN_MOVE:
      Face(true);
      if (manager->State != STAGE_STATE::BATTLE) return SetAni(UNIT_ANI::IDLE);  // the time is up: he lets go
      break;
    default:
      break;
  }
  TouchAttack::PlayNextAction();
}

void LeadingTouchHero::GoOn() {
  Face(true);
  SetAni(UNIT_ANI::RUN);
  MoveTranslate(unit->Final_MOVSPD() * StepSeconds(), 0);
  // The next range check starts from here; a stale position would let him walk too far.
  TargetPosition = MainTF().position();
  UpdateBuff();
}

/// Nobody is left whom it could hit.
void LeadingTouchHero::DropSkill() {
  SkillEnd();
  SetState(UNIT_STATE::IDLE);
  ClearCurrentSkill();
  // Sent last, when the state and the skill have already been reset, so that listeners find him
  // done.
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_ATTACK_END);
}

// --- Coming and going ------------------------------------------------------------------------------------------------

/// His HP are full whenever his stats are worked out, from the first time on.
void LeadingTouchHero::ResetValue() {
  TouchAttack::ResetValue();
  FirstCallHpSet = true;
}

void LeadingTouchHero::SetState(UNIT_STATE value) {
  float gauge = autoSkillGauge;
  TouchAttack::SetState(value);  // the end of a blow fills it
  // Only the way to his place brings the old gauge back; in other states whatever the base class
  // made of it holds.
  if (value == UNIT_STATE::SPAWN_MOVE) autoSkillGauge = gauge;
}

void LeadingTouchHero::MoveSpawObj() {
  if (_state != UNIT_STATE::HIDE_MOVE) return TouchAttack::MoveSpawObj();
  AppUnitPc::MoveTranslate();
  // He is idle again only when nothing is left of the way in either direction.
  if (spawnMoveX == 0 && spawnMoveY == 0) setBaseState(UNIT_STATE::IDLE);
}

void LeadingTouchHero::CallHideMove() {
  constexpr float farAway = 100;
  TouchAttack::CallHideMove();
  // Set after the base call, so that this goal is the one that holds.
  SpawnMove.x = TargetPosition.x + farAway;
}
