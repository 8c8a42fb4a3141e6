/*
 * Takes the leap itself from LeapingHero and changes where one hero lands and what a reposition
 * does to a dash.
 */
#pragma once
#include "game/battle/party/LeapingHero.h"
#include "game/battle/party/TouchAttack.h"
#include "game/stage/units/LoopPcUnit.h"

/// The leaping heroes of the main stage.
class LoopPcSpineMoveUnit : public LeapingHero<LoopPcUnit> {
 protected:
  Vec3 LeapsTo(const GameUnit& first) const override {
    // Without a TouchAttack::Ins he lands where the inherited rule puts him.
    bool joinsHim = unit->Idx() == App::Enum::UnitID::NajDoKaeBi && TouchAttack::Ins;
    return joinsHim ? TouchAttack::Ins->TargetPosition : LeapingHero::LeapsTo(first);
  }
  void CHARACTER_REPOSITION_SET(GameEvent& ge) override {
    EndDash();
    LeapingHero::CHARACTER_REPOSITION_SET(ge);
  }
};
