// How a unit looks: its puppet, the clips that it plays, and what their keys do.
#include "game/battle/MainBattle.h"
#include "game/battle/arena/BattleTrace.h"
#include "game/battle/units/GameUnit.h"
#include "game/battle/view/FieldSounds.h"
#include "game/battle/view/ShakeCamera.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/stage/supplies/SupplyBoxObjBoss.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TableExtension.h"

namespace {

/// A blow must end some day, however slow its unit has become.
constexpr float slowestAttack = 0.1f;
constexpr const char* finishEffect = "Effects/Monster/eff_finish_t";

}  // namespace

// --- Putting it on ---------------------------------------------------------------------------------------------------

void GameUnit::SetSkinSystem() {
  // setGoUnit finds the puppet, so it comes before InitAnimation and SetSkin, which work on it. A
  // prefab without a puppet is scaled and then left as it is.
  const Excel::Ani& ani = *unit->Ani;
  setGoUnit(Resource::LoadResource(ani.Prefab, ResourceState::LeaveSceneAfterRemove, &node()));
  if (!goUnit) return;
  float x = ani.Xreverse == 1 ? -ani.Scale : ani.Scale;
  goUnit->setScale({x, ani.Scale, 1});
  if (!aniMgr) return;
  InitAnimation();
  SetSkin(ani.Parts.empty() ? nullptr : aniMgr->data().skinOf(ani.Parts));
}

// Renews all that hangs on the view: with null, puppet and marks are cleared too. SetLayer writes
// to the puppet, so it must follow the new aniMgr.
void GameUnit::setGoUnit(Node* view) {
  goUnit = view;
  isDieUnitStateSet();
  aniMgr = view ? view->find<engine::Puppet>() : nullptr;
  marks = aniMgr ? &PuppetMarks::Of(*aniMgr) : nullptr;
  if (aniMgr) aniMgr->order = 0;
  SetLayer(BaseLayer());
}

void GameUnit::SetSkin(std::shared_ptr<const engine::Skin> skin) {
  LastSetSkin = skin;
  if (aniMgr) aniMgr->setSkin(std::move(skin));
}

void GameUnit::SetLayer(engine::Layer layer) {
  if (aniMgr) aniMgr->layer = layer;
}

void GameUnit::setRendereData() {
  if (!aniMgr) return;
  // Starts from a fresh effect, so a unit that isn't a boss, or whose colour can't be parsed,
  // keeps no outline from before.
  engine::PixelEffect effect;
  if (unit->isBoss)
    if (auto color = engine::Color::parse(unit->Ani->OutLineColor)) {
      effect.outline = *color;
      effect.outlineWidth = unit->Ani->OutlineWidth;
    }
  aniMgr->effect = effect;
}

// Turns a mark of the puppet into the unit's own space: a mirrored view with width -2 at x 0 puts
// a mark at 0.5 on -1. A missing mark gives zeros, so effects fall back to the unit's position.
Vec3 GameUnit::MarkInside(std::optional<Vec2> PuppetMarks::* mark) const {
  if (!marks || !(marks->*mark) || !goUnit) return {};
  Vec2 at = *(marks->*mark);
  Vec3 view = goUnit->position(), size = goUnit->scale();
  return {view.x + at.x * size.x, view.y + at.y * size.y, 0};
}

// Gives the offset that callers add to TargetPosition. Only x takes the node's scale, so a node
// with a negative width flips it.
Vec3 GameUnit::MarkOf(std::optional<Vec2> PuppetMarks::* mark) const {
  Vec3 at = MarkInside(mark);
  return {at.x * node().scale().x, at.y, 0};
}

// The handlers hold a bare this, so FreeAnimation must take them off before the unit goes. A
// second call without it would lose the first ids.
void GameUnit::InitAnimation() {
  onKey = aniMgr->onKey.add([this](engine::PuppetEntry& track, const std::string& key) { OnAniEvent(track, key); });
  onComplete = aniMgr->onComplete.add([this](engine::PuppetEntry& track) { OnAniComplete(track); });
}

void GameUnit::FreeAnimation() {
  if (!aniMgr) return;
  aniMgr->speed = 0;
  aniMgr->onKey.remove(std::exchange(onKey, 0));
  aniMgr->onComplete.remove(std::exchange(onComplete, 0));
}

// --- Clips -----------------------------------------------------------------------------------------------------------

