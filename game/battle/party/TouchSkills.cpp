// The touch hero's charged skills.
#include <cmath>

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/run/skills/Season2SkillCooltimeControl.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"

namespace {

/// Skills with rules of their own, by SkillNumber.
enum Number { changesShots = 4, dash = 6, throwsAll = 13, jump = 17, buffsAndStrikes = 19 };
constexpr int buffKind = 2;  // SkillActivePasiveType

bool isInstant(int number) { return number == 5 || number == 18 || number == 25 || number == 27 || number == 28; }

void startCooldown(const Excel::Active& skill) {
  if (Account::isSetInst()) Account::Inst->s2CooltimeManager->SetSkillCooltime(skill.ID);
}

// Within jumpReach a jump lands and a dash ends. The pause is in seconds, since StepSeconds is
// taken off it.
constexpr float jumpReach = 3, jumpPause = 0.25f;
constexpr int jumps = 3;

}  // namespace

void TouchAttack::Tell(bool success, int skillIdx) {
  GameEvent ge(success ? GameEventType::PC_UNIT_USE_SKILL_SUCESS : GameEventType::PC_UNIT_USE_SKILL_FAIL, true);
  ge.Write(skillIdx);
  if (!success) ge.Write({int(Excel::LanguageEnum::UI_CharacterState_Skill_Fail_02), 0});
  manager->GameEventTypeAddQue(std::move(ge));
}

// A pure buff and an instant skill are done within this call. Number 19 buffs him first and then
// goes on like the rest, which arm him and start a clip, a jump or a dash. AutoActionSkill must be
// set before BuffHimself, Arm and ChargeAttackCall, because they read it.
void TouchAttack::StartChargingAttack(int skillIdx) {
  // A plain blow may be cut short, so ATTACK_ING counts as free; a charged skill still running is
  // caught below by pSkill->IsSkill.
  bool free = _state == UNIT_STATE::IDLE || _state == UNIT_STATE::MOVE || _state == UNIT_STATE::ATTACK_ING;
  const Excel::Active* skill = Excel::SheetList::Inst->dic_Active->TryGetValue(skillIdx);
  bool changed = unit->Buffs.isChangeProjectile;
  if (!free || isDieUnit || isRaidIdle || unit->Buffs.isStun || (pSkill && pSkill->IsSkill != 0) || !skill ||
      (changed && (skill->SkillNumber == throwsAll || skill->SkillNumber == changesShots)))
    return Tell(false, skillIdx);
  AutoActionSkill = skill;
  int number = skill->SkillNumber;
  auto fails = [&] {
    ActiveAutoSkillAction.reset();
    Tell(false, skillIdx);
  };

  if (skill->SkillActivePasiveType == buffKind) {
    BuffHimself(FindUnitTarget::FindTargetUnit(*this, skill));
    CreateEffectActiveinPassive(skill->Active_Effect_Prefab);
    startCooldown(*skill);
    return Tell(true, skillIdx);
  }
  if (skill->Group().empty() || !IsEnemyInCamera(true)) return fails();

  if (isInstant(number)) {
    // Parts without targets are passed over, and one part that finds somebody is enough. If none
    // does, the skill fails before its cooldown starts.
    bool fired = false;
    for (AttackTarget& part : FindUnitTarget::FindTargetUnit(*this, skill)) {
      if (part.targetList.empty()) continue;
      Projectile::CreateProjectile(*this, *skill, part.targetList, part.activeGroup, projectileParam());
      fired = true;
    }
    if (!fired) return fails();
    CreateEffectActiveinPassive(skill->Active_Effect_Prefab);
    SetAni(UNIT_ANI::IDLE);
    Arm();
    startCooldown(*skill);
    UpdateBuff();
    ClearCurrentSkill();
    SetWidthThresholdEnd(false);
    return Tell(true, skillIdx);
  }
  // The buff needs somebody found as well; with nobody, the skill fails before its cooldown
  // starts.
  if (number == buffsAndStrikes) {
    if (!BuffHimself(FindUnitTarget::FindTargetUnit(*this, skill))) return fails();
    startCooldown(*skill);
    UpdateBuff();
  }
  SetAni(UNIT_ANI::IDLE);
  aniNow = UNIT_ANI::IDLE;
  Arm();
  if (!ChargeAttackCall()) {
    ClearCurrentSkill();
    SetWidthThresholdEnd(false);
    return Tell(false, skillIdx);
  }
  // By now the skill's clip has been set, so its length can be looked up by aniName.
  TimeByClip();
  CreateEffectActiveinPassive(skill->Active_Effect_Prefab);
  Tell(true, skillIdx);
}

