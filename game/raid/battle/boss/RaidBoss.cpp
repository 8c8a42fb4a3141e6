#include "game/raid/battle/boss/RaidBoss.h"

#include <cmath>
#include <limits>

#include "engine/device/Device.h"
#include "game/battle/party/SkillMoments.h"
#include "game/battle/party/TouchAttack.h"
#include "game/battle/units/HpBar.h"
#include "game/battle/units/ShieldEffectManager.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/battle/MainBattle_Raid.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;

namespace {

FORGET([] { RaidBoss::Inst.reset(); });

constexpr int stun = 2;            // a kind of buff
constexpr int vanish = 200000299;  // the skill that makes heroes vanish
constexpr const char* waiting = "appear_idle";
constexpr const char* turning = "appear";

/// Everything but him lies in the dark while he turns.
void darken(bool on) {
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR, on, SkillMoments::ofBoss);
}

void announce() {
  if (UICtrl::Inst) UICtrl::Inst->ShowPanel(UI_PANEL::QX_BossPanel);
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_VIEW_BOSSAPPEAR);
}

const Excel::Active* skillOf(int id) { return SheetList::Inst->dic_Active->TryGetValue(id); }

}  // namespace

// --- Both ------------------------------------------------------------------------------------------------------------

void RaidBoss::ChildInit() {
  RaidNpcUnitBase::ChildInit();
  Inst = this;
}

void RaidBoss::DestoryGameObject() {
  if (Inst.held() == this) Inst.reset();
  RaidNpcUnitBase::DestoryGameObject();
}

void RaidBoss::Spawn() {
  constexpr float behind = 5;
  SpawnPosition = Raid().BossPos() + Vec3{behind, 0, 0};
  ClearCurrentSkill();
  SetPosition(SpawnPosition);
  TargetPosition = MainTF().position();
}

/// His HP are the battle's business: earlier attempts count.
void RaidBoss::ApplyGameStats() {
  if (std::exchange(FirstCallHpSet, true)) return;
  SetMaxHP(unit->Final_MaxHp());
  setNowHp(MaxHP());
}

void RaidBoss::BuffHimself() {
  for (int id : Raid().Plan().BattleBeginProjectile)
    if (const Excel::Projectile* row = SheetList::Inst->dic_Projectile->TryGetValue(id))
      isBuffTarget(*row, 0, false, TargetPosition, TargetPosition, this, nullptr);
}

bool RaidBoss::isBuffTarget(const Excel::Projectile& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                            Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill) {
  const Excel::Buff* row = SheetList::Inst->dic_Buff->TryGetValue(std::uint64_t(desc.Buff_Par));
  return row && row->Type != stun &&
         RaidNpcUnitBase::isBuffTarget(desc, skillLevel, bApplyEffect, ProjectilePosition, ParentPosition, sender,
                                       nowSkill);
}

bool RaidBoss::isBuffTarget(const Excel::Buff& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                            Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill) {
  return desc.Type != stun && RaidNpcUnitBase::isBuffTarget(desc, skillLevel, bApplyEffect, ProjectilePosition,
                                                            ParentPosition, sender, nowSkill);
}

void RaidBoss::OnDeadEvent() {
  Raid().BossDead();
  RaidNpcUnitBase::OnDeadEvent();
  GameEventSubject::SendGameEvent(GameEventType::DUNGEON_BOSS_KILL);
}

// --- The one who waits -----------------------------------------------------------------------------------------------

void RaidNpcBossUnit::ChildInit() {
  RaidBoss::ChildInit();
  Wait(waiting, true);
  delayedTime = std::numeric_limits<float>::max();
  constexpr int behindOthers = -5;
  if (aniMgr) aniMgr->order = behindOthers;
}

/// Until the clip is over he hears nothing.
void RaidNpcBossUnit::Wait(std::string_view clip, bool loop) {
  aniNow = UNIT_ANI::NONE;
  GameUnit::SetState(UNIT_STATE::FALL);
  Play(UNIT_ANI::FALL, {clip, loop});
}

