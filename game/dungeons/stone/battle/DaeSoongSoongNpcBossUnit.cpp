/*
 * Runs the giant's fight, from his fall into the ring to his rages. PlayNextAction() gives a step
 * either to a sweep or to the script of timed skills. A sweep is led by animations: SetAni()
 * notices the wind-up, OnAniComplete() lets him turn, StepSweep() moves him and strikes, and the
 * end of the slowing animation hands back to the script. Script and sweep share the clock t, so it
 * is set to 0 wherever one takes over from the other. Blows against him are booked as damage with
 * the battle and leave his HP alone.
 */
#include "game/dungeons/stone/battle/DaeSoongSoongNpcBossUnit.h"

#include <algorithm>
#include <cmath>

#include "game/combat/search/FindUnitTarget.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/dungeons/stone/StoneDay.h"
#include "game/dungeons/stone/battle/AppDataDaeSoongSoongBossNPC.h"
#include "game/dungeons/stone/battle/DaeSoongSoongPcUnit.h"
#include "game/dungeons/stone/battle/MainBattle_DaeSoongSoong.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;
using enum GameEventType;

// The skills that mean one side of the ring only.
static constexpr int toTheLeft = 300901, toTheRight = 300902;

// The cast is unchecked: he may only stand in a MainBattle_DaeSoongSoong, and his unit must be the
// record that Record() casts to.
MainBattle_DaeSoongSoong& DaeSoongSoongNpcBossUnit::Battle() const {
  return static_cast<MainBattle_DaeSoongSoong&>(*manager);
}
const AppDataDaeSoongSoongBossNPC& DaeSoongSoongNpcBossUnit::Record() const {
  return static_cast<const AppDataDaeSoongSoongBossNPC&>(*unit);
}

// --- He comes --------------------------------------------------------------------------------------------------------

void DaeSoongSoongNpcBossUnit::ChildInit() {
  // OnAniComplete() waits for the end of this fall and then calls Begin().
  AppUnitNPC::ChildInit();
  SetAni(UNIT_ANI::FALL);
}

/// From here on the heroes fight, and the time runs.
void DaeSoongSoongNpcBossUnit::Begin() {
  // The first row's wait is counted from here, not from the start of his fall.
  t = 0;
  if (auto* hide = SheetList::Inst->dic_Projectile->TryGetValue(Record().Stat().BuffProjectile))
    isBuffTarget(*hide, 0, false, TargetPosition, TargetPosition, this, nullptr);
  Battle().OnNpcBossUnitSpawnMoveCompleted();
  TellStats();
}

// The HP shown are multiplied by what his buffs make of damage, so this is called again after a
// change of grade.
void DaeSoongSoongNpcBossUnit::TellStats() {
  GameEventSubject::SendGameEvent(DUNGEON_CHANGE_LEVEL, unit->Final_ATK().ToDisplay(), unit->Final_Def().ToDisplay(),
                                  (unit->Final_MaxHp() * unit->Buffs.GetMaxDamage()).ToDisplay());
}

/// As long as he is the ceiling nothing tells him apart from it.
void DaeSoongSoongNpcBossUnit::setRendereData() {
  if (isDown)
    AppUnitNPC::setRendereData();
  else if (aniMgr)
    aniMgr->effect = {};
}

void DaeSoongSoongNpcBossUnit::AniKeyEvent(std::string_view name) {
  // The exchange sets isDown before setRendereData() reads it, so his normal look comes with the
  // first landing. Later ones only shake the camera.
  if (name == "land" && !std::exchange(isDown, true)) setRendereData();
  if (name == "land" || name == "roar") GameEventSubject::SendGameEvent(SHAKE_CAMERA, 0.6f, 0.25f, 1);
  AppUnitNPC::AniKeyEvent(name);
}

// --- What he does ----------------------------------------------------------------------------------------------------

void DaeSoongSoongNpcBossUnit::PlayNextAction() {
  if (sweep != Sweep::none) return StepSweep();
  if (manager->State == STAGE_STATE::BATTLE) RunScript();
  AppUnitNPC::PlayNextAction();
}

