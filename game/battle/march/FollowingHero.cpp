/*
 * Moves one member of the party along behind the touch hero and chooses whom he strikes. Each
 * frame first settles what leaves him no choice, such as a stun or a field that is not in battle,
 * then whether he must catch up, and only then whether he walks on or acts through the base class.
 * The mode that derives from this decides where he stands and how far behind he belongs.
 */
#include "game/battle/march/FollowingHero.h"

#include <algorithm>
#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/MyExtensions.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

float FollowingHero::TouchPace() { return TouchAttack::Ins ? TouchAttack::Ins->Data().Final_MOVSPD() : 0; }

void FollowingHero::ResetValue() {
  EventHandlePcUnit::ResetValue();
  isOutOfCamera = false;
}

// --- The frame -------------------------------------------------------------------------------------------------------

void FollowingHero::PlayNextAction() {
  // This counts on the order of the enum: every state from HIDE_MOVE up to RAID_DEPORT_HIDE is
  // taken as leaving.
  bool leaves = _state >= UNIT_STATE::HIDE_MOVE && _state <= UNIT_STATE::RAID_DEPORT_HIDE;
  if (leaves || unit->Buffs.isStun) return EventHandlePcUnit::PlayNextAction();
  BaseUnit::PlayNextAction();
  if (manager->State == STAGE_STATE::IDLE) {  // he runs, and the field comes to him
    LookAt(TargetPosition + Vec3{1, 0, 0});
    SetAni(UNIT_ANI::RUN);
    return UpdateBuff();
  }
  if (manager->State != STAGE_STATE::BATTLE) return SetAni(UNIT_ANI::IDLE);
  // Catching up has already moved him and ended his blow, so the frame stops here; going on could
  // move him a second time.
  if (CatchesUp()) return UpdateBuff();
  if (_state == UNIT_STATE::SPAWN_MOVE) {
    // He is done with coming in when the touch hero is. The qualified call goes straight to
    // GameUnit, past any override.
    if (TouchAttack::TouchAttackState() != UNIT_STATE::SPAWN_MOVE) GameUnit::SetState(UNIT_STATE::IDLE);
    SetAni(UNIT_ANI::RUN);
    MoveSpawObj();
  } else if (_state == UNIT_STATE::IDLE && TouchAttack::Ins) {
    UpdateSpeedAdder();
    if (!StandsHere()) {
      if (!pSkill) FindTarget();
      GoOn();
      return UpdateBuff();
    }
  }
  EventHandlePcUnit::PlayNextAction();
}

void FollowingHero::GoOn() {
  SetAni(UNIT_ANI::RUN);
  // The 1 only gives the direction; how far he gets depends on the pace.
  GoTo(TargetPosition.x + 1, Pace());
}

void FollowingHero::GoTo(float x, float pace) {
  LookAt({x, TargetPosition.y, TargetPosition.z});
  // The step is not cut short at x, so he may pass it by less than one step. At a pace of 6 and
  // 1/60 s that step is 0.1.
  MoveTranslate((x > TargetPosition.x ? pace : -pace) * StepSeconds(), 0);
}

/// Who has fallen out of the picture lets his blow be, and runs until he is where he belongs.
bool FollowingHero::CatchesUp() {
  // Starting and stopping have different limits, so he does not flicker between the two. He starts
  // when he is more than cameraWidth from the camera, and stops only near the touch hero: with
  // Behind() at 4 and a gap of 20 he runs until the gap is 4 or less. The flag remembers this
  // between frames.
  const TouchAttack* leader = TouchAttack::Ins.get();
  if (!leader || _state == UNIT_STATE::SPAWN_MOVE) return isOutOfCamera = false;
  if (std::abs(TargetPosition.x - manager->cameraPosition.x) > manager->cameraWidth) isOutOfCamera = true;
  float way = leader->TargetPosition.x - TargetPosition.x;
  if (!isOutOfCamera || std::abs(way) <= std::max(std::abs(Behind()), 1.f)) return isOutOfCamera = false;
  if (_state != UNIT_STATE::IDLE || pSkill) {
    SkillEnd();
    ClearCurrentSkill();
  }
  // Adding a frame to the largest float leaves it as it is, so the timer stays beyond any limit
  // until a new pace is drawn.
  speedTimer = std::numeric_limits<float>::max();  // a pace of his own again as soon as he is there
  constexpr float back = -0.3f;                    // who is ahead lets the others come
  SetAni(UNIT_ANI::RUN);
  // From behind he runs at 1.5 times the touch hero's pace by default; from ahead he turns and
  // comes back at 0.7 of it.
  GoTo(leader->TargetPosition.x, TouchPace() * (1 + (way > 0 ? CatchesUpBy() : back)));
  return true;
}