void TouchAttack::Arm() {
  // One second holds only until TimeByClip finds the length of the clip; a clip without a known
  // length keeps it.
  ActiveAutoSkillAction = 1.f;
  pSkill = AutoActionSkill;
  attackSeqIndex = 0;
  AimAtTarget();
  SetWidthThresholdEnd(true);
}

void TouchAttack::TimeByClip() {
  auto known = marks ? marks->length.find(aniName) : decltype(marks->length.end()){};
  if (!marks || known == marks->length.end()) return;
  ActiveAutoSkillMaxTime = known->second;
  ActiveAutoSkillAction = known->second;
}

/// With the buffs of the skill's shots, one for each part that means somebody.
bool TouchAttack::BuffHimself(const AttackTargets& found) {
  bool any = false;
  for (const AttackTarget& part : found) {
    if (part.targetList.empty()) continue;
    any = true;
    const Excel::Projectile* row = Excel::SheetList::Inst->dic_Projectile->TryGetValue(part.activeGroup->KeyEvent);
    int level = std::max(1, unit->GetSkillLevel(AutoActionSkill->ID));
    if (row) isBuffTarget(*row, level, true, TargetPosition, TargetPosition, this, AutoActionSkill);
  }
  return any;
}

// The state goes to ATTACK_ING first; a jump or a dash then replaces it with its own once it can
// start. False from either makes StartChargingAttack disarm him again.
bool TouchAttack::ChargeAttackCall() {
  ReservedAttack = false;
  if (TouchAttackTarget) LookAt(TouchAttackTarget->TargetPosition);
  SetState(UNIT_STATE::ATTACK_ING);
  if (AutoActionSkill->SkillNumber == jump) return SetDumpSkill();
  if (AutoActionSkill->SkillNumber == dash) return SetDashSkill();
  SetAni(UNIT_ANI::SKILL, AutoActionSkill->GetSeqNo(), TouchAttackTarget.get());
  return true;
}

// A strip of 1 at each edge is left out: with the camera at 10 and a width of 8, x from 3 to 17
// counts. Without isFull, monsters to his right do not count.
bool TouchAttack::IsEnemyInCamera(bool isFull) const {
  for (GameUnit& monster : manager->ctrlList.GetUnit(AttackGroup()))
    if (!monster.isDieUnit &&
        std::abs(monster.TargetPosition.x - manager->cameraPosition.x) <= manager->cameraWidth - 1 &&
        (isFull || monster.TargetPosition.x <= TargetPosition.x))
      return true;
  return false;
}

/// The clip of a jump or a dash goes on until its end is reached.
bool TouchAttack::SetDumpAni() {
  OnTimeScale();
  const auto& clips = unit->Ani->Skills;
  // SeqNo counts from 1: 1 takes the first clip, while 0 wraps to a huge index and finds none. A
  // clip already running is not set again, so calling this in every step does not restart it.
  std::size_t index = std::size_t(AutoActionSkill->GetSeqNo() - 1);
  std::string name = index < clips.size() ? clips[index] : "";
  if (name == aniName) return true;
  if (!aniMgr || !aniMgr->data().clip(name)) {
    log::error("Animation not found: {}", name);
    return false;
  }
  aniNow = UNIT_ANI::SKILL;
  aniName = name;
  aniMgr->set(0, name, true);
  return true;
}

// --- The jump: on one monster after the other ------------------------------------------------------------------------

GameUnit* TouchAttack::LastFound() {
  // The search also replaces attackTargets. The last living target in the list is returned, not
  // the nearest.
  attackTargets = FindUnitTarget::FindTargetUnit(*this, AutoActionSkill);
  GameUnit* last = nullptr;
  for (AttackTarget& part : attackTargets)
    for (auto& target : part.targetList)
      if (target && !target->isDieUnit) last = target.get();
  return last;
}

bool TouchAttack::SetDumpSkill() {
  dumpTarget = LastFound();
  if (!dumpTarget || !SetDumpAni()) return false;
  SetState(UNIT_STATE::PUSH_ATTACK);
  dumpCount = jumps;
  dumpKillFlag = false;
  AtkDelayTime = 0;
  startCooldown(*AutoActionSkill);
  Tell(true, AutoActionSkill->ID);
  return true;
}

