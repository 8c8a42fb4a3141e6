// The life of a fighting unit, and what it does in each state.
#include "game/battle/units/GameUnit.h"

#include "game/battle/MainBattle.h"
#include "game/battle/units/HpBar.h"
#include "game/battle/units/InGameTalk.h"
#include "game/battle/units/ShieldEffectManager.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"

GameUnit::GameUnit() { isDieUnit = true; }  // until it has looks
GameUnit::~GameUnit() = default;

void GameUnit::destroyed() {
  ReleaseEvent();
  attackTargets = {};
  buffCreateEffect.clear();
}

// --- Life ------------------------------------------------------------------------------------------------------------

void GameUnit::Init(std::shared_ptr<Status_Unit> record, MainBattle& battle, bool isStatusCalculateimmediately) {
  // Comes before ResetValue, whose isDieUnitStateSet counts a terminated unit as dead.
  reSetTerminated();
  unit = std::move(record);
  manager = battle;
  unit->SkillSeq.ResetIndex();
  attackTargets.reserve();
  ResetValue();
  // A used unit may still carry DIE, which would keep it dead, or IDLE, which SetAni would not
  // start again. SetState below then finds isDieUnit anew.
  aniNow = UNIT_ANI::NONE;
  if (!goUnit) SetSkinSystem();
  SetState(UNIT_STATE::IDLE);
  SetAni(UNIT_ANI::IDLE);
  // ResetValue has already set the scale, but perhaps before there was a puppet to take it.
  OnTimeScale();
  ChildInit();
  setRendereData();
  if (isStatusCalculateimmediately) {
    unit->CalcFinalStatus(0, 0);
    ApplyGameStats();
    isDieUnitStateSet();
  } else {
    // The answer may come after the unit is destroyed or bound to another record. The Ref catches
    // the first, the comparison with `of` the second; `of` is only compared, never followed.
    Status_Calculator::AddCalcStatus(*unit, [self = Ref<GameUnit>(*this), of = unit.get()](Status_Unit&) {
      if (self && self->unit.get() == of) self->UpdateSalcHpStatus();
    });
  }
  UpdateHpBarApplyBuffIcon();
  UpdateBuffEffect();
}

void GameUnit::ResetValue() {
  BaseUnit::ResetValue();
  ClearCurrentSkill();
  FirstCallHpSet = false;
  isDieUnitStateSet();
  UpdateHpBarApplyBuffIcon();
  UpdateBuffEffect();
}

void GameUnit::isDieUnitStateSet() {
  // This buff outweighs everything else: with it the unit counts as living even in state DEAD or
  // without looks.
  bool fury = unit && unit->Buffs.IsDeadManFury;
  isDieUnit = !fury && (!goUnit || _state == UNIT_STATE::DEAD || IsTerminated() || aniNow == UNIT_ANI::DIE);
}

void GameUnit::SetTerminated() {
  for (auto& [index, effect] : buffCreateEffect)
    if (effect && !Resource::Release(effect.get())) effect->destroy();
  buffCreateEffect.clear();
  BaseUnit::SetTerminated();
}

void GameUnit::Free() {
  ResetDialogue();
  FreeAnimation();
  ChildFree();
  BaseUnit::Free();
}

void GameUnit::DestoryGameObject() {
  // Clip and shield go while goUnit still stands; the base call drops it.
  FreeAnimation();
  BreakShieldView();
  BaseUnit::DestoryGameObject();
  ReleaseHpBar();
  aniMgr.reset();
  marks = nullptr;
  aniNow = UNIT_ANI::NONE;
  // Asked last, when goUnit is gone: without looks the unit counts as dead, unless the fury buff
  // holds.
  isDieUnitStateSet();
}

void GameUnit::OnTimeScale() {
  if (aniMgr) aniMgr->speed = TimeScale();
}

// --- The frame -------------------------------------------------------------------------------------------------------

void GameUnit::SetState(UNIT_STATE value) {
  if (!isDieUnit && value == UNIT_STATE::ATTACK_END && _state == UNIT_STATE::ATTACK_DELAY) return;
  _state = value;
  isDieUnitStateSet();
}

