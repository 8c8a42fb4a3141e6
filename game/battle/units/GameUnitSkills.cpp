// How a unit finds somebody to strike, walks up to him, and strikes.
#include "game/battle/MainBattle.h"
#include "game/battle/arena/BattleTrace.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/UnitID.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"

using Param = PROJECTILE_PARAM;

// --- Search ----------------------------------------------------------------------------------------------------------

/// Every search moves the order of skills on, also one that finds nobody.
void GameUnit::FindTarget() {
  // The flag marks a search as still out. Until FindThreadTarget or ClearCurrentSkill lowers it,
  // further calls return here and ask nothing.
  if (isCallThread || CheckDelayTime()) return;
  isCallThread = true;
  // With no skill held, TakesAnswer will accept the answer whatever its IsSkill says.
  pSkill = nullptr;
  if (BattleTrace::on) BattleTrace::Tell(this, "searches");
  FindUnitTarget::AddFindTargetObj(*this, unit->SkillSeq.Current());
}

bool GameUnit::FindThreadTarget(const Excel::Active* NowSkill, AttackTargets& found) {
  // Lowered before any return, so that a dead unit or a refused answer does not leave the search
  // pending and block the next one.
  isCallThread = false;
  if (BattleTrace::on) BattleTrace::Tell(this, "hears the answer");
  if (isDieUnit) return false;
  if (found.empty() || !NowSkill || !unit) {
    ClearCurrentSkill();
    return false;
  }
  // A refused answer leaves the held skill and its targets as they were.
  if (!TakesAnswer(*NowSkill)) return false;
  // The swap changes the caller's list too: it gets the former targets back.
  std::swap(attackTargets, found);
  pSkill = NowSkill;
  GameUnit* target = nullptr;
  return CheckUseSkill(true, target);
}

// A row with IsSkill other than 0 replaces what is held; one with 0 is taken only while nothing is
// held.
bool GameUnit::TakesAnswer(const Excel::Active& skill) const { return skill.IsSkill != 0 || !pSkill; }

void GameUnit::ClearCurrentSkill() {
  pSkill = nullptr;
  attackTargets.clear();
  isCallThread = false;
  SetState(UNIT_STATE::IDLE);
}

// --- Strike or walk --------------------------------------------------------------------------------------------------

bool GameUnit::CheckUseSkill(bool iscallThread, GameUnit*& Target) {
  // On false, Target still tells MoveToTarget what to do: null means search again, otherwise walk
  // to this one.
  Target = nullptr;
  if (!MayStrike()) return false;
  Aim aim = ChooseTarget();
  Target = aim.target;
  // A hero's skill waits until every part of it reaches somebody.
  if (aim.sets < attackTargets.size() && !unit->EnemySheet && pSkill->IsSkill == 1) return false;
  if (!aim.inReach) {
    NobodyInReach();
    return false;
  }
  BeginBlow(aim.target, iscallThread);
  return true;
}

bool GameUnit::MayStrike() { return !CheckDelayTime() && !isDieUnit && !attackTargets.empty() && pSkill; }

// The dead are dropped first, taunt or no taunt. Of the decoys, a PC_UNIT drops those of type NPC
// and other units those of type PC, unless the unit is taunted.
bool GameUnit::DropsTarget(GameUnit& target) {
  if (target.isDieUnit) return true;
  UNIT_DUMMY_TYPE decoy = target.GetDummyType();
  if (decoy == UNIT_DUMMY_TYPE::NONE || unit->Buffs.isTaunt) return false;
  return decoy == (GENERIC() == UNIT_GENERIC::PC_UNIT ? UNIT_DUMMY_TYPE::NPC : UNIT_DUMMY_TYPE::PC);
}

// Only x counts, and the limit itself is out of reach: Distance 3, two widths of 1 and no addition
// make 5, so 4.9 is in reach and 5 is not.
bool GameUnit::IsInReach(const AttackTarget& set, GameUnit& target) const {
  float reach = set.activeGroup->Distance + unit->Width() + target.unit->Width() + unit->addDistance();
  return std::abs(target.TargetPosition.x - TargetPosition.x) < reach;
}

// Goes through each part's list up to the first target in reach and erases dropped ones on the
// way. inReach starts over with each part, so the returned value belongs to the last part, while
// sets counts the parts that reached somebody.
GameUnit::Aim GameUnit::ChooseTarget() {
  Aim aim;
  GameUnit* decoy = nullptr;
  float nearest = -1;
  // With a cameraWidth of 10, a unit whose x is 9 or more from the camera's counts as at the edge.
  auto atTheEdge = [this] {
    return BattleRules::Now().edgeOfViewIsPeace &&
           std::abs(TargetPosition.x - manager->cameraPosition.x) >= manager->cameraWidth - 1;
  };
  bool hitsFlyers = unit->canAtkAirground();
  for (AttackTarget& set : attackTargets) {
    aim.inReach = false;
    // The index is not advanced here, because erasing moves the next target into the same place.
    for (std::size_t i = 0; i < set.targetList.size() && !aim.inReach;) {
      GameUnit* target = set.targetList[i].get();
      if (!target || DropsTarget(*target)) {
        set.targetList.erase(set.targetList.begin() + std::ptrdiff_t(i));
        continue;
      }
      // A flyer out of this unit's power ends the part's list: those behind it are not looked at.
      // It becomes the goal only if there is none yet.
      if (!hitsFlyers && target->unit->IsAirGround()) {
        if (!aim.target) aim.target = target;
        break;
      }
      i++;
      if (!IsInReach(set, *target)) {
        float distance = std::abs(target->TargetPosition.x - TargetPosition.x);
        // nearest is -1 until somebody out of reach is noted. Distances 5, 4, 6 leave the one at 4
        // as the goal, and on a tie the earlier one stays.
        if (aim.target && nearest >= 0 && distance >= nearest) continue;
        aim.target = target;
        nearest = distance;
        continue;
      }
      if (unit->EnemySheet && target->GetDummyType() == UNIT_DUMMY_TYPE::PC) decoy = target;
      aim.target = target;
      // At the edge the target stays the goal but does not count as reached, so CheckUseSkill will
      // not strike it.
      if (atTheEdge()) continue;
      aim.inReach = true;
      aim.sets++;
    }
  }
  if (decoy && unit->Buffs.isTaunt) aim.target = decoy;
  return aim;
}

