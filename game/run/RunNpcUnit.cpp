/*
 * Runs a road monster whose places follow the camera and whom blows can throw back.
 * DisplayOnDamaged notes whether the blow was critical, lets a touch hero steal life, hands the
 * blow to the base and then starts a throw. While that lasts, update steps the throw in place of
 * the base update. ClipOf reads the noted critical blow to choose how he falls.
 */
#include "game/run/RunNpcUnit.h"

#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/MyExtensions.h"
#include "game/run/RunTouchAttackUnit.h"
#include "game/tables/Looks.h"

namespace {

constexpr float beyondTheView = 7;  // of its point, which lies at the edge

/// Fast from the first moment, then ever slower. The twentieth of a second before it is the blow itself.
float slide(float seconds) { return std::log10((1 + 40 * seconds) * 0.33f); }

}  // namespace

void RunNpcUnit::Spawn(int pos) {
  RoadMonster::Spawn(pos);
  // With the camera at 100 both points move by 107; the jump is shifted along with the spawn
  // point, so its length stays.
  Vec3 way{manager->cameraPosition.x + beyondTheView, 0, 0};
  SpawnPosition = SpawnPosition + way;
  if (JumpPosition) JumpPosition = *JumpPosition + way;
  SetPosition(SpawnPosition);
  TargetPosition = MainTF().position();
}

/// The dead go on to slide.
void RunNpcUnit::update() {
  if (!thrown.IsUnderWay()) return RoadMonster::update();
  if (thrown.Step(*this, StepSeconds()) && !isDieUnit) SetState(UNIT_STATE::IDLE);
}

void RunNpcUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                  const EffectTarget& effectTarget, bool isIgnoreProtect) {
  if (isDieUnit) return;
  // Set before the base call, so that a death clip chosen within it already knows this blow.
  isCrit = bCritical;
  if (auto* hero = dynamic_cast<RunTouchAttackUnit*>(&Sender); hero && damage > 0) hero->StealLife(damage, *this);
  RoadMonster::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  const Excel::Projectile* shot = effectTarget.Projectile;
  // Effect and projectile add up: 1 to 2 and 0.5 to 1 throw him by 1.5 to 3.
  float least = effectTarget.knockBackMin + (shot ? shot->KnockbackDistance_Min : 0),
        most = effectTarget.knockBackMax + (shot ? shot->KnockbackDistance_Max : 0);
  if (most != 0) ThrowBack(float(MyExtensions::Next(RandonSeed(), least, most)));
}

void RunNpcUnit::ThrowBack(float way) {
  thrown.Begin(*this, way, slide);
  if (isDieUnit) return;
  SetState(UNIT_STATE::KNOCK_BACK);
  if (!aniMgr || !aniMgr->data().clip(unit->Ani->Back)) return;
  Play(UNIT_ANI::IDLE, {unit->Ani->Back});
  aniMgr->add(0, unit->Ani->Idle, true);
}

void RunNpcUnit::isCreateProjectileAttakEnd() {
  RoadMonster::isCreateProjectileAttakEnd();
  OnTheRoad::TellClock(road, *this, false);
}

void RunNpcUnit::OnDeadEvent() { OnTheRoad::PayOut(*this, false); }

GameUnit::Clip RunNpcUnit::ClipOf(UNIT_ANI ani, int idx, GameUnit* Target) {
  constexpr int chance = 5, outOf = 20;
  Clip clip = RoadMonster::ClipOf(ani, idx, Target);
  // The draw stands last, so only critical deaths use up a random number.
  bool spectacular = ani == UNIT_ANI::DIE && isCrit && RandonSeed().range(0, outOf) < chance;
  if (spectacular && marks && marks->length.contains(unit->Ani->Die3)) clip.name = unit->Ani->Die3;
  return clip;
}