void GameUnit::SetAni(UNIT_ANI ani, int idx, GameUnit* Target) {
  // Asking for the same ani again does nothing, a dead unit takes only DIE, and SKILL needs
  // pSkill, which ClipOf follows without a check.
  if (ani == aniNow || (isDieUnit && ani != UNIT_ANI::DIE) || (ani == UNIT_ANI::SKILL && !pSkill)) return;
  Play(ani, ClipOf(ani, idx, Target));
}

// More than a lookup: DIE creates an effect, and SKILL may send an event, apply a passive and set
// AtkDelayTime. Call it once for each clip that is to play.
GameUnit::Clip GameUnit::ClipOf(UNIT_ANI ani, int idx, GameUnit* Target) {
  const Excel::Ani& row = *unit->Ani;
  switch (ani) {
    case UNIT_ANI::IDLE:
      return {row.Idle, true};
    case UNIT_ANI::RUN:
      return {unit->MOVSPD() == 0 ? row.Idle : row.Run, true};
    case UNIT_ANI::DIE:
      manager->CreateEffectControl(row.DIE_Effect, TargetPosition);
      return {RandonSeed().range(0, 2) ? row.Die2 : row.Die};
    case UNIT_ANI::KNOCK_BACK:
      return {row.Back, true};
    case UNIT_ANI::STUN:
      return {row.Stun, true};
    case UNIT_ANI::SKILL:
      break;
    default:
      return {aniName};
  }
  if (pSkill->IsSkill == 0 && GENERIC() == UNIT_GENERIC::PC_UNIT)  // his passive may change this very blow
    GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_DEFAULT_ATTCK, unit->Idx());
  // Read after the event, so a passive armed by a handler counts for this blow. It may change idx
  // and must therefore come before the name is chosen.
  if (setPassive3NextAttack) ArmPassive(idx);
  std::string_view name;
  // idx counts from 1, so 2 takes the second name, Skills[1]. Out of range leaves the name empty,
  // and Play turns to Idle when it finds no such clip.
  if (idx >= 1 && std::size_t(idx) <= row.Skills.size()) name = row.Skills[std::size_t(idx) - 1];
  if (pSkill->IsSkill == 1) return {name};
  if (!row.Y_attack.empty() && Target && std::abs(Target->TargetPosition.y - TargetPosition.y) > 1) name = row.Y_attack;
  float speed = std::max(unit->Final_ATTSPEED(), slowestAttack);
  // A clip of 0.8 seconds at speed 2 sets a delay of 0.4. The floor under speed keeps the divisor
  // from reaching 0.
  if (marks)
    if (auto length = marks->length.find(name); length != marks->length.end()) AtkDelayTime = length->second / speed;
  return {name, false, speed};
}

/// What the passive changes about a blow before it begins.
void GameUnit::ArmPassive(int& idx) {
  using Param = PROJECTILE_PARAM;
  auto& sheets = *Excel::SheetList::Inst;
  if (_param.Has(Param::CHANGE_CURRENT_SKILL)) {
    idx = pSkill->GetSeqNo();
    attackTargets = FindUnitTarget::FindTargetUnit(*this, pSkill);
  }
  // Comes second, so its number wins over the one set just above. The passive is used up here only
  // when the sequence is its sole parameter.
  if (const double* sequence = _param.TryGetValue(Param::CHANGE_SKILL_SEQ)) {
    idx = int(*sequence);
    if (_param.Count() == 1) setPassive3NextAttack = false;
  }
  const double* buff = _param.TryGetValue(Param::BUFF_To_Me_IDX);
  const double* level = _param.TryGetValue(Param::BUFF_LV);
  const Excel::Buff* row = buff && level ? sheets.dic_Buff->TryGetValue(std::uint64_t(*buff)) : nullptr;
  if (row) isBuffTarget(*row, int(*level), false, TargetPosition, TargetPosition, this, pSkill);
}

/// What a missing clip would have told when it ends, IDLE tells in its place.
void GameUnit::Play(UNIT_ANI ani, const Clip& clip) {
  OnTimeScale();
  aniNow = ani;
  std::string_view name = clip.name;
  const engine::PuppetData::Clip* found = aniMgr ? aniMgr->data().clip(name) : nullptr;
  if (aniMgr && !found) {
    if (aniMgr->data().misses(name)) log::error("Animation not found: {}", name);
    // aniName becomes Idle as well, so OnAniComplete accepts the end of this track, while aniNow
    // still says what was asked for. Loop and speed stay those of the missing clip.
    name = unit->Ani->Idle;
  }
  if (aniName != name) aniName = name;
  if (BattleTrace::on) BattleTrace::Tell(this, "plays " + aniName);
  if (aniMgr) (found ? aniMgr->set(0, *found, clip.loop) : aniMgr->set(0, aniName, clip.loop))->speed = clip.speed;
  isDieUnitStateSet();
}

