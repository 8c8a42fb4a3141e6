// The touch hero's taps and blows.
#include "game/battle/party/TouchAttack.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/run/skills/Season2SkillCooltimeControl.h"
#include "game/services/options/GameOption.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"

using STATS = App::Enum::STATS;

namespace {

FORGET([] { TouchAttack::Ins.reset(); });
constexpr double comboPause = 0.7;  // seconds without a blow

}  // namespace

// --- Life ------------------------------------------------------------------------------------------------------------

struct TouchAttack::Hearing {
  GameEventType type;
  void (TouchAttack::*handler)(GameEvent&);
};

// reSetTerminated and ReleaseEvent both walk this table, so whatever is registered is also taken
// off again.
const TouchAttack::Hearing TouchAttack::hearings[] = {
    {GameEventType::PC_UNIT_END_SKILL_DARK_DISAPPEAR, &TouchAttack::PC_UNIT_END_SKILL_DARK_DISAPPEAR},
    {GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR, &TouchAttack::PC_UNIT_USE_SKILL_DARK_APPEAR},
    {GameEventType::UNIT_TOUCHATTACK_IS_DIE, &TouchAttack::UNIT_TOUCHATTACK_IS_DIE},
    {GameEventType::RAID_ENTER_STAGING, &TouchAttack::RaidEnterStaging},
    {GameEventType::COSTUME_IS_SET, &TouchAttack::COSTUME_IS_SET},
    {GameEventType::TOUCHATTACK_SKILL_DUMPKILL, &TouchAttack::DumpKill},
};

void TouchAttack::reSetTerminated() {
  AppUnitPc::reSetTerminated();
  // Taken off before they are put on, so that a second call does not leave him hearing each event
  // twice.
  ReleaseEvent();
  for (auto& one : hearings) GameEventSubject::RegisterHandler(one.type, {this, one.handler});
}

void TouchAttack::ReleaseEvent() {
  AppUnitPc::ReleaseEvent();
  for (auto& one : hearings) GameEventSubject::UnregisterHandler(one.type, {this, one.handler});
}

/// Nobody takes him out while he drives; the end of a scene frees him all the same.
void TouchAttack::SetTerminated() {
  if (IsDriving()) return;
  AppUnitPc::SetTerminated();
  ReleaseEvent();
}

void TouchAttack::DestoryGameObject() {
  if (Ins.held() == this) Ins.reset();  // after a revival the next one stands already
  AppUnitPc::DestoryGameObject();
  ReleaseEvent();
}

void TouchAttack::ChildInit() {
  Ins = this;
  AppUnitPc::ChildInit();
  if (aniMgr) QX_ViewSpineCharacter::SetWarhandMask(*aniMgr, false);
}

void TouchAttack::ResetValue() {
  if (ActiveAutoSkillAction && AutoActionSkill) Tell(false, AutoActionSkill->ID);
  // Not SetState, which would refuse while he drives.
  setBaseState(UNIT_STATE::IDLE);
  attackSeqIndex = 0;
  TouchAttackTarget.reset();
  AppUnitPc::ResetValue();
  // Null when the unit carries other data; SetAdditional checks for that.
  DataUnit = dynamic_cast<AppDataTouchAttack*>(unit.get());
  LastAttackTime = LastRealTouchTime = 0;
  isDead = HideStage = ReservedAttack = isRaidIdle = false;
}

void TouchAttack::COSTUME_IS_SET(GameEvent& ge) {
  if (IsMe(ge.ReadInt())) setUnitSkinData();
}

void TouchAttack::PC_UNIT_USE_SKILL_DARK_APPEAR(GameEvent& ge) {
  // Both values are read before the test, in the order in which they were sent. A negative id
  // means everybody. `false` changes nothing here: the way back to the usual layer comes with
  // PC_UNIT_END_SKILL_DARK_DISAPPEAR.
  bool dark = ge.ReadBool();
  int id = ge.ReadInt();
  if (dark && (id < 0 || IsMe(id))) SetLayer(engine::Layer::SkillUnit);
}

void TouchAttack::PC_UNIT_END_SKILL_DARK_DISAPPEAR(GameEvent& ge) {
  int id = ge.ReadInt();
  if (id < 0 || IsMe(id)) SetLayer(engine::Layer::TopEffect);
}

// --- The frame -------------------------------------------------------------------------------------------------------

