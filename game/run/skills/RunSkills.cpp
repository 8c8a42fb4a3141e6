/*
 * Runs the touch hero's skills in a run battle. Events feed the conditions of the skills and raise
 * a count of tries, and Step spends those tries once a frame, then lets rests run down and looks
 * for skills that start by themselves. Taps, tries and the boost meet in Ask, which checks
 * silence, death and readiness and lets a place through once per frame. The skill that saves him
 * from death goes round Ask. Look makes the snapshot that buttons draw from, and changes nothing.
 */
#include "game/run/skills/RunSkills.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/battle/party/TouchAttack.h"
#include "game/battle/view/ShakeCamera.h"
#include "game/characters/collections/heroes/Character.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/AchievementManager.h"
#include "game/run/MainBattle_Run.h"
#include "game/run/skills/Season2SkillCooltimeControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

using enum GameEventType;
using Condition = TouchSkill::TouchSkillCondition;

namespace {

/// Skills with rules of their own, by their number.
enum Number {
  strikesWhoIsNear = 5,
  startsAgain = 16,
  jumps = 17,
  lastLight = 19,
  blocks = 23,
  lastMinute = 27,
  answers = 29
};
constexpr int worksByItself = 2;  // SkillActivePasiveType

TouchAttack* Hero() { return TouchAttack::Ins.get(); }

}  // namespace

// Three events share one handler, as each may mean that the boost has to be read anew. The last
// attempt is set to now, so the boost waits its full pause before it first fires.
RunSkills::RunSkills(MainBattle_Run& of)
    : hears{{GameEventType::ASSETPANEL_UPDATE_SHOPBUFF, {this, &RunSkills::ASSETPANEL_UPDATE_SHOPBUFF}},
            {GameEventType::ASSETPANEL_SET_SHOPBUFF, {this, &RunSkills::ASSETPANEL_UPDATE_SHOPBUFF}},
            {GameEventType::ASSETPANEL_STAGE, {this, &RunSkills::ASSETPANEL_UPDATE_SHOPBUFF}},
            {GameEventType::TOUCHATTACK_SKILL_CONDITION_HIT, {this, &RunSkills::HIT}},
            {GameEventType::TOUCHATTACK_SKILL_CONDITION_BEHIT, {this, &RunSkills::BEHIT}},
            {GameEventType::TOUCHATTACK_SKILL_CONDITION_KILL, {this, &RunSkills::KILL}},
            {GameEventType::TOUCHATTACK_SKILL_TRY_USE_DEADMANFURY, {this, &RunSkills::TRY_USE_DEADMANFURY}},
            {GameEventType::TOUCHATTACK_DECREASE_SKILL_COOLTIME, {this, &RunSkills::DECREASE_SKILL_COOLTIME}},
            {GameEventType::PC_UNIT_USE_SKILL_SUCESS, {this, &RunSkills::PC_UNIT_USE_SKILL_SUCESS}},
            {GameEventType::UNIT_STAT_DEPORT_ON, {this, &RunSkills::UNIT_STAT_DEPORT_ON}},
            {GameEventType::UNIT_STAT_DEPORT_OFF, {this, &RunSkills::UNIT_STAT_DEPORT_OFF}}},
      battle(of),
      lastAtkTime(TimeControl::CurTime) {}

// Null for an empty place, for an id without a row, and for all places while he is away. As
// ForEach passes over such places, their rests stand still and their conditions do not count in
// that time.
TouchSkill* RunSkills::SkillAt(int place) const {
  Character* hero = TouchSkill::TouchHero();
  const int* id = hero && !isAway ? hero->s2EquipSkill.TryGetValue(place) : nullptr;
  return id && Excel::SheetList::Inst->dic_Active->ContainsKey(*id)
             ? Account::Inst->s2CooltimeManager->TryGetTouchSkill(*id)
             : nullptr;
}

