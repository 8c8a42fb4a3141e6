/*
 * Carries a raid monster from its appearance to its death: it gives it a place and a size, turns
 * blows into lost HP and reports them to the raid battle. DUNGEON_BOSS_KILL is heard from
 * reSetTerminated until ReleaseEvent, and fells whoever still lives. A blow is recorded before
 * death is checked, so the last one counts as well.
 */
#include "game/raid/battle/boss/RaidNpcUnitBase.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/raid/battle/MainBattle_Raid.h"

using STATS = App::Enum::STATS;

MainBattle_Raid& RaidNpcUnitBase::Raid() const { return static_cast<MainBattle_Raid&>(*manager); }

// --- Life ------------------------------------------------------------------------------------------------------------

void RaidNpcUnitBase::reSetTerminated() {
  MarchingMonster::reSetTerminated();
  hearsRaid.Open();
}

void RaidNpcUnitBase::ReleaseEvent() {
  MarchingMonster::ReleaseEvent();
  hearsRaid.Close();
}

/// No two of a kind are equally tall, and a lesser boss towers over them.
void RaidNpcUnitBase::ChildInit() {
  MarchingMonster::ChildInit();
  if (!goUnit) return;
  constexpr float lesserBoss = 1.8f, sizes[] = {1, 1.1f, 1.2f};
  Vec3 size = goUnit->scale();
  float by = sizes[RandonSeed().range(0, 3)];
  // Dividing by the present height makes him exactly 1.8 high, whatever his scale was: at 1.2 the
  // factor is 1.5, and his width grows by the same. A guild's bosses keep the random factor.
  if (unit->isBoss && !Raid().Plan().form->byGuild) by = lesserBoss / size.y;
  goUnit->setScale({size.x * by, size.y * by, 1});
}

void RaidNpcUnitBase::Spawn(int pos) {
  // Cleared first, so that nothing of an earlier spawn remains when no point is found or the new
  // one is no jump point.
  JumpPosition.reset();
  SpawnPosition = {};
  const CharacterSpawn* point = manager->GetSpawn(CharacterSpawn::State::AroundTouchAtk, pos);
  if (point) {
    SpawnPosition = point->isJumpPos ? point->Spawn : point->SpawnMove;
    SpawnPosition.x += baseXPos;
    if (point->isJumpPos) JumpPosition = point->SpawnMove + Vec3{baseXPos, 0, 0};
  }
  SetPosition(SpawnPosition);
  TargetPosition = MainTF().position();
  if (!point) return;
  DropIn();
  if (!point->isAppearAni) return;
  SetLayer(engine::Layer::TopUnit);
  SetAni(UNIT_ANI::FALL);
}

// --- Blows -----------------------------------------------------------------------------------------------------------

void RaidNpcUnitBase::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                       const EffectTarget& effectTarget, bool isIgnoreProtect) {
  if (isDieUnit || manager->State != STAGE_STATE::BATTLE) return;  // whoever is in mid-swing at the end strikes in vain
  manager->hasDamagedSomeOne = true;
  AniDamageEffect(effectTarget);
  BigIntegerExtend taken = damage;
  if (!isIgnoreProtect) {
    // The cap comes before the decrease: 5000 capped to 1000 with a decrease of 0.3 leaves 700. A
    // decrease above 1 ends at 0 instead of turning the blow into healing.
    taken = CapDamage(taken);
    if (float decrease = DamageDecrease(); decrease != 0) taken *= std::max(0.f, 1 - decrease);
  }
  if (!Raid().Plan().form->byGuild && Account::isSetInst())
    taken *= 1 + Account::Inst->AccountState[STATS::COS_RAID_TEAM_DMG_DECREASE].ToFloat();
  // Has to be worked out before LoseHp changes NowHP. A blow of 500 against 120 HP is recorded as
  // 121, so a hero gains little in the record by striking far too hard.
  BigIntegerExtend recorded = std::min(taken, NowHP + 1);  // also what a shield takes
  LoseHp(taken);
  DisplayDamage(isSkill, taken, bCritical);
  Sender.TryStealLife(taken, *this);
  Raid().SaveDamaged(uniqueIdx, recorded, Sender);
  if (uniqueIdx != 0) manager->GameEventTypeAddQue(GameEventType::UNIT_UPDATE_HP);
  TellKill(Sender);
  CheckDeath();
  if (isDieUnit)
    Raid().SaveKilled(uniqueIdx, MaxHP());  // he falls in the next frame, and only then the battle may end
  else
    Stagger(Sender);
}

/// The boss takes all others along.
void RaidNpcUnitBase::SuicideSelf(GameEvent&) {
  if (isDieUnit) return;
  setNowHpBlank();
  SetUnitDieStatus();
}

void RaidNpcUnitBase::OnDeadEvent() {
  MarchingMonster::OnDeadEvent();
  if (unit->isBoss) GameEventSubject::SendGameEvent(GameEventType::RAID_MIDDLE_BOSS_KILL);
}