void TouchAttack::PlayDumpAction() {
  if (_state != UNIT_STATE::PUSH_ATTACK) return;
  if (AtkDelayTime > 0) {
    AtkDelayTime -= StepSeconds();
    return;
  }
  // Each landing lets the target go, so the next one is sought here, from where he now stands.
  // With no jumps left or nobody found, the skill ends.
  if (!dumpTarget || dumpTarget->isDieUnit) dumpTarget = LastFound();
  if (dumpCount < 1 || !dumpTarget) {
    dumpCount = 0;
    SetState(UNIT_STATE::IDLE);
    SetAni(UNIT_ANI::IDLE);
    SetWidthThresholdEnd(false);
    return ClearCurrentSkill();
  }
  SetDumpAni();
  LookAt(dumpTarget->TargetPosition);
  float way = dumpTarget->TargetPosition.x - TargetPosition.x;
  // Beyond the reach, clamp leaves only the direction: a way of -5 gives -1. So he flies at twice
  // his speed and never overshoots by slowing late.
  if (std::abs(way) > jumpReach)
    return MoveTranslate(std::clamp(way, -1.f, 1.f) * unit->Final_MOVSPD() * StepSeconds() * 2, 0);
  manager->HitStop(true);
  // Kills reported during HitStop still fall under the old flag. Clearing it before the shots go
  // out lets the first of their kills bring a further jump.
  dumpKillFlag = false;
  dumpTarget.reset();
  AtkDelayTime = jumpPause;
  dumpCount--;
  SetWidthThresholdEnd(false);
  for (AttackTarget& part : FindUnitTarget::FindTargetUnit(*this, AutoActionSkill))
    Projectile::CreateProjectile(*this, *AutoActionSkill, part.targetList, part.activeGroup, projectileParam());
}

void TouchAttack::DumpKill(GameEvent&) {
  if (dumpCount < 0 || std::exchange(dumpKillFlag, true)) return;
  dumpCount++;
}

// --- The dash --------------------------------------------------------------------------------------------------------

GameUnit* TouchAttack::FindNearestNpc() const {
  GameUnit* nearest = nullptr;
  auto away = [&](const GameUnit& monster) { return std::abs(monster.TargetPosition.x - TargetPosition.x); };
  // Strictly nearer, so of two at the same distance the first in the list stays.
  for (GameUnit& monster : manager->ctrlList.GetUnit(AttackGroup()))
    if (!monster.isDieUnit && (!nearest || away(monster) < away(*nearest))) nearest = &monster;
  return nearest;
}

bool TouchAttack::SetDashSkill() {
  if (!SetDumpAni()) return false;
  if (GameUnit* nearest = FindNearestNpc()) dumpTarget = nearest;
  // Group()[0] exists, since StartChargingAttack turns away skills without a group. From 2 with a
  // Distance of 6 this gives 8 when LastLookAt is true, otherwise -4.
  float reach = TargetPosition.x + AutoActionSkill->Group()[0]->Distance * (LastLookAt ? 1.f : -1.f);
  dashTargetX = dumpTarget ? std::min(std::abs(reach), std::abs(dumpTarget->TargetPosition.x)) : reach;
  SetState(UNIT_STATE::DASH);
  startCooldown(*AutoActionSkill);
  Tell(true, AutoActionSkill->ID);
  return true;
}

void TouchAttack::PlayDashAction() {
  if (_state != UNIT_STATE::DASH) return;
  if (dumpTarget && !dumpTarget->isDieUnit)
    dashTargetX = std::min(std::abs(dashTargetX), std::abs(dumpTarget->TargetPosition.x));
  SetDumpAni();
  LookAt({dashTargetX, TargetPosition.y, TargetPosition.z});
  float way = dashTargetX - TargetPosition.x;
  float step = std::clamp(way, -1.f, 1.f) * unit->Final_MOVSPD() * StepSeconds() * 2;
  // The left bound mirrors the right one about the camera: camera at 10 and barricade at 18 give
  // 2. A step that would touch or cross either ends the dash.
  float next = TargetPosition.x + step, right = manager->BarricadePosition,
        left = 2 * manager->cameraPosition.x - right;
  if (std::abs(way) > jumpReach && next > left && next < right) return MoveTranslate(step, 0);
  // It strikes where it ends, also when somebody stood there already.
  if (!AutoActionSkill->Group().empty()) CreateProjectileHelper(AutoActionSkill->Group()[0]->KeyName);
  SetState(UNIT_STATE::IDLE);
  SetAni(UNIT_ANI::IDLE);
  SetWidthThresholdEnd(false);
  AtkDelayTime = 0;
  ClearCurrentSkill();
}
