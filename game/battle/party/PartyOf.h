#pragma once
#include "game/battle/party/BarricadeUnit.h"
#include "game/battle/party/LeapingHero.h"
#include "game/battle/party/TouchAttack.h"
#include "game/tables/heroes/Characters.h"

/// The party of a mode, in one line of its controller. It names only who differs:
///
///   AppUnitPc* CreatePC(int idx) override { return PartyOf<RunPcUnit, RunTouchAttack>::Create(idx, *this); }
template <class Hero, class TouchHero = TouchAttack, class Barricade = BarricadeUnit, class Leaping = LeapingHero<Hero>>
struct PartyOf {
  static AppUnitPc* Create(int idx, MainBattle& battle) {
    if (idx == Excel::CharacterDic::TouchAttackIdx) return BaseUnit::CreateObject<TouchHero>(idx, battle);
    if (idx == Excel::CharacterDic::BarricadeIndex) return BaseUnit::CreateObject<Barricade>(idx, battle);
    if (IsLeapingHero(idx)) return BaseUnit::CreateObject<Leaping>(idx, battle);
    return BaseUnit::CreateObject<Hero>(idx, battle);
  }
};