void TouchAttack::PlayNextAction() {
  // Waiting at the raid gate he neither fights nor walks, so the combo, the search and the skill's
  // clock all rest.
  if (isRaidIdle) return BaseUnit::PlayNextAction();
  CheckAttackSeq();
  AppUnitPc::PlayNextAction();
  // The base's part of the frame may have ended his life.
  if (isDieUnit) return;
  switch (_state) {
    case UNIT_STATE::MOVE:
      if (attackTargets.empty()) setBaseState(UNIT_STATE::IDLE);
      return;
    case UNIT_STATE::HIDE_OPEN:
      return SetHideOpenCall();
    case UNIT_STATE::RAID_ENTER:
      return GoToGate();
    case UNIT_STATE::PUSH_ATTACK:
    case UNIT_STATE::DASH:
      return;
    default:
      break;
  }
  // The time of a charged skill runs only in the states that get this far; while he moves, dashes
  // or is pushed it stands still.
  if (!ActiveAutoSkillAction) return;
  *ActiveAutoSkillAction -= TimeControl::CurrentDeltaTime * manager->TimeScale();
  if (*ActiveAutoSkillAction > 0) return;
  // The gauge and the skill are cleared before the event, so that listeners already find the skill
  // over.
  autoSkillGauge = 0;
  ClearCurrentSkill();
  GameEventSubject::SendGameEvent(GameEventType::UNIT_CAR_UPDATE);
}

/// Death passes whatever he does.
void TouchAttack::SetState(UNIT_STATE value) {
  if (IsDriving() && value != UNIT_STATE::DEAD) return;
  if (value == UNIT_STATE::ATTACK_END) {  // he knows no pause after a blow
    GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_TOUCH_ATTACK);
    SetAni(UNIT_ANI::IDLE);
    // AppUnitPc gets IDLE in place of ATTACK_END, after the event has told of the finished blow.
    value = UNIT_STATE::IDLE;
  } else if (value == UNIT_STATE::SPAWN_MOVE) {
    autoSkillGauge = 0;
    isDead = false;
    GameEventSubject::SendGameEvent(GameEventType::UNIT_CAR_UPDATE);
  }
  AppUnitPc::SetState(value);
}

// Writes the state past SetState: it works while he drives too and sends none of the events there.
// The resets and the raid scene use it for that.
void TouchAttack::setBaseState(UNIT_STATE state) {
  _state = state;
  isDieUnitStateSet();
}

void TouchAttack::AniKeyEvent(std::string_view name) {
  if (name == "attack_end") SetWidthThresholdEnd(false);
  AppUnitPc::AniKeyEvent(name);
}

void TouchAttack::setRendereData() { SetWidthThresholdEnd(false); }

// Replaces the puppet's whole pixel effect, so `false` clears it. The outline is 3 wide in the
// colour of his looks, or red and 2 wide when that text is no colour.
void TouchAttack::SetWidthThresholdEnd(bool on) {
  if (!aniMgr) return;
  engine::PixelEffect effect;
  if (on) {
    auto color = engine::Color::parse(unit->Ani->OutLineColor);
    effect.outline = color ? *color : engine::Color{1, 0, 0, 1};
    effect.outlineWidth = color ? 3 : 2;
  }
  aniMgr->effect = effect;
}

void TouchAttack::Face(bool right) {
  LastLookAt = right;
  TurnUnit();
}

// --- A tap -----------------------------------------------------------------------------------------------------------

/// Only who fights from the air is out of his reach.
bool TouchAttack::CanChoose(const GameUnit& monster) const { return !monster.unit->IsAirGround(); }

// The monster's depth does not count. tap.z is the same for all monsters of one tap, so it
// lengthens the distances but does not change which is nearest.
float TouchAttack::TapDistance(const GameUnit& monster, Vec3 tap) const {
  Vec3 at = monster.TargetPosition;
  return std::hypot(at.x - tap.x, at.y - tap.y, tap.z);
}

// Monsters near the right edge and beyond cannot be chosen: with the camera at x 20 and a width of
// 10 the limit is x 29.
float TouchAttack::TapLimit() const { return manager->cameraPosition.x + manager->cameraWidth - 1; }