// Stops at the first target in reach; with none, the goal is the first one left in the lists, not
// the nearest. sets is the full number of parts either way, so a check like the one in
// CheckUseSkill finds no part lacking.
GameUnit::Aim GameUnit::FirstInReach() {
  Aim aim;
  for (AttackTarget& set : attackTargets)
    for (std::size_t i = 0; i < set.targetList.size();) {
      GameUnit* target = set.targetList[i].get();
      if (!target || DropsTarget(*target)) {
        set.targetList.erase(set.targetList.begin() + std::ptrdiff_t(i));
        continue;
      }
      if (IsInReach(set, *target)) return {target, true, attackTargets.size()};
      if (!aim.target) aim.target = target;
      i++;
    }
  aim.sets = attackTargets.size();
  return aim;
}

/// The battle work touches no clip: then it begins with the next frame.
void GameUnit::BeginBlow(GameUnit* target, bool iscallThread) {
  SetState(UNIT_STATE::ATTACK_ING);
  if (iscallThread)
    manager->SetAniQUeAction(*this, pSkill->GetSeqNo(), target);
  else
    SetAni(UNIT_ANI::SKILL, pSkill->GetSeqNo(), target);
}

void GameUnit::MoveToTarget() {
  GameUnit* target = nullptr;
  // Striking comes before walking; a refused blow leaves the goal in target.
  if (CheckDelayTime() || CheckUseSkill(false, target)) return;
  // Null when nothing is held or no listed target is left, so the unit asks for new ones.
  if (!target) return FindTarget();
  LookAt(target->TargetPosition);
  Vec2 step = StepTo(*target);
  MoveTranslate(step.x, step.y);
}

// Moves along x alone, by speed times seconds: 3 at 0.02 seconds gives 0.06.
Vec2 GameUnit::StepTo(const GameUnit& target) const {
  float step = unit->Final_MOVSPD() * StepSeconds();
  return {TargetPosition.x < target.TargetPosition.x ? step : -step, 0};
}

// --- The blow lands something ----------------------------------------------------------------------------------------

ProjectileParam* GameUnit::projectileParam() {
  if (!pSkill || !setPassive3NextAttack) return nullptr;
  bool onSkills = unit->Idx() == int(App::Enum::UnitID::HukJo);  // his passive changes his skill, not his blows
  // Others get the parameters for rows whose IsSkill is not 1, this unit only for those where it
  // is 1.
  return (pSkill->IsSkill == 1) == onSkills ? &_param : nullptr;
}

// Fires up to two further skills named by id in param. A null param, a missing id or an unknown
// row fires nothing.
void GameUnit::FireAlong(ProjectileParam* param) {
  auto fire = [&](Param skill, Param row) {
    const double* id = param ? param->TryGetValue(skill) : nullptr;
    const Excel::Active* another = id ? Excel::SheetList::Inst->dic_Active->TryGetValue(int(*id)) : nullptr;
    if (!another) return;
    // These targets are looked up on the spot and kept apart from attackTargets, so the running
    // blow keeps its own.
    AttackTargets found = FindUnitTarget::FindTargetUnit(*this, another);
    // Each set gets its own shot, but all of them use the first part's group. param is not null
    // here, since the id came from it.
    for (AttackTarget& set : found)
      Projectile::CreateProjectile(*this, *another, set.targetList, found[0].activeGroup, param, int(param->Get(row)));
  };
  fire(Param::ANOTHER_ACTIVE, Param::ANOTHER_ACTIVE_PROJECTILE);
  fire(Param::ANOTHER_ACTIVE_2, Param::ANOTHER_ACTIVE_PROJECTILE_2);
}

void GameUnit::CreateProjectileHelper(std::string_view name) {
  bool fired = false;
  ProjectileParam* param = projectileParam();
  for (std::size_t i = 0; i < attackTargets.size() && pSkill; i++) {  // a shot may end the blow at once
    AttackTarget& set = attackTargets[i];
    // Several parts may bear the name, and each fires. If none does, the blow is not ended below.
    if (set.activeGroup->KeyName != name) continue;
    fired = true;
    FireAlong(param);
    Status_Buff& buffs = unit->Buffs;
    if (buffs.isChangeProjectile && buffs.changeProjectileSkill)
      Projectile::CreateProjectile(*this, *buffs.changeProjectileSkill, set.targetList, set.activeGroup, param,
                                   buffs.changedProjectile);
    else
      Projectile::CreateProjectile(*this, *pSkill, set.targetList, set.activeGroup, param);
  }
  if (fired) isCreateProjectileAttakEnd();
}