void FollowingHero::UpdateSpeedAdder() {
  auto& of = *Excel::SheetList::Inst->dic_CONST;
  // The time scale of the battle counts, so a faster battle changes the pace sooner.
  speedTimer += TimeControl::CurrentDeltaTime * manager->TimeScale();
  if (speedTimer < of.RaidRandomMoveSpdTime) return;
  additionalSpeed = float(MyExtensions::Next(RandonSeed(), of.RaidRandomMoveSpdMin, of.RaidRandomMoveSpdMax));
  speedTimer = 0;
}

bool FollowingHero::WaitsForTouchHero() const {
  UNIT_STATE his = TouchAttack::TouchAttackState();
  return his == UNIT_STATE::SPAWN_MOVE || his == UNIT_STATE::SPAWN_CALL;
}

// --- Whom he strikes -------------------------------------------------------------------------------------------------

bool FollowingHero::CanStrike(const GameUnit& target) const { return target.CanAttacked(); }

bool FollowingHero::DropsTarget(GameUnit& target) {
  constexpr float beyond = 2;
  // Who is up to 2 past the barricade stays in the list, though ChooseTarget passes him over for a
  // hero who does not strike from afar. With the barricade at 100, a monster at 101 is kept and
  // one at 103 is dropped.
  return EventHandlePcUnit::DropsTarget(target) || target.TargetPosition.x > manager->BarricadePosition + beyond;
}

/// Whoever stands behind him is always near enough.
bool FollowingHero::IsInReach(const AttackTarget& set, GameUnit& target) const {
  return target.TargetPosition.x - TargetPosition.x <=
         set.activeGroup->Distance + unit->Width() + target.Data().Width() + unit->addDistance();
}

/// Each part of a skill goes by the first whom it means. The blow begins when the first part reaches somebody.
GameUnit::Aim FollowingHero::ChooseTarget() {
  Aim aim;
  for (AttackTarget& set : attackTargets) {
    for (std::size_t i = 0; i < set.targetList.size();) {
      GameUnit* target = set.targetList[i].get();
      if (!target || DropsTarget(*target)) {
        // The next target slides into place i, so i must not move on here.
        set.targetList.erase(set.targetList.begin() + std::ptrdiff_t(i));
        continue;
      }
      i++;
      bool fits = CanStrike(*target);
      if (fits && !StrikesFromAfar() && target->TargetPosition.x > manager->BarricadePosition) continue;
      if (fits && (StrikesFromAfar() || IsInReach(set, *target))) {
        aim.target = target;
        aim.inReach = true;
      } else if (!aim.target) {
        // Somebody out of reach is still kept as the one to go to, but a later part that reaches
        // somebody replaces him.
        aim.target = target;
      }
      break;
    }
    // inReach stays set once a part has reached somebody, so this counts that part and all behind
    // it. Of two parts, reaching with the second alone gives 1, which is less than 2, and no blow
    // begins; reaching with the first gives 2.
    if (aim.inReach) aim.sets++;
  }
  if (aim.sets < attackTargets.size()) aim.inReach = false;
  return aim;
}

void FollowingHero::BeginBlow(GameUnit* target, bool iscallThread) {
  if (target) LookAt(target->TargetPosition);
  EventHandlePcUnit::BeginBlow(target, iscallThread);
}