template <class F>
void RunSkills::ForEach(F&& does) {
  for (int place = 0; place < places; place++)
    if (TouchSkill* skill = SkillAt(place)) does(place, *skill);
}

RunSkills::Place RunSkills::Look(int place) const {
  TouchSkill* skill = SkillAt(place);
  if (!skill) return {};
  Place seen{.skill = skill->active(), .status = Status::idle};
  if (!Hero() || Hero()->isDead) {
    seen.status = Status::Die;
  } else if (skill->cooldownTime > 0) {
    seen.status = Status::SkillCoolTime;
    seen.rest = skill->cooldownTime;
    // A rest can be longer than the skill's own time, so the longest value seen counts too. With
    // 10 as its own time, 15 as the longest and 12 left, the whole is 15 and the ring stands at
    // 0.8, not above 1.
    seen.whole = std::max({skill->Cooltime(), skill->cooldownTime, longest[std::size_t(place)]});
  } else {
    if (!skill->CanUseSkill()) seen.status = Status::Condition;
    seen.share = skill->GetHPRatio();
    int hits = skill->GetMaxHitValue(), beHits = skill->GetMaxBeHitValue();
    if (seen.skill->SkillNumber == blocks) {
      seen.needed = Account::Inst->s2CooltimeManager->MaxCritBlockCount();
      // Counts down what is left: with 3 blocks possible and 1 used it shows 2 of 3.
      seen.count = seen.needed - skill->BlockCount;
    } else if (beHits > 0 && (hits == 0 || skill->HitValue() >= hits)) {
      // Hits come first. A skill that needs 5 hits and 3 blows shows the hits until all 5 are
      // there, and then the blows.
      seen.needed = beHits, seen.count = skill->BeHitValue();
    } else {
      // A skill that waits for neither ends up here with 0 needed, which the button takes as no
      // gauge.
      seen.needed = hits, seen.count = skill->HitValue();
    }
  }
  return seen;
}

bool RunSkills::IsSilent() { return Hero() && Hero()->Data().Buffs.IsSilence(); }

// --- The frame -------------------------------------------------------------------------------------------------------

/// Skills that an event has called for fire here, when the shot or blow that brought it is over.
void RunSkills::Step() {
  // Must come before the tries, or a place that asked in the last frame would be turned away in
  // this one.
  hasAsked.fill(false);
  // Each event gets its own attempt, and it is spent even if nothing fires. Three hits in one
  // frame mean three attempts and so up to three draws of luck, but Ask lets one of them through.
  for (int place = 0; place < places; place++)
    for (int& left = tries[std::size_t(place)]; left > 0; left--) TryUseSkill(place);
  if (Hero() && !Hero()->isDead) ForEach([&](int place, TouchSkill& skill) { Step(place, skill); });
}

void RunSkills::Step(int place, TouchSkill& skill) {
  float& most = longest[std::size_t(place)];
  // Read before the rest runs down, so a new rest is noted at full length. At the end of the rest
  // it goes back to 0, so one long rest does not shrink the ring of the next.
  most = skill.cooldownTime > 0 ? std::max(most, skill.cooldownTime) : 0;
  if (skill.cooldownTime > 0) {
    if (!battle.OnPauseTime()) skill.TickCooldownTime(TimeControl::CurrentDeltaTime);
    return;
  }
  const Excel::Active& row = *skill.active();
  // The blocking skill is not fired from here, even when it is ready.
  if (row.SkillNumber == blocks || !skill.CanUseSkill() || !IsFree()) return;
  // Less than half of the time is left: under 30 of 60 seconds. The first test keeps a battle
  // without a time limit from dividing by zero.
  bool isLate = battle.TotalRemainTime > 0 && battle.RemainTime / battle.TotalRemainTime < 0.5f;
  if ((row.SkillNumber == lastMinute && isLate) || row.SkillActivePasiveType == worksByItself ||
      (row.SkillNumber == strikesWhoIsNear && HasSomebodyNear(row)))
    Ask(place);
  if (isEnableAutoSkill && skill.CanCallAutoSkill()) FireByBoost(place);
}

