/*
 * Leads a hero of either side from his appearance to the end of the fight, by putting conditions
 * around the steps of EventHandlePcUnit. CustomSpawn must set his place before Spawn looks up the
 * point for it. In battle PlayNextAction holds him until his start second. When the last hero of a
 * side falls, a key of his clip calls Finish, whose event sets isEndingGame in the units that
 * listen; SetState and PlayNextAction then keep them at rest.
 */
#include "game/pvp/battle/PvpPcUnit.h"

#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/battle/view/ShakeCamera.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/battle/AppDataPvpPc.h"
#include "game/pvp/battle/MainBattle_Pvp.h"
#include "game/tables/Looks.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using enum GameEventType;

// --- Life ------------------------------------------------------------------------------------------------------------

void PvpPcUnit::CustomSpawn(int idx) { PvPSpawnPos = idx; }

void PvpPcUnit::ResetValue() {
  EventHandlePcUnit::ResetValue();
  isSlowStart = isEndingGame = false;
  startTime = 0;
}

/// Both sides have the same points, mirrored at the middle. They appear so far outside of their places as the point
/// lies outside of the usual view.
void PvpPcUnit::Spawn() {
  const CharacterSpawn* point = manager->GetSpawnPvpOpponent(PvPSpawnPos);
  if (!point) return;
  constexpr float edge = 11.333333f;
  float side = GENERIC() == UNIT_GENERIC::NPC_UNIT ? 1 : -1;
  SpawnMove = {side * point->SpawnMove.x, point->SpawnMove.y, point->SpawnMove.z};
  // With SpawnMove.x at 5 and Spawn.x at -12.333333, the point lies 1 outside of the edge. The
  // opponent's hero appears at 6 for his place at 5, the player's at -6 for his place at -5.
  spawn = {side * (point->SpawnMove.x + std::abs(point->Spawn.x + edge)), point->Spawn.y, point->Spawn.z};
}

void PvpPcUnit::ChildInit() {
  EventHandlePcUnit::ChildInit();
  auto& sheets = *Excel::SheetList::Inst;
  // An index that the projectile table does not hold means that there is no gift.
  if (auto* gift = sheets.dic_Projectile->TryGetValue(int(sheets.dic_CONST->PvPStartBuffIdx)))
    isBuffTarget(*gift, 0, false, spawn, spawn, this, nullptr);
}

void PvpPcUnit::ListenToTheEnd() {
  GameEventSubject::RegisterHandler(PVP_ENDING_DELAY_START, {this, &PvpPcUnit::GameEndingDelayCall});
}

void PvpPcUnit::reSetTerminated() {
  EventHandlePcUnit::reSetTerminated();
  ListenToTheEnd();
}

/// What the player asks of his heroes is nothing for those of the opponent.
void PvpNpcUnit::reSetTerminated() {
  // The version of the base class is left out on purpose, as it would listen to the player's
  // wishes. Releasing first also takes off the handler for the end, so that ListenToTheEnd does
  // not add it twice.
  ReleaseEvent();
  TerminatedReset();
  ListenToTheEnd();
}

void PvpPcUnit::ReleaseEvent() {
  EventHandlePcUnit::ReleaseEvent();
  GameEventSubject::UnregisterHandler(PVP_ENDING_DELAY_START, {this, &PvpPcUnit::GameEndingDelayCall});
}

// --- The fight -------------------------------------------------------------------------------------------------------

/// When the last blow has fallen nobody begins another one.
void PvpPcUnit::SetState(UNIT_STATE value) {
  // DEAD still passes, as does any state of a unit that has already fallen; any other wish becomes
  // IDLE.
  bool rests = isEndingGame && !isDieUnit && value != UNIT_STATE::DEAD;
  EventHandlePcUnit::SetState(rests ? UNIT_STATE::IDLE : value);
}