void GameUnit::PlayNextAction() {
  BaseUnit::PlayNextAction();
  if (manager->State == STAGE_STATE::IDLE) return StepInPeace();
  UNIT_STATE state = State();
  // Relies on the order of UNIT_STATE: whatever stands between these two counts as leaving. Such a
  // unit goes on with its own state outside BATTLE, while the others just walk.
  bool leaves = state >= UNIT_STATE::HIDE_MOVE && state <= UNIT_STATE::HIDE_CLOSE;
  if (manager->State != STAGE_STATE::BATTLE && !leaves) return MoveToTarget();
  UpdateBuff();
  // A stunned unit never gets to the switch, so AtkDelayTime does not run down meanwhile.
  if (unit->Buffs.isStun) {
    if (isDieUnit) return;
    if (_state == UNIT_STATE::ATTACK_ING) {
      if (pSkill && pSkill->IsSkill == 1 && unit->charType == UNIT_TYPE::Normal)
        GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_ATTACK_END);
      // The broken blow still counts as ended, so its pause follows once the stun is over.
      SetState(UNIT_STATE::ATTACK_END);
    }
    return SetAni(UNIT_ANI::STUN);
  }
  // Asked again although update asked before, since the buffs may have changed it in this frame.
  if (isDieUnit) return;
  switch (_state) {
    case UNIT_STATE::IDLE:
      SetAni(UNIT_ANI::IDLE);
      FindTarget();
      break;
    case UNIT_STATE::MOVE:
      SetAni(UNIT_ANI::RUN);
      MoveToTarget();
      break;
    case UNIT_STATE::ATTACK_END:
      SetAni(UNIT_ANI::IDLE);
      SetState(UNIT_STATE::ATTACK_DELAY);
      break;
    case UNIT_STATE::ATTACK_DELAY:
      // In the unit's own time: with 0.5 left and steps of 0.25 it turns IDLE in the second frame
      // and searches in the third. At double speed the steps are twice as long.
      AtkDelayTime -= StepSeconds();
      if (AtkDelayTime <= 0) SetState(UNIT_STATE::IDLE);
      break;
    // Reached only when isStun no longer holds, so the state is simply left.
    case UNIT_STATE::STUN:
      SetState(UNIT_STATE::IDLE);
      break;
    case UNIT_STATE::SPAWN_MOVE:
    case UNIT_STATE::HIDE_MOVE:
      SetAni(UNIT_ANI::RUN);
      MoveSpawObj();
      break;
    // Unlike the other walks in and out, this one looks for a target at every step.
    case UNIT_STATE::TOUCH_RETREAT:
      SetAni(UNIT_ANI::RUN);
      MoveSpawObj();
      FindTarget();
      break;
    case UNIT_STATE::RAID_DEPORT_HIDE:
      SetAni(UNIT_ANI::IDLE);
      break;
    default:
      break;  // the kinds that have such a state see to it
  }
}

// --- Place -----------------------------------------------------------------------------------------------------------

UNIT_GENERIC GameUnit::AttackGroup() const {
  switch (GENERIC()) {
    case UNIT_GENERIC::PC_UNIT:
      return UNIT_GENERIC::NPC_UNIT;
    case UNIT_GENERIC::NPC_UNIT:
      return UNIT_GENERIC::PC_UNIT;
    // Kinds that are neither heroes nor monsters have no side to strike.
    default:
      return UNIT_GENERIC::NONE;
  }
}

void GameUnit::SetPosition(Vec3 pos) { node().setPosition({pos.x, pos.y, pos.y}); }

// Adds y to z as well, which keeps z following y as SetPosition set it.
void GameUnit::MoveTranslate(float x, float y) { node().setPosition(node().position() + Vec3{x, y, y}); }

void GameUnit::LookAt(Vec3 target) {
  bool toTheRight = TargetPosition.x < target.x;
  // TurnUnit runs only when the side changes. A target at the same x counts as left.
  if (toTheRight == LastLookAt) return;
  LastLookAt = toTheRight;
  TurnUnit();
}

bool GameUnit::IsCollision(Vec3 pos) const {
  // Width and Height reach to each side of the middle: at x 10 with a width of 2, everything from
  // 8 to 12 is inside.
  return std::abs(pos.x - TargetPosition.x) <= unit->Width() && std::abs(pos.y - TargetPosition.y) <= unit->Height();
}

void GameUnit::SetUnitRaidDeportOn() {
  if (isDieUnit) return;
  Vec3 at = node().position();
  // Only x is kept; y and z stay on the node and are read from there on the way back.
  raidDeportBeforPosX = at.x;
  node().setPosition({0, at.y, at.z});
  SetState(UNIT_STATE::RAID_DEPORT_HIDE);
}

void GameUnit::SetUnitRaidDeportOff() {
  // Without this check, a unit that was never hidden would jump to an old x.
  if (isDieUnit || _state != UNIT_STATE::RAID_DEPORT_HIDE) return;
  Vec3 at = node().position();
  node().setPosition({raidDeportBeforPosX, at.y, at.z});
  SetState(UNIT_STATE::IDLE);
}
