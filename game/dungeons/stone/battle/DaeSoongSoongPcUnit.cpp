#include "game/dungeons/stone/battle/DaeSoongSoongPcUnit.h"

#include <cmath>

#include "game/combat/stats/Status_Unit.h"
#include "game/dungeons/stone/battle/MainBattle_DaeSoongSoong.h"
#include "game/tables/Looks.h"

namespace {

/// Slow, then ever faster: a third of a second for all of it.
float flight(float seconds) { return std::exp2(4 * seconds * seconds) - 1; }

}  // namespace

MainBattle_DaeSoongSoong& DaeSoongSoongPcUnit::Battle() const {
  return static_cast<MainBattle_DaeSoongSoong&>(*manager);
}

void DaeSoongSoongPcUnit::Spawn() {
  place = Battle().PlaceOf(unit->Idx());
  const CharacterSpawn* point = Battle().PointOf(place);
  if (!point) return;
  spawn = point->Spawn;
  SpawnMove = point->SpawnMove;
}

void DaeSoongSoongPcUnit::ChildInit() {
  EventHandlePcUnit::ChildInit();
  LookAt({});
}

/// Those on the right look to the left, from the first step on.
void DaeSoongSoongPcUnit::LookAt(Vec3 target) {
  if (target.x != TargetPosition.x) LastLookAt = target.x > TargetPosition.x;
  TurnUnit();
}

/// The giant comes when the first of them has reached his place.
void DaeSoongSoongPcUnit::MoveSpawObj() {
  EventHandlePcUnit::MoveSpawObj();
  if (_state != UNIT_STATE::IDLE) return;
  TargetPosition = node().position();
  LookAt({});
  Battle().OnPcUnitSpawnMoveCompleted();
}

void DaeSoongSoongPcUnit::PlayNextAction() {
  if (_state == UNIT_STATE::KNOCK_BACK) {
    if (!thrown.Step(*this, StepSeconds())) return;
    SetState(UNIT_STATE::SPAWN_MOVE);
    return LookAt(SpawnMove);
  }
  EventHandlePcUnit::PlayNextAction();
  // Who was thrown out of a fight hurries back into it.
  if (!isDieUnit && _state == UNIT_STATE::SPAWN_MOVE && manager->State == STAGE_STATE::BATTLE) {
    TargetPosition = node().position();
    MoveSpawObj();
  }
}

void DaeSoongSoongPcUnit::WhirlwindDamage(const BigIntegerExtend& damage, GameUnit& boss,
                                          const EffectTarget& effectTarget) {
  DisplayOnDamaged(damage, true, true, boss, effectTarget, false);
  if (!unit->isMelee() || isDieUnit) return;
  SkillEnd();
  ClearCurrentSkill();
  constexpr float way = 5.5f, start = 0.15f;
  thrown.Begin(*this, StandsOnTheLeft() ? -way : way, flight, start);
  Play(UNIT_ANI::IDLE, {unit->Ani->Back});
  SetState(UNIT_STATE::KNOCK_BACK);
}

/// The giant's HP never fall.
void DaeSoongSoongPcUnit::SetPassive3Param(const Excel::ActiveinPassive& row) {
  EventHandlePcUnit::SetPassive3Param(row);
  StrikeHarderInstead(row);
}
