#pragma once
// Somebody is thrown to the side. The mode says how far, along which curve, and what he does when he is there:
//
//   thrown.Begin(*this, -10, [](float seconds) { return std::exp2(4 * seconds * seconds) - 1; }, 0.15f);
//   if (thrown.Step(*this, StepSeconds())) SetState(UNIT_STATE::IDLE);        in each frame of UNIT_STATE::KNOCK_BACK
#include "game/battle/units/GameUnit.h"

class KnockBack {
 public:
  /// What part of the way lies behind him after so many seconds. He slides the last tenth at once.
  using Curve = float (*)(float seconds);

  /// From where he stands. `start`: so many seconds of the curve are left out.
  void Begin(const GameUnit& unit, float way, Curve along, float start = 0) {
    originX = unit.MainTF().position().x;
    targetX = originX + way;
    knockBackT = start;
    curve = along;
  }
  bool IsUnderWay() const { return curve; }

  /// Moves him on; true once, when he has arrived. It moves the dead as well.
  bool Step(GameUnit& unit, float seconds) {
    constexpr float nearlyThere = 0.9f;
    if (!curve) return false;
    knockBackT += seconds;
    float part = curve(knockBackT);
    bool arrived = part > nearlyThere;
    float x = arrived ? targetX : originX + (targetX - originX) * std::max(part, 0.f);
    unit.SetPosition({x, unit.MainTF().position().y, 0});
    unit.TargetPosition = unit.MainTF().position();
    if (arrived) curve = nullptr;
    return arrived;
  }

 private:
  Curve curve = nullptr;
  float originX = 0, targetX = 0, knockBackT = 0;
};