void PvpPcUnit::PlayNextAction() {
  if (isEndingGame) {
    UpdateBuff();
    return StepInPeace();
  }
  if (_state == UNIT_STATE::SPAWN_MOVE) SetState(UNIT_STATE::MOVE);
  // Set once, at the first step that finds the battle begun. At second 1000 with a moveStartTime
  // of 2.4 he acts from 1002 on and stands idle until then. A record of another type adds nothing.
  if (startTime == 0 && manager->State == STAGE_STATE::BATTLE) {
    auto* record = dynamic_cast<AppDataPvpPc*>(unit.get());
    startTime = TimeControl::Secs() + (record ? std::int64_t(std::nearbyint(record->moveStartTime)) : 0);
  }
  if (startTime > TimeControl::Secs()) return SetAni(UNIT_ANI::IDLE);
  EventHandlePcUnit::PlayNextAction();
}

/// Whoever has won cheers with his gallery. When the time is over, a blow that has begun ends as it is.
void PvpPcUnit::StepInPeace() {
  if (isDieUnit) return;
  auto* fight = dynamic_cast<MainBattle_Pvp*>(&*manager);
  if (fight && fight->Outcome() == (GENERIC() == UNIT_GENERIC::PC_UNIT ? 1 : -1)) {
    // The clip runs under UNIT_ANI::NONE, and this check keeps it from starting afresh at each
    // step.
    if (aniNow != UNIT_ANI::NONE) Play(UNIT_ANI::NONE, {"win", true});
  } else if (isEndingGame || aniNow != UNIT_ANI::SKILL) {
    SetAni(UNIT_ANI::IDLE);
  }
}

void PvpPcUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                 const EffectTarget& effectTarget, bool isIgnoreProtect) {
  manager->GameEventTypeAddQue(UNIT_UPDATE_HP);
  EventHandlePcUnit::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
}

void PvpPcUnit::AniKeyEvent(std::string_view name) {
  if (name == "slow_start") return Finish();
  if (name != "slow_end") return EventHandlePcUnit::AniKeyEvent(name);
  // Only the hero for whom Finish went through has the flag, so the key does nothing in the clip
  // of anybody who fell before. Taking the flag away lets it count once.
  if (!std::exchange(isSlowStart, false)) return;
  manager->SetTimeScale();
  // The side of the fallen decides: FAIL when it was the player's, END when it was the opponent's.
  // A fight that has left BATTLE meanwhile keeps its state.
  if (manager->State == STAGE_STATE::BATTLE)
    manager->SetBattleStatus(GENERIC() == UNIT_GENERIC::PC_UNIT ? STAGE_STATE::FAIL : STAGE_STATE::END);
}

/// Decoys are nobody who could go on.
void PvpPcUnit::Finish() {
  for (GameUnit& other : manager->ctrlList.GetUnit(GENERIC()))
    if (&other != this && !other.isDieUnit && other.GetDummyType() == UNIT_DUMMY_TYPE::NONE) return;
  if (manager->State != STAGE_STATE::BATTLE) return;
  // Set only after both checks, since "slow_end" relies on it to restore the time scale and close
  // the fight.
  isSlowStart = true;
  GameEventSubject::SendGameEvent(PVP_ENDING_DELAY_START);
  if (GENERIC() == UNIT_GENERIC::PC_UNIT) GameEventSubject::SendGameEvent(GRAYSCALE_CAMERA, true);
  manager->SetTimeScale(Excel::SheetList::Inst->dic_CONST->BossKillTimeScale);
  // What follows is only sound and picture. The slow motion above applies to unseen battles as
  // well, because the end of the fight hangs on it.
  if (!BattleQueues::IsSeen()) return;
  Resource::LoadAudioClip(SoundEnum::BOSS_DEAD, false);
  Vec3 head = MarkOf(&PuppetMarks::tpHead);
  if (Node* finish = ShakeCamera::CreateNewEffect("Effects/Monster/eff_finish_t", manager->node(), 0))
    finish->setPosition(TargetPosition + Vec3{head.x, head.y * 0.75f, 0});
}