// Answers whether the tap counts. An ordinary tap only chooses the monster; the blow itself comes
// from NormalAttackCall. A call with both autoAttack and isRealTouch, unless forced, merely keeps
// the pace of the gauge and leaves the target as it is.
bool TouchAttack::TouchAttackCall(Vec3 position, bool ForceCall, bool autoAttack, bool isRealTouch) {
  bool onlyForGauge = autoAttack && isRealTouch;
  UNIT_STATE state = State();
  bool free = state == UNIT_STATE::IDLE || state == UNIT_STATE::MOVE || state == UNIT_STATE::ATTACK_END;
  // When he is free, any call may pass. During ATTACK_ING only a tap for the gauge does, and even
  // ForceCall does not help; in the remaining states only ForceCall does.
  if (isRaidIdle || (!free && !(state == UNIT_STATE::ATTACK_ING ? onlyForGauge : ForceCall))) return false;
  if (!ForceCall) {
    // The pauses are measured in real time and shrink with his speed: 0.2 seconds become 0.1 at a
    // TimeScale of 2. The lower bound avoids a division by zero when time stands still.
    double now = TimeControl::RealtimeSinceStartup, pace = std::max(TimeScale(), 0.01f);
    if (onlyForGauge) {
      if (now - LastRealTouchTime < Constants().TouchAttackGaugeRecorverTime / pace) return false;
      LastRealTouchTime = now;
      return true;
    }
    // LastAttackTime is set by the blow, not by the tap, so taps that lead to no blow do not
    // lengthen the pause.
    if (now - LastAttackTime <= Constants().TouchAttackDelayTime / pace) return false;
  }
  GameUnit* nearest = nullptr;
  float distance = 0, limit = TapLimit();
  for (GameUnit& monster : manager->ctrlList.GetUnit(AttackGroup())) {
    if (monster.isDieUnit || monster.TargetPosition.x >= limit || !CanChoose(monster)) continue;
    float its = TapDistance(monster, position);
    // Of two monsters equally far away the first in the list stays chosen.
    if (nearest && its >= distance) continue;
    nearest = &monster;
    distance = its;
  }
  // The same monster is not chosen again while his target list is filled. If none is in range,
  // Choose gets null and the old target is dropped.
  if (!nearest || TouchAttackTarget != nearest || attackTargets.empty()) Choose(nearest);
  return nearest;
}

void TouchAttack::Choose(GameUnit* monster) {
  // The flag leaves the old target before it goes to the new one, so the two do not carry it
  // together.
  if (TouchAttackTarget) TouchAttackTarget->SetAttackFlag(false);
  TouchAttackTarget = monster;
  attackTargets.clear();
  if (!monster) return;
  monster->SetAttackFlag(true);
  AimAtTarget();
}

// Builds the target list from the first group of the current skill and the chosen monster; without
// a skill or group it stays empty. It has to run again whenever pSkill or the target changes,
// otherwise the list belongs to the blow before.
void TouchAttack::AimAtTarget() {
  attackTargets.clear();
  if (!pSkill || pSkill->Group().empty()) return;
  AttackTarget& set = attackTargets.Add(*pSkill->Group()[0]);
  if (TouchAttackTarget) set.targetList.push_back(TouchAttackTarget);
}

// --- A blow ----------------------------------------------------------------------------------------------------------

float TouchAttack::Reach() const { return pSkill && !pSkill->Group().empty() ? pSkill->Group()[0]->Distance : 0; }

// Only the distance in x counts; MoveToTarget evens out y on the way. Without a skill Reach is 0,
// and only a target at exactly his x would be near enough.
bool TouchAttack::IsInReachOfBlow(const GameUnit& target) const {
  return std::abs(target.TargetPosition.x - TargetPosition.x) <= Reach();
}

// Only asks and starts nothing. CheckDelayTime answers true while he has to wait, hence the
// negation.
bool TouchAttack::CheckNormalAttack() {
  GameUnit* target = TouchAttackTarget.get();
  return !CheckDelayTime() && !isDieUnit && !isRaidIdle && target && !target->isDieUnit && CanChoose(*target) &&
         _state != UNIT_STATE::ATTACK_ING && !ActiveAutoSkillAction && IsInReachOfBlow(*target);
}

bool TouchAttack::NormalAttackCall(bool iscallThread) {
  if (unit->Buffs.isStun) return false;
  // Cleared before the attempt, so a blow that fails is not tried again from the reservation. A
  // stunned hero has already left above and keeps it.
  ReservedAttack = false;
  GameUnit* nobody = nullptr;
  return CheckUseSkill(iscallThread, nobody);
}

bool TouchAttack::CheckUseSkill(bool iscallThread, GameUnit*& Target) {
  // The caller gets null in any case, as whom he strikes is decided by TouchAttackTarget alone.
  Target = nullptr;
  GameUnit* target = TouchAttackTarget.get();
  if (CheckDelayTime() || isDieUnit || !target || !pSkill || !IsInReachOfBlow(*target)) return false;
  AimAtTarget();
  // The search hands its blow to the manager's queue, while a direct call starts the clip at once.
  if (iscallThread)
    manager->SetAniQUeAction(*this, pSkill->GetSeqNo(), target);
  else
    SetAni(UNIT_ANI::SKILL, pSkill->GetSeqNo(), target);
  LookAt(target->TargetPosition);
  SetState(UNIT_STATE::ATTACK_ING);
  LastAttackTime = TimeControl::RealtimeSinceStartup;
  // Only the number moves on. pSkill remains the blow being struck until ClearCurrentSkill fetches
  // the next one.
  attackSeqIndex++;
  return true;
}