/// A very wide screen has no room above his head.
void RaidNpcBossUnit::BarIsThere(HpBar& bar) {
  Vec2 screen = world().device().screenSize();
  if (screen.x > 2.2f * screen.y) bar.SetAddtionalDump({0, -0.25f, 0});
}

/// He knows no other pose than standing.
GameUnit::Clip RaidNpcBossUnit::ClipOf(UNIT_ANI ani, int idx, GameUnit* Target) {
  return RaidBoss::ClipOf(ani == UNIT_ANI::RUN ? UNIT_ANI::IDLE : ani, idx, Target);
}

void RaidNpcBossUnit::PlayNextAction() {
  LookAfterBarrier();
  constexpr float near = 0.66f;  // of half the view
  if (aniNow == UNIT_ANI::FALL && aniName == waiting && TouchAttack::Ins &&
      std::abs(manager->cameraPosition.x - TargetPosition.x) < near * manager->cameraWidth)
    return TurnRound();
  RaidBoss::PlayNextAction();
  if (State() == UNIT_STATE::IDLE) RunClock();
}

/// Who waits in the dark has no outline yet.
void RaidNpcBossUnit::setRendereData() {
  if (HasTurned())
    RaidBoss::setRendereData();
  else if (aniMgr)
    aniMgr->effect = {};
}

/// Silence and darkness first; the clip says when all the rest comes.
void RaidNpcBossUnit::TurnRound() {
  if (GameManager::Inst) GameManager::Inst->StopBGM();
  darken(true);
  SetLayer(engine::Layer::SkillUnit);
  Wait(turning, false);
}

void RaidNpcBossUnit::AniKeyEvent(std::string_view name) {
  if (name != "turned") return RaidBoss::AniKeyEvent(name);
  darken(false);
  RaidBoss::setRendereData();
  announce();
  GameEventSubject::SendGameEvent(GameEventType::SHAKE_CAMERA, 0.6f, 0.2f, 1);
}

void RaidNpcBossUnit::OnAniComplete(engine::PuppetEntry& track) {
  if (aniNow != UNIT_ANI::FALL) return RaidBoss::OnAniComplete(track);
  if (track.name != aniName || aniName != turning) return;
  SetLayer(BaseLayer());
  aniNow = UNIT_ANI::NONE;
  GameUnit::SetState(UNIT_STATE::IDLE);
  SetAni(UNIT_ANI::IDLE);
  Initialize();
}

void RaidNpcBossUnit::Initialize() {
  delayedTime = 0;
  GetHpBar();
  BuffHimself();
  constexpr const char* barrier = "Effects/Monster/eff_raid_mon_001_barrier";
  constexpr float size = 2.7f, middle = 2.4f;
  if (Node* view = Resource::LoadResource(barrier, ResourceState::PoolObject, &node())) {
    shield = view->get<ShieldEffectManager>();
    view->setScale({size, size, 1});
    view->setPosition({0, middle, 0});
  }
  if (const std::string& fog = Raid().Plan().fog; !fog.empty())
    fogObj = Resource::LoadResource(fog, ResourceState::PoolObject, &node());
  Raid().BossInitialized();
}

/// It breaks with the last buff that weakens blows, and never comes back.
void RaidNpcBossUnit::LookAfterBarrier() {
  if (!shield) return;
  if (unit->Buffs.isDecreaseDamageOn())
    isShieldInit = true;
  else if (isShieldInit)
    std::exchange(shield, nullptr)->BreakShield();
}

int RaidNpcBossUnit::NextSkill() const {
  const auto& skills = Raid().Plan().skills;
  return currentIdx < skills.size() ? skills[currentIdx].SkillIndex : -1;
}

float RaidNpcBossUnit::FullTime() const {
  const auto& skills = Raid().Plan().skills;
  return currentIdx < skills.size() ? skills[currentIdx].SkillTimer : 0;
}

