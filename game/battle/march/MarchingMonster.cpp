/*
 * Runs a monster of the scrolling field through its frames. Setup draws its own chase distance and
 * notes whether it flies; each action then counts down the delay that keeps it from being struck
 * and lets a living flyer hover. Steps and blows take what the base class works out and adjust
 * height or facing.
 */
#include "game/battle/march/MarchingMonster.h"

#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/core/MyExtensions.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"

void MarchingMonster::ChildInit() {
  AppUnitNPC::ChildInit();
  appDataNPC = dynamic_cast<Status_Monster*>(unit.get());
  float around = Excel::SheetList::Inst->dic_CONST->YPosChaseRandomValue;
  // The random offset spreads the distances, so that flyers of one kind need not all hang at one
  // height.
  yChaseDistance = unit->EnemySheet->YPosChase + float(MyExtensions::Next(RandonSeed(), -around, around));
  flies = unit->IsAirGround();
  hovering.Begin();
}

void MarchingMonster::PlayNextAction() {
  // Counted in battle time: at a time scale of 0 the delay stands still.
  if (delayedTime > 0) delayedTime -= TimeControl::CurrentDeltaTime * manager->TimeScale();
  AppUnitNPC::PlayNextAction();
  if (flies && !isDieUnit) hovering.Step(*this, yChaseDistance, unit->MOVSPD(), HoversBy());
}

void MarchingMonster::DropIn() {
  if (unit->Idx() == 300101 || unit->Idx() == 300201) SetAni(UNIT_ANI::FALL);
}

/// The account slows whoever has come into the view.
void MarchingMonster::MoveTranslate(float x, float y) {
  constexpr float inside = 0.8f;  // of half the view
  // The difference keeps its sign, so a monster left of the camera passes too. With the camera at
  // 50 and a cameraWidth of 15 it passes below 62.
  if (appDataNPC && MainTF().position().x - manager->cameraPosition.x < manager->cameraWidth * inside)
    appDataNPC->RecalcMoveSpd();
  AppUnitNPC::MoveTranslate(x, y);
}

void MarchingMonster::BeginBlow(GameUnit* target, bool iscallThread) {
  if (target) LookAt(target->TargetPosition);
  AppUnitNPC::BeginBlow(target, iscallThread);
}

Vec2 MarchingMonster::StepTo(const GameUnit& target) const {
  Vec2 step = AppUnitNPC::StepTo(target);
  bool chases = unit->IsAirGround() && std::abs(target.TargetPosition.y - TargetPosition.y) > yChaseDistance;
  // The target decides whether it chases, the touch hero how high it goes. If StepSeconds() gives
  // 0.1, a height of 2 shrinks by 0.2; the cap at 1 keeps a long frame from carrying it past.
  if (chases && TouchAttack::Ins)
    step.y = (TouchAttack::Ins->TargetPosition.y - TargetPosition.y) * std::min(StepSeconds(), 1.f);
  return step;
}