bool RunSkills::IsFree() const {
  return !ShakeCamera::isGrayScale() && battle.TimeScale() != 0 && battle.State == STAGE_STATE::BATTLE;
}

/// First a glance, then the search: it is asked in every frame.
bool RunSkills::HasSomebodyNear(const Excel::Active& skill) const {
  float reach = 0;
  // The glance takes the farthest reach of all parts, so it may let a monster through that is too
  // far for some of them, but it misses none that is within reach along x.
  for (auto* part : skill.Group()) reach = std::max(reach, part->Distance);
  auto isNear = [&](const GameUnit& monster, float within) {
    return std::abs(monster.TargetPosition.x - Hero()->TargetPosition.x) <= within;
  };
  bool anybody = false;
  for (GameUnit& monster : battle.ctrlList.GetUnit(Hero()->AttackGroup()))
    anybody |= !monster.isDieUnit && isNear(monster, reach);
  if (!anybody) return false;
  // Here each target is measured against the reach of the very part that found it.
  for (const AttackTarget& part : FindUnitTarget::FindTargetUnit(*Hero(), &skill))
    for (auto& target : part.targetList)
      if (target && isNear(*target, part.activeGroup->Distance)) return true;
  return false;
}

/// Any attempt makes all of them wait anew. The first waits the least, and so comes first.
void RunSkills::FireByBoost(int place) {
  constexpr double perPlace = 0.5;
  // With a timer of 2 seconds the first place waits 2 and the third 3. While the first is ready it
  // keeps setting the clock back, so later places get their turn when those before them rest or
  // still wait.
  double pause = Excel::SheetList::Inst->dic_CONST->AutoSkillTimer + perPlace * place;
  if (TimeControl::CurTime - lastAtkTime <= pause) return;
  lastAtkTime = TimeControl::CurTime;
  // The clock is already set, so a turn that is refused here is used up too.
  if (battle.hasDamagedSomeOne && !UICtrl::Inst->IsActivePanel(UI_PANEL::QX_TeamLevelUp)) Ask(place);
}

// --- Using one -------------------------------------------------------------------------------------------------------

void RunSkills::Tap(int place) {
  TouchSkill* skill = SkillAt(place);
  // The answer to whether it can be used now is left to Ask.
  if (skill && skill->CanCallAutoSkill() && battle.State == STAGE_STATE::BATTLE) Ask(place);
}

void RunSkills::Ask(int place) {
  TouchSkill* skill = SkillAt(place);
  if (!skill || hasAsked[std::size_t(place)] || IsSilent() || !Hero() || Hero()->isDead || !skill->CanUseSkill())
    return;
  // Marked before the attack starts, so a second try in the same frame cannot start it again.
  hasAsked[std::size_t(place)] = true;
  Hero()->StartChargingAttack(skill->active()->ID);
}

/// What it waited for has happened.
void RunSkills::TryUseSkill(int place) {
  TouchSkill* skill = SkillAt(place);
  if (!skill || !Hero() || !IsFree() || !battle.hasDamagedSomeOne) return;
  const Excel::Active& row = *skill->active();
  // Skills that work by themselves are left to Step, and those that can be tapped are left to the
  // player and the boost.
  if (row.SkillActivePasiveType == worksByItself || !skill->CanUseSkill() || skill->CanCallAutoSkill()) return;
  if (skill->IsCallSpecial()) {
    // Two skills must draw a 0 first, and the others go without a draw. The last-minute skill does
    // not fire from an event at all, as Step watches its time.
    bool isLucky = row.SkillNumber != startsAgain && row.SkillNumber != answers;
    if (row.SkillNumber != lastMinute && (isLucky || BaseUnit::RandonSeed().range(0, 2) == 0)) Ask(place);
    return;
  }
  // Any other skill fires as soon as one of its parts finds a target.
  for (const AttackTarget& part : FindUnitTarget::FindTargetUnit(*Hero(), &row))
    if (!part.targetList.empty()) return Ask(place);
}