void GameUnit::OnAniComplete(engine::PuppetEntry& track) {
  if (track.name != aniName) return;
  if (aniNow == UNIT_ANI::DIE) return SetTerminated();
  if (aniNow != UNIT_ANI::SKILL) return;
  // A living unit in one of these states keeps its skill and state; a dead one is cleared whatever
  // its state.
  if (!isDieUnit && (_state == UNIT_STATE::ATTACK_END || _state == UNIT_STATE::ATTACK_DELAY ||
                     _state == UNIT_STATE::PUSH_ATTACK || _state == UNIT_STATE::DASH))
    return;
  ClearCurrentSkill();
  SetState(UNIT_STATE::ATTACK_END);
}

void GameUnit::OnAniEvent(engine::PuppetEntry& track, const std::string& key) {
  if (BattleTrace::on) BattleTrace::Tell(this, "key " + key);
  if (goUnit && track.name == aniName) AniKeyEvent(key);
  // Stands after AniKeyEvent, so what a key does to the fight doesn't depend on a watcher; only
  // the sounds do.
  if (!BattleQueues::IsSeen() || !unit) return;
  if (auto* sounds = TableExtension::TryGetValue(*unit->Ani, key))
    for (const std::string& sound : *sounds) FieldSounds::Play(Resource::LoadAudioClip(sound), TargetPosition);
}

void GameUnit::AniKeyEvent(std::string_view name) {
  if (name == "attack_end") {
    if (!isDieUnit && (_state == UNIT_STATE::PUSH_ATTACK || _state == UNIT_STATE::DASH)) return;
    ClearCurrentSkill();
    return SetState(UNIT_STATE::ATTACK_END);
  }
  // Slow time and the supply box come in an unseen battle too. There is no return, so this key
  // goes on to the last check like others.
  if (name == "slow_start" && unit->isBoss) {
    manager->SetTimeScale(Excel::SheetList::Inst->dic_CONST->BossKillTimeScale);
    SupplyBoxObjBoss::SupplyBoxAppear(*manager, TargetPosition);
    if (BattleQueues::IsSeen()) {
      Resource::LoadAudioClip(SoundEnum::BOSS_DEAD, false);
      Vec3 head = MarkOf(&PuppetMarks::tpHead);
      if (Node* finish = ShakeCamera::CreateNewEffect(finishEffect, manager->node(), 0))
        finish->setPosition(TargetPosition + Vec3{head.x, head.y * 0.75f, 0});
    }
  }
  if (name == "slow_end" && unit->isBoss) manager->SetTimeScale();
  // Keys other than attack_end can fire the skill's shots here, but only with targets, a skill and
  // a living unit.
  if (!CheckDelayTime() && !attackTargets.empty() && pSkill && !isDieUnit) CreateProjectileHelper(name);
}

// --- Effects ---------------------------------------------------------------------------------------------------------

void GameUnit::CreateEffectSetPosition(MainBattle& manager, const Excel::Effects& desc, Vec3 ProjectilePosition,
                                       Vec3 TargetPosition, Vec3 ParentPosition, Vec3 ParentScale) {
  // This one prefab goes to the Barricade, if there is one, whatever IsChild says.
  GameUnit* barricade = desc.Prefab == "Effects/PC/eff_002_S2" ? manager.HeroOfType(UNIT_TYPE::Barricade) : nullptr;
  if (barricade)
    return manager.CreateEffectControl(desc, barricade->TargetPosition + barricade->MarkOf(&PuppetMarks::fx_particle));
  Vec2 beside{desc.CustomPositionX, desc.CustomPositionY};
  switch (desc.IsChild) {
    case 1:
      return manager.CreateEffectControl(desc, ProjectilePosition);
    case 3:
      return manager.CreateEffectControl(desc, ParentPosition, ParentScale);
    case 4: {
      Vec2 strike = manager.StrikePlace(beside);
      return manager.CreateEffectControl(desc, {strike.x, strike.y, 0});
    }
    case 5:
      // AniDamageEffect and BuffHasCome pass the head's place for this case, so the custom offset
      // counts from the head.
      return manager.CreateEffectControl(desc, TargetPosition + Vec3{beside.x, beside.y, 0});
    default:
      return manager.CreateEffectControl(desc, TargetPosition);
  }
}

void GameUnit::CreateEffectActiveinPassive(const std::string& name) {
  // Names of up to two characters, the empty one included, create nothing.
  if (name.size() > 2) manager->CreateEffectControl(name, node().position(), 0);
}
