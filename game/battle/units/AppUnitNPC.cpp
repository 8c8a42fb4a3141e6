/*
 * Adds to GameUnit what sets a monster apart: its place at a spawn point, its fall from a jump
 * point, and the stagger after a blow. The first step from a jump point starts FALL; while that
 * plays, SetState and SetAni let only death through, and OnAniComplete brings back IDLE. A blow
 * goes through GameUnit first and may then set staggeredAt, which CheckDelayTime measures in real
 * time and clears. Between reSetTerminated and SetTerminated it also hears events that make it
 * choose its targets anew.
 */
#include "game/battle/units/AppUnitNPC.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/GuideQuestControl.h"
#include "game/stage/supplies/SupplyBoxObjBoss.h"
#include "game/tables/heroes/Characters.h"
#include "game/ui/screens/QX_SpeechPanel.h"

// --- Coming and going ------------------------------------------------------------------------------------------------

void AppUnitNPC::Spawn(int pos) {
  // Cleared first, so that a used unit does not fall to the landing place of its last point.
  // Without a point for `pos` it stands at the default position.
  JumpPosition.reset();
  SpawnPosition = {};
  if (const CharacterSpawn* point = manager->GetSpawnNPC(pos)) {
    // A jump point has two places: the unit waits at Spawn and lands at SpawnMove with its first
    // step. At other points it stands at SpawnMove at once.
    SpawnPosition = point->isJumpPos ? point->Spawn : point->SpawnMove;
    if (point->isJumpPos) JumpPosition = point->SpawnMove;
  }
  SetPosition(SpawnPosition);
}

// JumpPosition is not filled again, so a unit that has already jumped walks on from SpawnPosition
// without another fall.
void AppUnitNPC::Spawn() {
  ClearCurrentSkill();
  SetPosition(SpawnPosition);
}

void AppUnitNPC::reSetTerminated() {
  GameUnit::reSetTerminated();
  hears.Open();
}

void AppUnitNPC::ReleaseEvent() { hears.Close(); }

void AppUnitNPC::SetTerminated() {
  ReleaseEvent();
  GameUnit::SetTerminated();
}

void AppUnitNPC::DestoryGameObject() {
  GameUnit::DestoryGameObject();
  // A stagger must not outlast the looks, or the next ones would begin held.
  staggeredAt.reset();
}

void AppUnitNPC::RetargetBarricadeUnit(GameEvent&) {
  if (!isDieUnit) FindTarget();
}

/// Whoever sees the decoy goes for it from now on.
void AppUnitNPC::CreateDummyPuppet(GameEvent& ge) {
  // Without a skill there is no range to search by, so the old targets stay.
  if (ge.ReadBool() && !isDieUnit && pSkill) attackTargets = FindUnitTarget::FindTargetUnit(*this, pSkill);
}

void AppUnitNPC::UpdateSalcHpStatus() {
  GameUnit::UpdateSalcHpStatus();
  if (manager) manager->UpdateCurrentHP(unit->Final_MaxHp());
}

// --- Moving ----------------------------------------------------------------------------------------------------------

void AppUnitNPC::MoveTranslate(float x, float y) {
  if (QX_SpeechPanel::SpeechPanelView) return;
  if (JumpPosition) {
    // The exchange empties JumpPosition as it is read, so the fall starts once.
    SetPosition(*std::exchange(JumpPosition, {}));
    SetAni(UNIT_ANI::FALL);
  }
  // A step refused during a fall or a stagger is dropped, not made up for later.
  if (aniNow != UNIT_ANI::FALL && !CheckDelayTime()) GameUnit::MoveTranslate(x, y);
}

// The looks face left at scale 1, and a target at the same x counts as left: from x 5, a target at
// 5 gives 1 and one at 6 gives -1. LastLookAt plays no part here.
void AppUnitNPC::LookAt(Vec3 target) { MainTF().setScale({target.x <= TargetPosition.x ? 1.f : -1.f, 1, 1}); }

/// Whoever falls does nothing else before it has landed, except die.
void AppUnitNPC::SetState(UNIT_STATE value) {
  if (aniNow != UNIT_ANI::FALL || value == UNIT_STATE::DEAD) GameUnit::SetState(value);
}

void AppUnitNPC::SetAni(UNIT_ANI ani, int idx, GameUnit* Target) {
  if (ani == UNIT_ANI::FALL) {
    // Calls the base directly, because the monster's own SetState would refuse FALL if it were
    // falling already.
    GameUnit::SetState(UNIT_STATE::FALL);
    return Play(UNIT_ANI::FALL, {FallClip()});
  }
  if (aniNow != UNIT_ANI::FALL || ani == UNIT_ANI::DIE) GameUnit::SetAni(ani, idx, Target);
}