void TouchAttack::ClearCurrentSkill() {
  // Must be asked before the reset below. After a charged skill the combo starts over, while after
  // an ordinary blow the number is kept and leads to the next one.
  if (ActiveAutoSkillAction) {
    if (!unit->Buffs.isChangeProjectile) SetLayer(BaseLayer());
    attackSeqIndex = 0;
  }
  ActiveAutoSkillAction.reset();
  isCallThread = false;
  pSkill = unit->SkillSeq.GetSeq(attackSeqIndex);
  AimAtTarget();
  SetState(UNIT_STATE::IDLE);
}

void TouchAttack::CheckAttackSeq() {
  if (attackSeqIndex == 0 || !pSkill || pSkill->IsSkill != 0 || _state == UNIT_STATE::ATTACK_ING) return;
  // A pause in real time, whatever the speed of the battle.
  if (TimeControl::RealtimeSinceStartup - LastAttackTime <= comboPause) return;
  int length = unit->PlayerSheet ? int(unit->PlayerSheet->MeleeSkillSeq.size()) : 0;
  // Goes back to the start of the current round, not to the very first blow: with a round of 3,
  // number 7 becomes 6, and 6 stays 6. Without a sheet it becomes 0.
  attackSeqIndex -= length ? attackSeqIndex % length : attackSeqIndex;
  pSkill = unit->SkillSeq.GetSeq(attackSeqIndex);
  AimAtTarget();
}

/// What he fires with a charged skill may call for the next search at once.
void TouchAttack::isCreateProjectileAttakEnd() {
  if (ActiveAutoSkillAction) FindTarget();
}

float TouchAttack::SkillReach(const Excel::Active&, const Excel::ActiveDataGroup& part) const { return part.Distance; }

// --- Going there and back --------------------------------------------------------------------------------------------

void TouchAttack::FindTarget() {
  if (isCallThread || CheckDelayTime()) return;
  // Stands for a search under way and keeps a second from being queued. FindThreadTarget and
  // ClearCurrentSkill take it back.
  isCallThread = true;
  FindUnitTarget::AddFindTargetObj(*this, unit->SkillSeq.Current());
}

/// The search only tells him whether anybody is left; whom he strikes the player chooses.
bool TouchAttack::FindThreadTarget(const Excel::Active*, AttackTargets& found) {
  // Comes before every return: left set, it would make FindTarget refuse from then on.
  isCallThread = false;
  if (isDieUnit) return false;
  if (found.empty()) {
    ClearCurrentSkill();
    return false;
  }
  CheckMainCharMove(true, found);
  return true;
}

// Decides what comes next: wait and go home without a target, rest when it is dead, run when it is
// too far, or strike on arrival. True tells MoveToTarget not to take a step in this frame.
bool TouchAttack::CheckMainCharMove(bool iscallThread, const AttackTargets& targets) {
  if (CheckDelayTime()) return false;
  if (isDieUnit || ActiveAutoSkillAction) return true;
  GameUnit* target = TouchAttackTarget.get();
  if (!target) {
    // Anybody alive and within reach of a choice, less than one camera width to either side, keeps
    // him where he is: with the camera at x 20 and a width of 10, from x 10 to 30.
    bool anybody = false;
    for (const AttackTarget& set : targets)
      for (auto& one : set.targetList)
        anybody |= one && !one->isDieUnit && CanChoose(*one) &&
                   std::abs(one->TargetPosition.x - manager->cameraPosition.x) < manager->cameraWidth;
    if (!anybody && !isInSpawnPosition) ReturnToSpawnPos();
    return false;
  }
  if (target->isDieUnit) {
    // The wait before going home starts anew with each target that he loses or runs after.
    RetreatWaitTime = 0;
    SetState(UNIT_STATE::IDLE);
    ReservedAttack = isInSpawnPosition = false;
    return true;
  }
  if (!IsInReachOfBlow(*target)) {
    isInSpawnPosition = false;
    RetreatWaitTime = 0;
    if (_state != UNIT_STATE::MOVE) {
      SetState(UNIT_STATE::MOVE);
      // Reserved once, at the start of the run, so that the tap that sent him off ends in a blow
      // when he arrives.
      ReservedAttack = true;
    }
    return false;
  }
  // After a run he strikes from the left.
  if (_state != UNIT_STATE::MOVE || TargetPosition.x >= target->TargetPosition.x - 0.8f * Reach()) return false;
  // With a Reach of 2 and the target at x 5 he can strike from x 3, has to be left of 3.4, and
  // MoveToTarget aims at 3.2. Coming from the right, he therefore runs past the target first.
  RetreatWaitTime = 0;
  SetState(UNIT_STATE::IDLE);
  isInSpawnPosition = false;
  // exchange takes the reservation as it reads it, so one run gives one blow.
  if (std::exchange(ReservedAttack, false)) NormalAttackCall(iscallThread);
  return true;
}