float RaidNpcBossUnit::TimeToSkill() const { return std::max(FullTime() - time, 0.f); }

/// Only what he spends standing counts. He never uses the same one twice running.
void RaidNpcBossUnit::RunClock() {
  const auto& skills = Raid().Plan().skills;
  if (currentIdx >= skills.size()) return;
  time += TimeControl::CurrentDeltaTime * manager->TimeScale();
  if (time < skills[currentIdx].SkillTimer || currentIdx == useSkillIdx) return;
  time = 0;
  const RaidPlan::Skill& due = skills[currentIdx];
  const Excel::Active* skill = skillOf(due.SkillIndex);
  if (skill) {
    useSkillIdx = currentIdx;
    isCallThread = true;
    FindUnitTarget::AddFindTargetObj(*this, skill);
  }
  currentIdx = (currentIdx + 1) % skills.size();
  if (skill && due.SkillIndex == vanish)
    GameEventSubject::SendGameEvent(GameEventType::RAID_BOSSNPC_ACTIVESKILL_DEPORT);
}

/// He lets them come. When nobody is left to wait for, his clock goes on.
void RaidNpcBossUnit::MoveToTarget() {
  GameUnit* target = nullptr;
  if (CheckDelayTime() || CheckUseSkill(false, target)) return;
  if (target)
    LookAt(target->TargetPosition);
  else
    ClearCurrentSkill();
}

void RaidNpcBossUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                       const EffectTarget& effectTarget, bool isIgnoreProtect) {
  RaidBoss::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  const Excel::Ani& clips = *unit->Ani;
  if (isDieUnit || State() != UNIT_STATE::IDLE || aniName != clips.Idle || clips.Damaged.empty() || !aniMgr) return;
  Play(UNIT_ANI::IDLE, {clips.Damaged});
  aniMgr->add(0, clips.Idle, true);
}

void RaidNpcBossUnit::OnDeadEvent() {
  if (fogObj) Resource::Release(fogObj.get());
  fogObj.reset();
  if (shield) std::exchange(shield, nullptr)->BreakShield();
  RaidBoss::OnDeadEvent();
}

// --- The one who walks -----------------------------------------------------------------------------------------------

void GuildRaidNpcBossUnit::ChildInit() {
  RaidBoss::ChildInit();
  SetLayer(BaseLayer());
  BuffHimself();
  const auto& skills = Raid().Plan().skills;
  cooldownTime = defaltTime = skills.empty() ? 0 : skills[0].SkillTimer;
  announce();
}

int GuildRaidNpcBossUnit::NextSkill() const {
  const auto& skills = Raid().Plan().skills;
  return aiIdx < skills.size() ? skills[aiIdx].SkillIndex : -1;
}

void GuildRaidNpcBossUnit::PlayNextAction() {
  if (isSkill) cooldownTime -= TimeControl::CurrentDeltaTime * manager->TimeScale();
  if (State() == UNIT_STATE::IDLE) isSkill = isUseSkillTime();
  RaidBoss::PlayNextAction();
}

/// Whether the clock goes on. A skill that reaches nobody is tried again after its time.
bool GuildRaidNpcBossUnit::isUseSkillTime() {
  const auto& skills = Raid().Plan().skills;
  if (skills.empty()) return false;
  if (cooldownTime > 0) return true;
  const RaidPlan::Skill& due = skills[aiIdx];
  cooldownTime = defaltTime = due.SkillTimer;
  const Excel::Active* skill = skillOf(due.SkillIndex);
  AttackTargets found = FindUnitTarget::FindTargetUnit(*this, skill);
  if (skill && FindThreadTarget(skill, found)) aiIdx = (aiIdx + 1) % skills.size();
  return false;
}

/// He strikes too often for slow motion.
void GuildRaidNpcBossUnit::AniKeyEvent(std::string_view name) {
  if (name != "slow_start" || isDieUnit) RaidBoss::AniKeyEvent(name);
}