/// Only what he spends between two skills counts.
void DaeSoongSoongNpcBossUnit::RunScript() {
  if (aniNow != UNIT_ANI::SKILL) t += StepSeconds();
  auto rows = SheetList::Inst->dic_StoneDungeonBattleData->Values();
  std::size_t count = SheetList::Inst->dic_StoneDungeonBattleData->Count();
  if (count == 0) return;
  // With waits of 5 and 8 seconds he uses the first skill once t is above 5, then the second one
  // after every further 8, because aiIdx stops at the last row.
  const Excel::StoneDungeonBattleData& due = *std::next(rows.begin(), std::ptrdiff_t(aiIdx));
  if (t <= due.BattleTime) return;
  // Clock and row move on even if Use() finds nobody to hit: such a skill is left out, not tried
  // again.
  t = 0;
  if (auto* skill = SheetList::Inst->dic_Active->TryGetValue(due.UseSkill)) Use(*skill);
  aiIdx = std::min(aiIdx + 1, count - 1);
}

void DaeSoongSoongNpcBossUnit::Use(const Excel::Active& skill) {
  AttackTargets found = FindUnitTarget::FindTargetUnit(*this, &skill);
  for (AttackTarget& part : found) {
    // A hero at x = 0 belongs to both sides and is hit by either skill.
    std::erase_if(part.targetList, [&](auto& hero) {
      float x = hero ? hero->TargetPosition.x : 0;
      return !hero || (skill.ID == toTheLeft && x > 0) || (skill.ID == toTheRight && x < 0);
    });
    // Kept for Strike(), which runs long after this call. It must be set before FindThreadTarget()
    // starts the skill.
    if (auto* shot = SheetList::Inst->dic_Projectile->TryGetValue(part.activeGroup->KeyEvent))
      sweepSkill = &skill, sweepDamage = shot;
  }
  if (!FindThreadTarget(&skill, found)) return;
  if (skill.ID == toTheLeft || skill.ID == toTheRight) LastLookAt = skill.ID == toTheRight;
}

void DaeSoongSoongNpcBossUnit::SetAni(UNIT_ANI ani, int idx, GameUnit* Target) {
  if (ani == UNIT_ANI::SKILL && aniNow == UNIT_ANI::SKILL) aniNow = UNIT_ANI::IDLE;  // else it would not begin again
  AppUnitNPC::SetAni(ani, idx, Target);
  // The base class may have kept another animation; then no sweep may begin.
  if (ani != UNIT_ANI::SKILL || aniNow != ani) return;
  if (aniName == windsUp) {
    sweep = Sweep::windsUp;
    // The order starts from its first entry, and the first pair is marked while he still winds up,
    // before he moves.
    atkFlow = 0;
    MarkNext();
  }
  if (aniName == rages && UICtrl::Inst)
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_ClearPanel,
                            {LocalizationUI::GetUiText(Excel::LanguageEnum::Dungeon_UI_Book_RAGE)});
}

void DaeSoongSoongNpcBossUnit::OnAniComplete(engine::PuppetEntry& track) {
  // The end of an animation that has been replaced meanwhile must not move the sweep on.
  if (track.name != aniName) return;
  if (aniName == windsUp) {
    Play(UNIT_ANI::SKILL, {spins, true});
    sweep = Sweep::turns;
    t = 0;
    return;
  }
  if (aniName == slowsDown) {
    sweep = Sweep::none;
    t = 0;
  }
  // Read before the base call, so that a change of aniNow in there can't hide that he has just
  // landed.
  bool appears = aniNow == UNIT_ANI::FALL;
  if (aniName == rages) Rage();
  AppUnitNPC::OnAniComplete(track);
  if (appears) Begin();
}

// --- He sweeps the ring ----------------------------------------------------------------------------------------------

