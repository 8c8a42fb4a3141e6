/*
 * Makes the monsters of the lift move, take blows and use skills by the state of the battle that
 * owns them. A wave monster reports the whole of a blow to SaveDamaged, a boss what is left of it.
 * A boss asks CanBossMove before a step, and the same call sends his announcement. One with a
 * power counts down in PlayNextAction, and the clip of his skill opens and closes a moment in
 * AniKeyEvent. The manager has to be a MainBattle_Elevator, since the casts are unchecked.
 */
#include "game/kingdom/battle/ElevatorUnits.h"

#include <algorithm>

#include "game/battle/party/SkillMoments.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/kingdom/CKStatus.h"
#include "game/kingdom/battle/MainBattle_Elevator.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;

// --- One of a wave ---------------------------------------------------------------------------------------------------

void ElevatorNpcUnit::MoveTranslate(float x, float y) {
  // While the start delay runs the step is dropped, not stored, so he later goes on from where he
  // stood.
  if (static_cast<MainBattle_Elevator&>(*manager).HasStarted()) AppUnitNPC::MoveTranslate(x, y);
}

void ElevatorNpcUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                       const EffectTarget& effectTarget, bool isIgnoreProtect) {
  static_cast<MainBattle_Elevator&>(*manager).SaveDamaged(Sender, damage);
  AppUnitNPC::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
}

// --- The boss --------------------------------------------------------------------------------------------------------

MainBattle_Elevator& ElevatorBossUnit::Lift() const { return static_cast<MainBattle_Elevator&>(*manager); }

void ElevatorBossUnit::Spawn(int pos) {
  // He counts as announced already, so a boss who is alone from the start gets no alert. Only
  // company sets the flag back.
  bossAlert = true;
  AppUnitNPC::Spawn(pos);
}

void ElevatorBossUnit::Announce() {
  if (std::exchange(bossAlert, true)) return;
  if (UICtrl::Inst) UICtrl::Inst->ShowPanel(UI_PANEL::QX_BossPanel);
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_VIEW_BOSSAPPEAR);
}

bool ElevatorBossUnit::CanBossMove() {
  // The count includes himself: with one other it is 2, so he stands and the alert is armed again;
  // at 1 he may go.
  if (Lift().Standing(UNIT_GENERIC::NPC_UNIT) > 1) return bossAlert = false;
  if (Lift().State == STAGE_STATE::BATTLE) Announce();
  return true;
}

void ElevatorBossUnit::MoveTranslate(float x, float y) {
  if (CanBossMove()) AppUnitNPC::MoveTranslate(x, y);
}

void ElevatorBossUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                        const EffectTarget& effectTarget, bool isIgnoreProtect) {
  // DisplayDamage is not told who struck, so the sender is kept here just for the base call.
  // Clearing it afterwards keeps a later number from being booked to him, or to a unit that is
  // gone.
  striker = &Sender;
  AppUnitNPC::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  striker = nullptr;
}

/// What is left of a blow counts, whether anybody sees the number or not.
void ElevatorBossUnit::DisplayDamage(bool IsSkill, const BigIntegerExtend& value, bool bCritical) {
  AppUnitNPC::DisplayDamage(IsSkill, value, bCritical);
  if (striker) Lift().SaveDamaged(*striker, value);
}

// --- With a special power --------------------------------------------------------------------------------------------

void ElevatorSkillBossUnit::ChildInit() {
  ElevatorBossUnit::ChildInit();
  const CKStatus& floor = CKStatus::Now;
  isStart = false;
  // This is null if the floor names no known skill; PlayNextAction then leaves him to his usual
  // blows.
  tmpSkill = SheetList::Inst->dic_Active->TryGetValue(floor.activeIndex);
  cooldownTime = floor.bossActiveStartTime;
  if (auto* power = SheetList::Inst->dic_Projectile->TryGetValue(floor.buffProjectile))
    isBuffTarget(*power, 0, false, TargetPosition, TargetPosition, this, nullptr);
}

void ElevatorSkillBossUnit::Spawn(int pos) {
  ElevatorBossUnit::Spawn(pos);
  // This has to follow the base Spawn, which sets the flag; otherwise Announce would return at
  // once and he would come unannounced.
  bossAlert = false;
}

bool ElevatorSkillBossUnit::CanBossMove() {
  // Company does not hold him, and he is announced at the first step he tries, even before the
  // battle state allows it.
  Announce();
  return Lift().State == STAGE_STATE::BATTLE;
}

void ElevatorSkillBossUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill,
                                             GameUnit& Sender, const EffectTarget& effectTarget, bool isIgnoreProtect) {
  ElevatorBossUnit::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  isStart = true;
}

/// A skill that reaches nobody is tried again.
void ElevatorSkillBossUnit::PlayNextAction() {
  constexpr float again = 3;
  bool fights = isStart && !isDieUnit && tmpSkill && Lift().State == STAGE_STATE::BATTLE;
  // The clock runs on through a stun or an attack, so a skill that fell due meanwhile starts as
  // soon as he is free. It follows the battle's speed: at a TimeScale of 0.5, a frame of 0.02
  // takes off 0.01.
  if (isStart && !isDieUnit) cooldownTime -= manager->TimeScale() * TimeControl::CurrentDeltaTime;
  if (!fights || cooldownTime >= 0 || State() == UNIT_STATE::ATTACK_ING || unit->Buffs.isStun)
    return ElevatorBossUnit::PlayNextAction();
  SetAni(UNIT_ANI::IDLE);
  AttackTargets found = FindUnitTarget::FindTargetUnit(*this, tmpSkill);
  // With a target the full cool time begins; without one he waits 3 battle seconds and searches
  // anew.
  cooldownTime = FindThreadTarget(tmpSkill, found) ? float(tmpSkill->Cooltime) : again;
}

/// His usual blows have the same clips, but nobody holds his breath for them.
void ElevatorSkillBossUnit::AniKeyEvent(std::string_view name) {
  if (name == "skill_start" && UsesSkill()) {
    SkillMoments::Speak(*this, *pSkill);
    SetLayer(engine::Layer::SkillUnit);
    // The layer is put back by the callback, which may run after he is destroyed; hence the Ref
    // and the test on it.
    return SkillMoments::Of(*manager).Begin(*this, SkillMoments::ofBoss, true, [self = Ref<GameUnit>(*this)] {
      if (self) self->SetLayer(self->BaseLayer());
    });
  }
  // If no moment of his was open, End gives false and the base class handles the name, as for a
  // usual blow.
  if (name == "skill_end" && SkillMoments::Of(*manager).End(*this)) return;
  ElevatorBossUnit::AniKeyEvent(name);
}
