#pragma once
// Whoever leaps at an enemy for a skill, over the fighter of any mode: `Leaping<MarchingMonster>`. Only the puppet
// flies there, strikes, and is back; the unit keeps its place. The clips tell when: "skill_start" begins it, with
// "skill_end" it takes off, "hit" strikes, and "hit_end" ends it.
#include <algorithm>
#include <cmath>
#include <utility>

#include "game/battle/units/GameUnit.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"

template <class Fighter>
class Leaping : public Fighter {
 public:
  void ChildInit() override {
    isEndSkill = true;
    isFlying = false;
    Fighter::ChildInit();
  }
  void PlayNextAction() override;
  void AniKeyEvent(std::string_view name) override;
  void SetAni(UNIT_ANI ani, int idx = 0, GameUnit* Target = nullptr) override {
    if (ani == UNIT_ANI::DIE) EndDash();
    if (isEndSkill) Fighter::SetAni(ani, idx, Target);
  }
  void OnAniComplete(engine::PuppetEntry& track) override {
    if (isEndSkill) Fighter::OnAniComplete(track);
  }
  void ClearCurrentSkill() override {
    Fighter::ClearCurrentSkill();
    EndDash();
  }

 protected:
  /// Monsters have a number for it.
  virtual bool IsLeap(const Excel::Active& skill) const {
    constexpr int leap = 99;
    return skill.IsSkill == 1 && skill.SkillNumber == leap;
  }
  /// Where it strikes; `first` is the first of those whom its skill means. It stays as high as it is.
  virtual Vec3 LeapsTo(const GameUnit& first) const {
    Vec3 here = this->goUnit->worldPosition();
    return {first.TargetPosition.x, here.y, here.z};
  }
  bool Leaps() const { return !isEndSkill; }
  void EndDash();

 private:
  /// The clips of its row's skills, counted from 1.
  enum E_Skill_Name : int { skill_cast = 3, skill_end = 4, skill_hit = 5, skill_idle = 6 };
  void PlayPart(E_Skill_Name part);
  bool ChooseEnd();
  void Strike();
  static bool MeansEnemies(const AttackTarget& part) {
    auto whom = TARGET_INDICATOR(part.activeGroup->Target_Indicator);
    return whom == TARGET_INDICATOR::NONE || whom == TARGET_INDICATOR::ENEMY_SINGLE ||
           whom == TARGET_INDICATOR::ENEMY_ALL;
  }

  const Excel::Active* tmpSkill = nullptr;  // the one under way
  bool isEndSkill = true, isFlying = false;
  Vec3 startPos, endPos;
  float lerpT = 0;  // from one to the other
};

template <class Fighter>
void Leaping<Fighter>::PlayPart(E_Skill_Name part) {
  auto& clips = this->unit->Ani->Skills;
  isFlying = part == skill_idle;
  if (std::size_t(part) <= clips.size()) this->Play(UNIT_ANI::SKILL, {clips[std::size_t(part) - 1]});
  if (part == skill_end) this->SetLayer(this->BaseLayer());
}

template <class Fighter>
void Leaping<Fighter>::AniKeyEvent(std::string_view name) {
  bool isLeap = this->pSkill && IsLeap(*this->pSkill);
  if (!isLeap && isEndSkill) return Fighter::AniKeyEvent(name);
  if (name == "skill_start") {
    isEndSkill = false;
    tmpSkill = this->pSkill;
  } else if (name == "skill_end") {
    if (!isEndSkill) {
      if (ChooseEnd())
        PlayPart(skill_idle);
      else
        EndDash();
    }
  } else if (name == "hit01" || name == "hit") {
    return Strike();
  } else if (name == "hit_end") {
    return EndDash();
  } else if (name == "attack_end" && tmpSkill && tmpSkill->IsSkill == 1) {
    GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_ATTACK_END);
    tmpSkill = nullptr;
  }
  Fighter::AniKeyEvent(name);
}

/// Where it flies; nowhere when nobody is left there.
template <class Fighter>
bool Leaping<Fighter>::ChooseEnd() {
  if (!tmpSkill || !this->goUnit) return false;
  this->attackTargets = FindUnitTarget::FindTargetUnit(*this, tmpSkill);
  GameUnit* first = nullptr;
  for (AttackTarget& part : this->attackTargets) {
    if (!MeansEnemies(part)) continue;
    first = part.targetList.empty() ? nullptr : part.targetList[0].get();
    if (!first || first->isDieUnit) return false;
  }
  if (!first) return false;
  endPos = LeapsTo(*first);
  startPos = this->goUnit->worldPosition();
  lerpT = 0;
  return true;
}

template <class Fighter>
void Leaping<Fighter>::PlayNextAction() {
  constexpr float strikesFrom = 2, flightsASecond = 2;
  if (isEndSkill) return Fighter::PlayNextAction();
  this->UpdateBuff();
  if (this->unit->Buffs.isStun) return EndDash();
  if (!isFlying || !this->goUnit) return;
  Vec3 at = startPos + (endPos - startPos) * std::min(lerpT, 1.f);
  this->goUnit->setWorldPosition(at);
  lerpT += this->StepSeconds() * flightsASecond;
  if (std::abs(at.x - endPos.x) < strikesFrom || lerpT > 1) PlayPart(skill_hit);
}

template <class Fighter>
void Leaping<Fighter>::Strike() {
  if (!tmpSkill) return;
  AttackTargets found = FindUnitTarget::FindTargetUnit(*this, tmpSkill);
  for (AttackTarget& part : found)
    if (part.activeGroup->InterfaceView == 1)
      Projectile::HitAtOnce(*this, *tmpSkill, part.targetList, *part.activeGroup, this->projectileParam());
}

template <class Fighter>
void Leaping<Fighter>::EndDash() {
  if (std::exchange(isEndSkill, true)) return;
  tmpSkill = nullptr;
  isFlying = false;
  lerpT = 0;
  if (this->goUnit) this->goUnit->setPosition({});
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_ATTACK_END);
  if (!this->isDieUnit) PlayPart(skill_end);
  this->SetLayer(this->BaseLayer());
}