namespace {

/// The way of a sweep: to the left edge, over to the right one, and back to the middle, a second each. On it he passes
/// each place twice.
struct Passed {
  int leg, nearPlace;  // and the next place, which stands behind or before it
};
// Places stand in pairs, 1 with 2 up to 7 with 8, and an entry names the first of its pair. 5 and
// 7 lie outermost, left and right, so the middle leg passes 5, 1, 3, 7. Entries must stay in the
// order of his way, as StepSweep() stops at the first one not yet passed.
constexpr Passed order[] = {{0, 1}, {0, 5}, {1, 5}, {1, 1}, {1, 3}, {1, 7}, {2, 7}, {2, 3}};
constexpr int legs = 3;
constexpr float beyond = 1.2f;  // the farthest places

float mix(float from, float to, float part) { return from + (to - from) * std::clamp(part, 0.f, 1.f); }

}  // namespace

/// Neither his buffs nor his states go on meanwhile. Whatever a long frame has skipped is struck all the same.
void DaeSoongSoongNpcBossUnit::StepSweep() {
  TargetPosition = node().position();
  if (sweep != Sweep::turns) return;
  t += StepSeconds();
  auto at = [&](int place) {
    const CharacterSpawn* point = Battle().PointOf(place);
    return point ? point->SpawnMove.x : 0.f;
  };
  // He turns a fifth farther out than the outermost places, so that he truly passes them: with
  // place 5 at -2 he goes to -2.4.
  float left = beyond * at(5), right = beyond * at(7);
  int leg = std::min(int(t), legs - 1);
  // Squaring part makes him gain speed on the middle leg: between -2.4 and 2.4 he is only at -1.2
  // after half of it. As mix() holds part at 1, a frame that ends beyond the last leg leaves him
  // exactly at 0.
  float part = t - float(leg), x = leg == 0   ? mix(0, left, part)
                                   : leg == 1 ? mix(left, right, part * part)
                                              : mix(right, 0, part);
  SetPosition({x, TargetPosition.y, 0});
  TargetPosition = node().position();
  bool isMarked = true;
  // Say the pairs stand at -2, -1, 1 and 2, and a long frame takes t from 0.5 to 1.6. He is then
  // at about -0.67 on leg 1: the open entry of leg 0 counts as passed, so do 5 and 1 of leg 1, and
  // place 3 ends the loop. Three pairs are struck in this one frame.
  for (; atkFlow < std::size(order); atkFlow++) {
    const Passed& next = order[atkFlow];
    float place = at(next.nearPlace);
    bool isPassed = leg > next.leg || t >= legs || (leg == next.leg && (leg == 1 ? x > place : x < place));
    if (!isPassed) break;
    Strike(next.nearPlace);
    Strike(next.nearPlace + 1);
    isMarked = false;
  }
  if (!isMarked) MarkNext();
  // With t at 3 or more the loop above has struck all that was left, so no entry stays open when
  // he slows down.
  if (t < legs) return;
  sweep = Sweep::slowsDown;
  Play(UNIT_ANI::SKILL, {slowsDown});
}

