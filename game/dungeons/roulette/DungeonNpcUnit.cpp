/*
 * Runs the monsters of the dungeon and the gate, which is a unit of the same family. A monster
 * spawned at a numbered point passes it through the virtual Place, by which subclasses move it to
 * the gate or to the touch hero. Outside of the BATTLE state the living stand idle and damage is
 * dropped. The gate reports its death to the battle straight away; the key events of its clip then
 * slow time down, restore it and send DUNGEON_BOSS_KILL, at which the listening monsters die.
 */
#include "game/dungeons/roulette/DungeonNpcUnit.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/World.h"
#include "game/battle/party/TouchAttack.h"
#include "game/battle/view/ShakeCamera.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/dungeons/RouletteTables.h"
#include "game/dungeons/roulette/MainBattle_RouletteDungeon.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

MainBattle_RouletteDungeon& DungeonNpcUnit::Dungeon() const {
  return static_cast<MainBattle_RouletteDungeon&>(*manager);
}

// --- Coming and going ------------------------------------------------------------------------------------------------

void DungeonNpcUnit::ChildInit() {
  MarchingMonster::ChildInit();
  // Each monster rolls its own distance around 5, so a group does not change height at one place.
  // The size below is drawn from the separate random stream for looks.
  yChaseDistance = 5.f + float(RandonSeed().range(-1, 1));
  if (goUnit) goUnit->setScale(goUnit->scale() * (1 + 0.1f * float(world().random().looks.range(0, 3))));
  // Only the monster named by the level's BuffMonID gets the buff. A missing row or an unknown
  // BuffID leaves it without one.
  const Excel::RouletteDungeonData* level = Dungeon().Row();
  auto* buff = level && level->BuffMonID == unit->Idx()
                   ? SheetList::Inst->dic_Buff->TryGetValue(std::uint64_t(level->BuffID))
                   : nullptr;
  if (buff) isBuffTarget(*buff, 0, false, TargetPosition, TargetPosition, this, nullptr);
}

void DungeonNpcUnit::Spawn(int pos) {
  MarchingMonster::Spawn(pos);
  // The base has set SpawnPosition by now. The unit and its TargetPosition must follow the shifted
  // point before DropIn starts from there.
  SpawnPosition = Place(SpawnPosition);
  SetPosition(SpawnPosition);
  TargetPosition = MainTF().position();
  DropIn();
}

void DungeonNpcUnit::Spawn() {
  MarchingMonster::Spawn();
  // Place is not asked here: the unit drops in where the base has put it.
  DropIn();
}

void DungeonNpcUnit::reSetTerminated() {
  MarchingMonster::reSetTerminated();
  // Opened here and closed in ReleaseEvent, so that a released unit no longer hears the gate.
  hearsGate.Open();
}

void DungeonNpcUnit::ReleaseEvent() {
  MarchingMonster::ReleaseEvent();
  hearsGate.Close();
}

/// Nobody outlives the gate.
void DungeonNpcUnit::SuicideSelf(GameEvent&) { SetUnitDieStatus(); }

Vec3 DungeonNpcBossRegenUnit::Place(Vec3 point) const { return {Dungeon().GatePosition().x, point.y, point.z}; }

// A point at -3 with the touch hero at 20 gives 17. Without him the point is taken as it stands.
Vec3 DungeonNpcAroundTouchAttackUnit::Place(Vec3 point) const {
  float x = TouchAttack::Ins ? TouchAttack::Ins->MainTF().position().x : 0;
  return {point.x + x, point.y, point.z};
}

// --- The fight -------------------------------------------------------------------------------------------------------

/// Outside of the fight all hold still.
void DungeonNpcUnit::PlayNextAction() {
  // The dead take the full path in any state; only the living are held in idle.
  if (manager->State == STAGE_STATE::BATTLE || isDieUnit) return MarchingMonster::PlayNextAction();
  BaseUnit::PlayNextAction();
  SetAni(UNIT_ANI::IDLE);
}