void TouchAttack::MoveToTarget() {
  // The check comes before the step: it may end the run and strike, and a step after that would
  // carry him on during the blow.
  if (CheckDelayTime() || CheckMainCharMove(false, attackTargets)) return;
  GameUnit* target = TouchAttackTarget.get();
  if (!target || target->isDieUnit) return;
  LookAt(target->TargetPosition);
  float step = unit->Final_MOVSPD() * StepSeconds();
  // A distance of 4 gives the full step, one of 0.5 half of it. Both axes are reckoned apart.
  auto toward = [&](float from, float to) { return std::clamp(to - from, -1.f, 1.f) * step; };  // slower at the end
  MoveTranslate(toward(TargetPosition.x, target->TargetPosition.x - 0.9f * Reach()),
                toward(TargetPosition.y, target->TargetPosition.y));
}

bool TouchAttack::ReturnToSpawnPos() {
  // Grows by one frame's time per call, not by the time between two calls, so how often the search
  // reports decides how long he really waits.
  RetreatWaitTime += TimeControl::CurrentDeltaTime;
  if (RetreatWaitTime < Constants().Mainchar_WaitTimer * TimeScale()) return false;
  Spawn();
  // True means that the wait is over, also when he is already at home or on his way and nothing
  // new begins.
  if (_state == UNIT_STATE::TOUCH_RETREAT || _state == UNIT_STATE::MOVE || isInSpawnPosition) return true;
  Face(false);
  isInSpawnPosition = false;
  SetState(UNIT_STATE::TOUCH_RETREAT);
  return true;
}

// --- Stats -----------------------------------------------------------------------------------------------------------

void TouchAttack::SetAdditional() {
  // Gives him a share of the strongest hero's attack. If that is 200, the ratio 0.5 and his own
  // increase 0.1, he gets 120 on top. It has to be reckoned again when the heroes' attack changes.
  if (!DataUnit) return;
  BigIntegerExtend strongest;
  for (GameUnit& hero : manager->ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
    if (hero.unit && hero.unit->charType == UNIT_TYPE::Normal && dynamic_cast<AppUnitPc*>(&hero))
      strongest = std::max(strongest, hero.unit->Final_ATK());
  DataUnit->SetAdditionalATK(
      strongest * (Constants().MainCharAtkRatio + DataUnit->GetStats()[STATS::TouchAttack_IncreaseAtk].ToFloat()));
}

void TouchAttack::ApplyGameStats() {
  // Goes first, so that the base works with the new bonus.
  SetAdditional();
  AppUnitPc::ApplyGameStats();
}

void TouchAttack::setNowHp(const BigIntegerExtend& newHp) {
  // Sent while the old HP still stand, so a skill may answer before the deadly value is written.
  // The value is passed on all the same.
  if (newHp <= 0) GameEventSubject::SendGameEvent(GameEventType::TOUCHATTACK_SKILL_TRY_USE_DEADMANFURY);
  AppUnitPc::setNowHp(newHp);
}

void TouchAttack::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                   const EffectTarget& effectTarget, bool isIgnoreProtect) {
  // Null without an account or its cooldown control; then no critical hit is blocked.
  Season2SkillCooltimeControl* skills = Account::isSetInst() ? Account::Inst->s2CooltimeManager.get() : nullptr;
  if (bCritical && skills && skills->CanBlockCritAtk()) {
    // The block is used up even when effects are switched off and no text appears.
    skills->BlockCrit();
    if (GameOption::ShowEffect())
      DisplayText(Excel::SheetList::Inst->dic_CONST_STRING->FONTCOLOR_PLAYER_MISS, "block", Constants().DAMAGED_Normal,
                  false);
  } else {
    AppUnitPc::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  }
  // Counts blocked hits as well, but only those that come from the other side.
  if (Sender.GENERIC() == UNIT_GENERIC::NPC_UNIT)
    GameEventSubject::SendGameEvent(GameEventType::TOUCHATTACK_SKILL_CONDITION_BEHIT);
}
