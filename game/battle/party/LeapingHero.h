#pragma once
// The heroes whose skill throws them at a place, over the party hero of any mode: `LeapingHero<RunPcUnit>`. Only the
// puppet flies there, strikes, and is back; the unit keeps its place.
#include <algorithm>
#include <cmath>
#include <utility>

#include "game/battle/party/EventHandlePcUnit.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"

/// Who needs it, by the character's id: PartyOf.h asks.
inline bool IsLeapingHero(int character) {
  return character == App::Enum::UnitID::Hero1008 || character == App::Enum::UnitID::NajDoKaeBi;
}

template <class Hero>
class LeapingHero : public Hero {
 public:
  void ChildInit() override {
    isEndSkill = true;
    isFlying = false;
    Hero::ChildInit();
  }
  void PlayNextAction() override;
  void AniKeyEvent(std::string_view name) override;
  void SetAni(UNIT_ANI ani, int idx = 0, GameUnit* Target = nullptr) override {
    if (ani == UNIT_ANI::DIE) EndDash();
    if (isEndSkill) Hero::SetAni(ani, idx, Target);
  }
  void OnAniComplete(engine::PuppetEntry& track) override {
    if (isEndSkill) Hero::OnAniComplete(track);
  }
  void ClearCurrentSkill() override {
    Hero::ClearCurrentSkill();
    EndDash();
  }
  void ResetPC() override {
    EndDash();
    Hero::ResetPC();
  }
  void SetHideUnit_ToCar() override {
    StandStill();
    Hero::SetHideUnit_ToCar();
  }

 protected:
  /// Where he strikes; `first` is the first of those whom his skill means.
  virtual Vec3 LeapsTo(const GameUnit& first) const {
    constexpr float flyerHeight = 0.8f;
    Vec3 at = first.TargetPosition;
    return first.unit->IsAirGround() ? Vec3{at.x, flyerHeight, flyerHeight} : at;
  }
  void EndDash();

  void UNIT_TOUCHATTACK_IS_DIE(GameEvent& ge) override {
    if (!isEndSkill) StandStill();
    Hero::UNIT_TOUCHATTACK_IS_DIE(ge);
  }
  void PC_UNIT_END_SKILL_DARK_DISAPPEAR(GameEvent& ge) override {
    Hero::PC_UNIT_END_SKILL_DARK_DISAPPEAR(ge);
    if (!isEndSkill) this->SetLayer(engine::Layer::SkillUnit);  // he stays in front as long as he flies
  }

 private:
  /// The clips of his row's skills, counted from 1.
  enum E_Skill_Name : int { skill_cast = 3, skill_end = 4, skill_hit = 5, skill_idle = 6 };
  void PlayPart(E_Skill_Name part);
  bool ChooseEnd();
  void Strike();
  void StandStill() {
    EndDash();
    this->SetState(UNIT_STATE::IDLE);
    this->SetAni(UNIT_ANI::IDLE);
  }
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

template <class Hero>
void LeapingHero<Hero>::PlayPart(E_Skill_Name part) {
  auto& clips = this->unit->Ani->Skills;
  isFlying = part == skill_idle;
  if (std::size_t(part) <= clips.size()) this->Play(UNIT_ANI::SKILL, {clips[std::size_t(part) - 1]});
  if (part == skill_end) this->SetLayer(this->BaseLayer());
}

template <class Hero>
void LeapingHero<Hero>::AniKeyEvent(std::string_view name) {
  bool isLeap = this->pSkill && this->pSkill->SkillNumber == 1;
  if (!isLeap && isEndSkill) return Hero::AniKeyEvent(name);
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
  Hero::AniKeyEvent(name);
}

/// Where he flies; nowhere when nobody is left there.
template <class Hero>
bool LeapingHero<Hero>::ChooseEnd() {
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

template <class Hero>
void LeapingHero<Hero>::PlayNextAction() {
  constexpr float strikesFrom = 2, flightsASecond = 2;
  if (isEndSkill) return Hero::PlayNextAction();
  this->UpdateBuff();
  if (!isFlying || !this->goUnit) return;
  Vec3 at = startPos + (endPos - startPos) * std::min(lerpT, 1.f);
  this->goUnit->setWorldPosition(at);
  lerpT += this->StepSeconds() * flightsASecond;
  if (std::abs(at.x - endPos.x) < strikesFrom || lerpT > 1) PlayPart(skill_hit);
}

template <class Hero>
void LeapingHero<Hero>::Strike() {
  if (!tmpSkill) return;
  AttackTargets found = FindUnitTarget::FindTargetUnit(*this, tmpSkill);
  for (AttackTarget& part : found)
    if (part.activeGroup->InterfaceView == 1)
      Projectile::HitAtOnce(*this, *tmpSkill, part.targetList, *part.activeGroup, this->projectileParam());
}

template <class Hero>
void LeapingHero<Hero>::EndDash() {
  if (std::exchange(isEndSkill, true)) return;
  tmpSkill = nullptr;
  isFlying = false;
  lerpT = 0;
  if (this->goUnit) this->goUnit->setPosition({});
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_ATTACK_END);
  if (!this->isDieUnit) PlayPart(skill_end);
  this->SetLayer(this->BaseLayer());
}