// Answers with a list of its own, so a strike doesn't walk through the battle's list while heroes
// fall.
std::vector<DaeSoongSoongPcUnit*> DaeSoongSoongNpcBossUnit::HeroesAt(int place) const {
  std::vector<DaeSoongSoongPcUnit*> there;
  for (GameUnit& one : manager->ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
    if (auto* hero = dynamic_cast<DaeSoongSoongPcUnit*>(&one); hero && !hero->isDieUnit && hero->GetSpawnPos() == place)
      there.push_back(hero);
  return there;
}

/// Whom he reaches next stands on a red ring.
void DaeSoongSoongNpcBossUnit::MarkNext() {
  // The old rings go first, even when nothing follows: after the last entry this only clears.
  ClearMarks();
  if (atkFlow >= std::size(order) || !BattleQueues::IsSeen()) return;
  for (int place : {order[atkFlow].nearPlace, order[atkFlow].nearPlace + 1})
    for (auto* hero : HeroesAt(place))
      if (Node* ring =
              Resource::LoadResource("Effects/Monster/eff_stone_mark", ResourceState::PoolObject, &hero->node()))
        marked.emplace_back(*ring);
}

void DaeSoongSoongNpcBossUnit::ClearMarks() {
  // An entry may have become empty since, and only a ring that still exists can be released.
  for (auto& ring : marked)
    if (ring) Resource::Release(ring.get());
  marked.clear();
}

void DaeSoongSoongNpcBossUnit::DestoryGameObject() {
  // The rings hang on the heroes' nodes, not on his, so they would outlast him.
  ClearMarks();
  AppUnitNPC::DestoryGameObject();
}

/// A share of what the hero has at his best, whatever he wears.
void DaeSoongSoongNpcBossUnit::Strike(int place) {
  // Without a projectile from Use() a sweep passes over the heroes without harm.
  if (!sweepDamage) return;
  for (DaeSoongSoongPcUnit* hero : HeroesAt(place)) {
    EffectTarget effect{.ParentPosition = TargetPosition,
                        .ProjectilePosition = hero->TargetPosition,
                        .ActiveData = sweepSkill,
                        .Projectile = sweepDamage,
                        .bApplyEffect = true};
    // Neither his attack nor his grade counts here: a hero with 2000 MaxHP and an AtkRate of 0.25
    // is dealt 500, before whatever WhirlwindDamage() makes of it.
    hero->WhirlwindDamage(hero->MaxHP() * sweepDamage->AtkRate, *this, effect);
  }
}

/// Behind the last grade he only shouts.
void DaeSoongSoongNpcBossUnit::Rage() {
  auto& record = static_cast<AppDataDaeSoongSoongBossNPC&>(*unit);
  // Grades are climbed one by one, so a gap in the sheet ends the climb just as the last grade
  // does.
  auto* next = SheetList::Inst->dic_StoneDungeonBossStat->TryGetValueWithGrade(record.Stat().BattleGrade + 1);
  if (!next) return;
  record.ChangeBattleGrade(*next);
  TellStats();
}

// --- What he takes ---------------------------------------------------------------------------------------------------

void DaeSoongSoongNpcBossUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill,
                                                GameUnit& Sender, const EffectTarget& effectTarget,
                                                bool isIgnoreProtect) {
  // Set only while the base class works out this blow; it tells setNowHp() that the change comes
  // from a hit, and whose it is.
  striker = &Sender;
  AppUnitNPC::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  striker = nullptr;
}

/// What a blow would take from his HP is its damage; they stay what they are.
void DaeSoongSoongNpcBossUnit::setNowHp(const BigIntegerExtend& newHp) {
  if (!striker) return AppUnitNPC::setNowHp(newHp);
  // With 1000 HP and a blow that would leave 700, 300 are booked for the striker and NowHP stays
  // 1000. Changes outside a blow take the usual way above.
  Battle().AddDamage(NowHP - newHp, *striker);
}

/// Nobody stuns him.
bool DaeSoongSoongNpcBossUnit::isBuffTarget(const Excel::Projectile& desc, int skillLevel, bool bApplyEffect,
                                            Vec3 ProjectilePosition, Vec3 ParentPosition, GameUnit* sender,
                                            const Excel::Active* nowSkill) {
  // A projectile whose Buff_Par names no row is refused as well, since its type can't be told.
  auto* row = SheetList::Inst->dic_Buff->TryGetValue(std::uint64_t(desc.Buff_Par));
  return row && row->Type != Excel::Buff::stun &&
         AppUnitNPC::isBuffTarget(desc, skillLevel, bApplyEffect, ProjectilePosition, ParentPosition, sender, nowSkill);
}
// Buffs that come without a projectile arrive here, so the stun must be refused in both overloads.
bool DaeSoongSoongNpcBossUnit::isBuffTarget(const Excel::Buff& desc, int skillLevel, bool bApplyEffect,
                                            Vec3 ProjectilePosition, Vec3 ParentPosition, GameUnit* sender,
                                            const Excel::Active* nowSkill) {
  return desc.Type != Excel::Buff::stun &&
         AppUnitNPC::isBuffTarget(desc, skillLevel, bApplyEffect, ProjectilePosition, ParentPosition, sender, nowSkill);
}
