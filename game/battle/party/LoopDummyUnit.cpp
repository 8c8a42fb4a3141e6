/*
 * Runs the decoy from its appearance to its death. SetSkillIdx gives it a skill to fire and a time
 * to live; PlayNextAction then moves its clocks on by the same step each frame, fires, calls the
 * monsters and finally lets it die like any unit whose HP are gone. SetAni and ClipOf reduce all
 * that a hero can play to three clips.
 */
#include "game/battle/party/LoopDummyUnit.h"

#include "game/battle/MainBattle.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Resource.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

namespace {
constexpr double firstCall = 2;  // seconds of battle time after it has come
constexpr const char* ofTouchHero = "Effects/Pc/eff_000_S_doll";
constexpr const char* ofOthers = "Effects/Pc/eff_007_S2";
}  // namespace

// `active` only gives the lifetime; the shot is looked up by its own id. With a null skill the
// decoy fires nothing but still calls once a second.
void LoopDummyUnit::SetSkillIdx(const Excel::Active& active, int projectileSkilIdx) {
  skill = Excel::SheetList::Inst->dic_Active->TryGetValue(projectileSkilIdx);
  t = 0;
  ttl = active.SecondarySkillBaseStat;
}

void LoopDummyUnit::ChildInit() { untilCall = firstCall; }

void PvPNpcDummyUnit::ChildInit() {
  LoopDummyUnit::ChildInit();
  LastLookAt = false;
  node().setScale({-1, 1, 1});
}

void LoopDummyUnit::SetSkinSystem() {
  bool touchHero = unit->Idx() == Excel::CharacterDic::TouchAttackIdx;
  setGoUnit(Resource::LoadResource(touchHero ? ofTouchHero : ofOthers, ResourceState::LeaveSceneAfterRemove, &node()));
  if (!aniMgr) return;
  InitAnimation();
  SetSkin(unit->Ani->Parts.empty() ? nullptr : aniMgr->data().skinOf(unit->Ani->Parts));
  SetAni(UNIT_ANI::SPAWN);
}

/// It appears to the end before it stands.
void LoopDummyUnit::SetAni(UNIT_ANI ani, int idx, GameUnit* Target) {
  // The idle loop is queued behind the running clip instead of replacing it. As the base is not
  // called then, aniNow and aniName are set here by hand.
  bool appears = aniNow == UNIT_ANI::SPAWN && ani != UNIT_ANI::SPAWN && ani != UNIT_ANI::DIE;
  if (!appears || !aniMgr) return AppUnitPc::SetAni(ani, idx, Target);
  aniNow = UNIT_ANI::IDLE;
  aniName = "idle";
  aniMgr->add(0, aniName, true);
}

GameUnit::Clip LoopDummyUnit::ClipOf(UNIT_ANI ani, int, GameUnit*) {
  switch (ani) {
    case UNIT_ANI::SPAWN:
      return {"appear"};
    case UNIT_ANI::DIE:
      return {"disppear"};
    default:
      return {"idle", true};
  }
}

void LoopDummyUnit::Call() {
  // The flag tells the sides apart: PvPNpcDummyUnit answers NPC_UNIT and so sends false.
  GameEventSubject::SendGameEvent(GameEventType::CREATE_DUMMY_PUPPET, GENERIC() == UNIT_GENERIC::PC_UNIT);
}

void LoopDummyUnit::PlayNextAction() {
  float step = StepSeconds();
  ttl -= step;
  if ((t += step) > 1) {
    // The rest is kept, so long frames do not slow the rate: 0.98 plus a step of 0.05 fires and
    // goes on from 0.03.
    t -= 1;
    if (skill) {
      pSkill = skill;
      attackTargets = FindUnitTarget::FindTargetUnit(*this, skill);
      GameUnit::CreateProjectileHelper("projectile01");
    }
    Call();
  }
  if (untilCall > 0 && (untilCall -= step) <= 0) Call();
  TargetPosition = MainTF().worldPosition();
  // ttl stays below zero after the end, so isDieUnit keeps the death from starting again in the
  // next frame.
  if (ttl > 0 || isDieUnit) return;
  setNowHpBlank();
  SetUnitDieStatus();
}