void AppUnitNPC::OnAniComplete(engine::PuppetEntry& track) {
  if (aniNow != UNIT_ANI::FALL) return GameUnit::OnAniComplete(track);
  // The end of some other clip does not end the fall.
  if (track.name != aniName) return;
  if (BattleQueues::IsSeen()) Resource::LoadAudioClip(SoundEnum::CK_MONSTER_FALL, false);
  // Both calls go to GameUnit: aniNow is still FALL here, and the monster's own versions would
  // refuse IDLE and leave it hanging.
  GameUnit::SetAni(UNIT_ANI::IDLE);
  GameUnit::SetState(UNIT_STATE::IDLE);
}

// --- Blows -----------------------------------------------------------------------------------------------------------

void AppUnitNPC::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                  const EffectTarget& effectTarget, bool isIgnoreProtect) {
  // The base takes the blow first, since TellKill reads the HP that are left and Stagger asks
  // whether the unit still lives.
  GameUnit::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  TellKill(Sender);
  manager->GameEventTypeAddQue(GameEventType::UNIT_UPDATE_HP);
  Stagger(Sender);
}

void AppUnitNPC::TellKill(GameUnit& Sender) {
  if (NowHP <= 0 && Sender.Data().Idx() == Excel::CharacterDic::TouchAttackIdx)
    GameEventSubject::SendGameEvent(GameEventType::TOUCHATTACK_SKILL_CONDITION_KILL);
}

// A first value of 0.1 and 0.01 per level give 0.2 when GetLevel returns 10.
static float Grown(float first, float perLevel, const Status_Unit& unit) {
  return first + perLevel * float(unit.GetLevel(unit.Level()));
}

float BreakChance::Of(const Status_Unit& unit) {
  Inputs now{unit.UUID, unit.Level(), StatusDetail::Changes()};
  // An empty `known` equals nothing, so the first call works the chance out.
  if (known != now) {
    chance = Grown(unit.Breakrate(), unit.Breakrateinc(), unit);
    known = now;
  }
  return chance;
}

/// The attacker's force against its own footing. It counts from the first blow of several, and in real time: neither
/// slow motion nor a pause makes it longer.
void AppUnitNPC::Stagger(GameUnit& Sender) {
  const Status_Unit &own = Data(), &other = Sender.Data();
  // Shared by all monsters, so a blow that strikes many works out the attacker's side once;
  // `footing` belongs to each monster.
  static BreakChance force;  // of whoever struck last
  float chance = force.Of(other) - footing.Of(own);
  // Force 0.5 against footing 0.2 leaves 0.3, and a draw above that does nothing. With no chance
  // left nothing is drawn, so the battle's random sequence does not move on.
  if (chance <= 0 || MyExtensions::Next(RandonSeed(), 0, 1) > chance) return;
  float length =
      Grown(other.Breaktime(), other.Breaktimeinc(), other) - Grown(own.Breaktime(), own.Breaktimeinc(), own);
  if (length < 0) return;
  // Must read staggeredAt before the next line sets it, or an old delay would count as a running
  // one. If 0.5 s are running and a blow of 0.8 s follows, the hold ends 0.8 s after the first
  // blow.
  DamagedDelay = staggeredAt ? std::max(DamagedDelay, length) : length;
  if (!staggeredAt) staggeredAt = TimeControl::RealtimeSinceStartup;
  // Breaks off a walk or a blow. A falling monster goes on falling, because its SetState refuses
  // IDLE.
  if (!isDieUnit) SetState(UNIT_STATE::IDLE);
}

bool AppUnitNPC::CheckDelayTime() {
  if (!staggeredAt) return false;
  if (TimeControl::RealtimeSinceStartup - *staggeredAt < DamagedDelay) return true;
  // Cleared on the first question after the time is up, so the next blow starts a new count.
  staggeredAt.reset();
  return false;
}

void AppUnitNPC::OnDeadEvent() {
  // Without an account there is nobody to credit, and the kill counts nowhere.
  if (!Account::isSetInst()) return;
  SupplyBoxObjGotcha::CountKill(TargetPosition);
  auto& quests = *Account::Inst->achievement;
  quests.UpdateQuestData(AchievementManager::BossKill, 1, unit->isBoss ? 2 : 1, true);
  quests.UpdateQuestData(AchievementManager::MonsterKill, 1, unit->Type2(), true);
  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_011, 1, 0);
}