Vec2 DungeonNpcUnit::StepTo(const GameUnit& target) const {
  Vec2 step = MarchingMonster::StepTo(target);
  // Nearness is measured to its own target, but the height it then takes is the touch hero's, even
  // if it is after the guest. Flyers keep the step of the base.
  bool isClose = std::abs(target.TargetPosition.x - TargetPosition.x) < yChaseDistance;
  if (isClose && TouchAttack::Ins && !unit->IsAirGround())
    step.y = (TouchAttack::Ins->TargetPosition.y - TargetPosition.y) * std::min(StepSeconds(), 1.f);
  return step;
}

GameUnit::BarStyle DungeonNpcUnit::BarOf() const {
  // The bar goes by this Idx and not by isBoss.
  constexpr int strongest = 300501;
  return unit->Idx() == strongest ? BarStyle::boss : BarStyle::none;
}

void DungeonNpcUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                      const EffectTarget& effectTarget, bool isIgnoreProtect) {
  // A shot that lands after the end can thus no longer kill anybody, the gate included.
  if (manager->State != STAGE_STATE::BATTLE) return;
  MarchingMonster::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
}

// --- The gate --------------------------------------------------------------------------------------------------------

void DungeonNpcBossUnit::PlayNextAction() {
  // Calls BaseUnit directly and so leaves out the marching and fighting of the other monsters.
  BaseUnit::PlayNextAction();
  if (manager->State == STAGE_STATE::BATTLE) UpdateBuff();
}

void DungeonNpcBossUnit::SetAni(UNIT_ANI ani, int idx, GameUnit* Target) {
  // Requests to run or strike are dropped. The shake is no request either: DisplayOnDamaged sets
  // its clip directly.
  if (ani == UNIT_ANI::IDLE || ani == UNIT_ANI::DIE) DungeonNpcUnit::SetAni(ani, idx, Target);
}

void DungeonNpcBossUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill,
                                          GameUnit& Sender, const EffectTarget& effectTarget, bool isIgnoreProtect) {
  DungeonNpcUnit::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  const Excel::Ani& clips = *unit->Ani;
  // Checked after the base call, since this blow may have been the last. Shaking starts only from
  // idle, so quick blows do not restart it and the burst is not overwritten.
  if (!aniMgr || isDieUnit || aniMgr->playing() != clips.Idle) return;
  aniMgr->set(0, clips.Damaged, false);
  aniMgr->add(0, clips.Idle, true);
}

void DungeonNpcBossUnit::OnDeadEvent() {
  DungeonNpcUnit::OnDeadEvent();
  // The victory is settled at death, before the burst has played out.
  Dungeon().GateFalls();
}

void DungeonNpcBossUnit::AniKeyEvent(std::string_view name) {
  if (name == "slow_start") return SlowStart();
  if (name == "slow_end") return SlowEnd();
  DungeonNpcUnit::AniKeyEvent(name);
}

void DungeonNpcBossUnit::SlowStart() {
  if (!unit->isBoss) return;
  isSlowStart = true;
  manager->SetTimeScale(SheetList::Inst->dic_CONST->BossKillTimeScale);
  // Only sound and effects depend on being seen; the time scale and the events must come in any
  // case.
  if (BattleQueues::IsSeen()) {
    Resource::LoadAudioClip(SoundEnum::BOSS_DEAD, false);
    Vec3 head = MarkOf(&PuppetMarks::tpHead);
    if (Node* finish = ShakeCamera::CreateNewEffect("Effects/Monster/eff_finish_t", manager->node(), 0))
      finish->setPosition(TargetPosition + Vec3{head.x, head.y * 0.75f, 0});
    ShakeCamera::CreateNewEffect("Effects/Dungeon/Fx_port_explosion_1", node(), 0);
  }
  GameEventSubject::SendGameEvent(GameEventType::DUNGEON_BOSS_KILL_SLOWSTART);
}

void DungeonNpcBossUnit::SlowEnd() {
  // A slow_end without its start, or a second one, does nothing, so one burst sends
  // DUNGEON_BOSS_KILL once.
  if (!std::exchange(isSlowStart, false)) return;
  manager->SetTimeScale();
  if (BattleQueues::IsSeen()) ShakeCamera::CreateNewEffect("Effects/Dungeon/Fx_port_explosion_2", node(), 0);
  Play(UNIT_ANI::DIE, {"die_idle"});
  GameEventSubject::SendGameEvent(GameEventType::DUNGEON_BOSS_KILL);
}