// --- What happens ----------------------------------------------------------------------------------------------------

void RunSkills::ASSETPANEL_UPDATE_SHOPBUFF(GameEvent&) {
  isEnableAutoSkill = Account::Inst->shops->buffGroup.UpdateShopBuffControl(ShopBuff::AUTO_SKILL);
}

void RunSkills::HIT(GameEvent& ge) {
  std::uint64_t struck = ge.ReadULong();
  ForEach([&](int place, TouchSkill& skill) {
    skill.SetCondition(Condition::HIT, struck);
    // Just counted here. The attempt itself waits for the next Step.
    tries[std::size_t(place)]++;
  });
}

void RunSkills::BEHIT(GameEvent&) {
  ForEach([&](int place, TouchSkill& skill) {
    skill.SetCondition(Condition::BEHIT, 0);
    tries[std::size_t(place)]++;
  });
}

/// Each skill that he has with him heals him while he fights on past his death.
void RunSkills::KILL(GameEvent&) {
  ForEach([&](int place, TouchSkill& skill) {
    skill.SetCondition(Condition::KILLCOUNT, 1);
    tries[std::size_t(place)]++;
    TouchAttack* hero = Hero();
    if (hero && hero->Data().Buffs.IsDeadManFury) {
      EffectTarget effect;
      effect.hardCodeType = EffectTarget::stolenLife;
      // With 4 skills, 1000 full HP and a recover value of 0.05, one kill asks for 50 HP four
      // times. With no skill along there is no heal.
      hero->RecoverHpValue(hero->MaxHP() * hero->Data().Buffs.DeadManFuryRecoverValue(), &effect);
    }
    if (skill.active()->SkillNumber == jumps) GameEventSubject::SendGameEvent(TOUCHATTACK_SKILL_DUMPKILL);
  });
}

/// He would die now. There is no time for questions.
void RunSkills::TRY_USE_DEADMANFURY(GameEvent&) {
  ForEach([&](int place, TouchSkill& skill) {
    // Goes round Ask, so neither silence nor an unmet condition holds it back; a rest does. The
    // mark is still set, so an Ask before the next Step is turned down.
    if (skill.active()->SkillNumber != lastLight || skill.cooldownTime > 0 || !Hero() || !IsFree()) return;
    hasAsked[std::size_t(place)] = true;
    Hero()->StartChargingAttack(skill.active()->ID);
  });
}

void RunSkills::DECREASE_SKILL_COOLTIME(GameEvent& ge) {
  float seconds = ge.ReadFloat();
  // Unlike the rest in Step, this runs down even while the battle's time is paused.
  ForEach([&](int, TouchSkill& skill) { skill.TickCooldownTime(seconds); });
}

void RunSkills::PC_UNIT_USE_SKILL_SUCESS(GameEvent& ge) {
  int id = ge.ReadInt();
  // While the boost is on, no use counts for the quest, not even one that was tapped.
  if (isEnableAutoSkill) return;
  ForEach([&](int, TouchSkill& skill) {
    if (skill.active()->ID == id)
      Account::Inst->achievement->UpdateQuestData(AchievementManager::UseCharacterSkill, 1, -1, true);
  });
}

// Events about other heroes leave the flag as it is: they add false here, and in the handler below
// they keep what is there.
void RunSkills::UNIT_STAT_DEPORT_ON(GameEvent& ge) { isAway |= ge.ReadInt() == Excel::CharacterDic::TouchAttackIdx; }
void RunSkills::UNIT_STAT_DEPORT_OFF(GameEvent& ge) { isAway &= ge.ReadInt() != Excel::CharacterDic::TouchAttackIdx; }
