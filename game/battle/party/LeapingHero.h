#pragma once
#include "game/battle/party/EventHandlePcUnit.h"
#include "game/battle/units/Leaping.h"
#include "game/core/UnitID.h"

/// Who needs it, by the character's id: PartyOf.h asks.
inline bool IsLeapingHero(int character) {
  return character == App::Enum::UnitID::Hero1008 || character == App::Enum::UnitID::NajDoKaeBi;
}

/// The heroes whose skill throws them at a place, over the party hero of any mode: `LeapingHero<RunPcUnit>`.
template <class Hero>
class LeapingHero : public Leaping<Hero> {
 public:
  void ResetPC() override {
    this->EndDash();
    Hero::ResetPC();
  }
  void SetHideUnit_ToCar() override {
    StandStill();
    Hero::SetHideUnit_ToCar();
  }

 protected:
  bool IsLeap(const Excel::Active& skill) const override { return skill.SkillNumber == 1; }
  Vec3 LeapsTo(const GameUnit& first) const override {
    constexpr float flyerHeight = 0.8f;
    Vec3 at = first.TargetPosition;
    return first.unit->IsAirGround() ? Vec3{at.x, flyerHeight, flyerHeight} : at;
  }

  void UNIT_TOUCHATTACK_IS_DIE(GameEvent& ge) override {
    if (this->Leaps()) StandStill();
    Hero::UNIT_TOUCHATTACK_IS_DIE(ge);
  }
  void PC_UNIT_END_SKILL_DARK_DISAPPEAR(GameEvent& ge) override {
    Hero::PC_UNIT_END_SKILL_DARK_DISAPPEAR(ge);
    if (this->Leaps()) this->SetLayer(engine::Layer::SkillUnit);  // he stays in front as long as he flies
  }

 private:
  void StandStill() {
    this->EndDash();
    this->SetState(UNIT_STATE::IDLE);
    this->SetAni(UNIT_ANI::IDLE);
  }
};
