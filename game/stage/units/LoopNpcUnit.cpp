/*
 * Adapts the road monster to the main stages, mostly by a step before or after the inherited one:
 * flyers hover, buffs wait outside of the view, and the account can lower speed and first health.
 */
#include "game/stage/units/LoopNpcUnit.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/tables/stages/Monsters.h"

void LoopNpcUnit::ChildInit() {
  RoadMonster::ChildInit();
  // Null if the record is of another class; MoveTranslate checks for that.
  appDataNPC = dynamic_cast<Status_Monster*>(unit.get());
}

void LoopNpcUnit::PlayNextAction() {
  constexpr Hovering::Width width{{1.5f, 3}, {0.5f, 1.2f}};
  RoadMonster::PlayNextAction();
  if (unit->IsAirGround() && !isDieUnit) hovering.Step(*this, unit->EnemySheet->YPosChase, unit->Final_MOVSPD(), width);
}

/// Who is not to be seen yet loses no time of his buffs.
void LoopNpcUnit::UpdateBuff() {
  // Only the right edge counts. A stunned monster is updated even beyond it.
  bool isOutside = TargetPosition.x > manager->cameraPosition.x + manager->cameraWidth;
  if (!isOutside || unit->Buffs.isStun) RoadMonster::UpdateBuff();
}

/// The account slows whoever has come into the view.
void LoopNpcUnit::MoveTranslate(float x, float y) {
  if (appDataNPC && OnTheRoad::IsWellInView(*this)) appDataNPC->RecalcMoveSpd();
  RoadMonster::MoveTranslate(x, y);
}

float LoopNpcUnit::FirstHpShare() const {
  if (!Account::isSetInst()) return 1;
  auto* less = Account::Inst->AccountState.TryGetValue(App::Enum::STATS::AC_STAGE_MONSTER_NOWHP_DECREASE);
  // A stat of 0.2 leaves a share of 0.8, and one above 1 leaves 0 instead of a negative share.
  return less && *less > 0 ? std::max(0.f, 1 - less->ToFloat()) : 1;
}

void LoopNpcUnit::OnDeadEvent() {
  RoadMonster::OnDeadEvent();
  OnTheRoad::PayOut(*this, true);
}
