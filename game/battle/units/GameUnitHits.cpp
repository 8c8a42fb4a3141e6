// What a unit takes: blows, heals and buffs, until it falls.
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/arena/BattleTrace.h"
#include "game/battle/units/GameUnit.h"
#include "game/battle/units/HpBar.h"
#include "game/battle/units/InGameTalk.h"
#include "game/battle/units/ShieldEffectManager.h"
#include "game/battle/view/BattleInterface.h"
#include "game/battle/view/ShakeCamera.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Resource.h"
#include "game/services/options/GameOption.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TableExtension.h"
#include "game/tables/stages/Monsters.h"

using STATS = App::Enum::STATS;

namespace {

const Excel::CONST_STRINGDic& colors() { return *Excel::SheetList::Inst->dic_CONST_STRING; }

}  // namespace

// --- HP --------------------------------------------------------------------------------------------------------------

/// Numbers of hundreds of digits become a share before they become a float.
float GameUnit::HpShare() const {
  BigIntegerExtend highest = MaxHP();
  return highest == 0 ? 0 : (NowHP / highest).ToFloat();
}

// Under IsDeadManFury a value of 0 or less is stored as 1, so a killing blow leaves the unit
// standing and CheckDeath returns at once. Otherwise the value is stored as it comes, even below
// zero.
void GameUnit::setNowHp(const BigIntegerExtend& newHp) {
  NowHP = newHp <= 0 && unit->Buffs.IsDeadManFury ? BigIntegerExtend(1) : newHp;
  if (BattleTrace::on) BattleTrace::Tell(this, "HP " + NowHP.ToDisplay());
  // The maximum has to be set before this, since HpShare divides by it. While nobody watches, 0 is
  // passed and the division is spared.
  if (MaxHP() != 0) manager->HpBarUpdateSet(*this, BattleQueues::IsSeen() ? HpShare() : 0);
}

// The first call fills the unit by FirstHpShare; later calls move HP by as much as the maximum
// moved. When the maximum goes from 1000 to 1200, 400 HP become 600; when it falls from 1000 to
// 500, they would be -100 and are lifted to 1.
void GameUnit::ApplyGameStats() {
  BigIntegerExtend highest = unit->Final_MaxHp();
  if (!FirstCallHpSet) {
    FirstCallHpSet = true;
    SetMaxHP(highest);
    float share = FirstHpShare();
    return setNowHp(share == 1 ? MaxHP() : MaxHP() * share);
  }
  // The old maximum has to be read here, before SetMaxHP replaces it.
  BigIntegerExtend hp = NowHP + (highest - MaxHP());
  // The floor of 1 also lifts a unit standing at 0, so a call on a fallen unit gives it HP again.
  // The callback in AskForStats skips units with isDieUnit set.
  hp = std::min(std::max(hp, BigIntegerExtend(1)), highest);
  SetMaxHP(highest);
  setNowHp(hp);
}

void GameUnit::UpdateSalcHpStatus() {
  ApplyGameStats();
  isDieUnitStateSet();
}

void GameUnit::InGameUpdateStatusCall() {
  ApplyGameStats();
  isDieUnitStateSet();
  if (BattleQueues::IsSeen()) manager->AddQueAction(*this, &GameUnit::UpdateHpBarApplyBuffIcon);
}

void GameUnit::AskForStats() {
  // By the time the callback runs, the unit may be gone or carry another Status_Unit. The bare
  // pointer is only compared, never followed, and a mismatch drops the result.
  Status_Calculator::AddCalcStatus(*unit, [self = Ref<GameUnit>(*this), of = unit.get()](Status_Unit&) {
    if (self && self->unit.get() == of && !self->isDieUnit) self->InGameUpdateStatusCall();
  });
}

// Heals no further than the maximum and shows what was really gained: at 950 of 1000 HP, a heal of
// 80 gives and prints 50. At full HP the effect can still play, but no number appears.
void GameUnit::RecoverHpValue(const BigIntegerExtend& value, const EffectTarget* effectTarget) {
  if (effectTarget && !manager->HeroOfType(UNIT_TYPE::Barricade)) AniDamageEffect(*effectTarget);
  BigIntegerExtend gap = MaxHP() - NowHP;
  if (gap <= 0) return;
  BigIntegerExtend heal = std::min(gap, value);
  setNowHp(NowHP + heal);
  DisplayText(colors().FONTCOLOR_PLAYER_RECOVER, heal.ToDisplay(), Constants().DAMAGED_HEAL, false);
}

// --- Blows -----------------------------------------------------------------------------------------------------------

void GameUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                const EffectTarget& effectTarget, bool isIgnoreProtect) {
  manager->hasDamagedSomeOne = true;
  // Stealing counts from the raw damage, before cap, decrease and shield take their part, so the
  // target's protection doesn't shrink the sender's gain.
  Sender.TryStealLife(damage, *this);
  AniDamageEffect(effectTarget);
  BigIntegerExtend applied = damage;
  // isIgnoreProtect passes by the cap and the decrease only; in LoseHp a shield still stands in
  // the way.
  if (!isIgnoreProtect) {
    applied = CapDamage(damage);
    // Works on the capped amount: 100 left by the cap with a decrease of 0.3 become 70. A sum
    // above 1 stops at factor 0, so a blow can't turn into a heal; a negative sum makes it
    // heavier.
    if (float decrease = DamageDecrease(); decrease != 0) applied *= std::max(0.f, 1 - decrease);
  }
  // Goes in by reference, so a change made to the amount on account of the shield also shows in
  // the number drawn next.
  LoseHp(applied);
  DisplayDamage(isSkill, applied, bCritical);
  CheckDeath();
}

BigIntegerExtend GameUnit::CapDamage(const BigIntegerExtend& damage) const {
  const Status_Buff& buffs = unit->Buffs;
  return buffs.isMaxDamageOn() ? CappedDamage(damage, MaxHP(), buffs.GetMaxDamage(), BattleRules::Now().recount)
                               : damage;
}

BigIntegerExtend GameUnit::CappedDamage(const BigIntegerExtend& damage, const BigIntegerExtend& MaxHP, float rate,
                                        Recount recount) {
  // The cap is a share of MaxHP, and a recount lets shrinking parts of the excess through on top.
  // Take MaxHP 1000, rate 0.1, ratio 2, limit 5 and damage 1000: the cap is 100 and rest starts at
  // 450. Round one brings applied to 200 and rest to 175, round two applied to 300 and rest to
  // about 37, which is under the cap and ends the loop.
  BigIntegerExtend cap = MaxHP * rate;
  if (damage <= cap) return damage;
  if (recount == Recount::none) return cap;
  auto& of = Constants();
  BigIntegerExtend ratio = recount == Recount::run ? of.Damage_Recount_Ratio_S2 : of.Damage_Recount_Ratio;
  float limit = recount == Recount::run ? of.Damage_Recount_Limit_S2 : of.Damage_Recount_Limit;
  if (ratio <= 0) return cap;
  BigIntegerExtend applied = cap, rest = (damage - cap) / ratio;
  // The first cap is already in applied, so counting starts at 1: a limit of 3 allows two rounds,
  // three caps in all. This also bounds the loop when the damage is huge.
  for (float i = 1; cap < rest && limit > i; i++) {
    applied += cap;
    rest = (rest - cap) / ratio;
  }
  return rest > 1 ? applied + std::min(rest, BigIntegerExtend(rate)) : applied;
}

float GameUnit::DamageDecrease() const {
  float decrease = unit->GetStats()[STATS::Final_Damage_Decrease].ToFloat();
  if (GENERIC() == UNIT_GENERIC::PC_UNIT && Account::Inst)
    decrease += Account::Inst->AccountState[STATS::Final_Damage_Decrease].ToFloat();
  if (unit->Buffs.isDecreaseDamageOn()) decrease += unit->Buffs.GetDecreaseDamage();
  return decrease;
}

// A shield that holds takes the whole blow and HP stays as it was. When it breaks, its view goes
// and what is then in damage comes off HP in the same call.
void GameUnit::LoseHp(BigIntegerExtend& damage) {
  if (unit->Buffs.NowShield > 0) {
    if (!unit->Buffs.DamageToShieldAndIsBreak(damage)) return;
    manager->AddQueAction(*this, &GameUnit::UpdateHpBarApplyBuffIcon);
    BreakShieldView();
  }
  setNowHp(NowHP - damage);
}

void GameUnit::CheckDeath() {
  if (NowHP > 0) return;
  if (unit->Buffs.IsDeadManFury) return setNowHp(1);
  setNowHpBlank();
  SetUnitDieStatus();
}

// Queues the steal instead of healing at once. When the rules make the barricade the aim, what a
// PC_UNIT steals goes to the Barricade, or to the unit itself if there is none.
void GameUnit::TryStealLife(const BigIntegerExtend& damage, GameUnit& target) {
  if (!manager || !unit->Buffs.isLifeSteal || damage <= 0) return;  // its shots outlive it
  GameUnit* healed = nullptr;
  if (GENERIC() == UNIT_GENERIC::PC_UNIT && BattleRules::Now().barricadeIsTheAim)
    healed = manager->HeroOfType(UNIT_TYPE::Barricade);
  manager->AddLifeStealQueue(healed ? *healed : *this, target, damage * unit->Buffs.GetLifeStealValue());
}

// One blow can show two effects: the shot's AttackEffect, which needs bApplyEffect, and then the
// one belonging to the struck unit's sheet row. Stolen life returns before the second and shows a
// fixed effect instead.
void GameUnit::AniDamageEffect(const EffectTarget& effectTarget) {
  if (!BattleQueues::IsSeen()) return;
  auto& effects = *Excel::SheetList::Inst->dic_Effects;
  Vec3 head = TargetPosition + MarkOf(&PuppetMarks::tpHead);
  const Excel::Projectile* shot = effectTarget.Projectile;
  if (effectTarget.bApplyEffect && shot) {
    const Excel::Effects* row = effects.TryGetValue(shot->AttackEffect);
    Projectile::ProjectileEffectCall(*manager, *shot, effectTarget.ProjectilePosition,
                                     row && row->IsChild == 5 ? head : TargetPosition, effectTarget.ParentPosition);
  }
  if (shot ? !Projectile::ShowsEffect(*shot) : !GameOption::ShowEffect()) return;
  if (effectTarget.hardCodeType == EffectTarget::stolenLife) {
    ShakeCamera::CreateNewEffect("Effects/Pc/eff_003_S2_t3", node(), 10);
    return;
  }
  const Excel::Effects* own = unit->PlayerSheet  ? TableExtension::TryGetValue(*unit->PlayerSheet)
                              : unit->EnemySheet ? TableExtension::TryGetValue(*unit->EnemySheet)
                                                 : nullptr;
  if (own)
    CreateEffectSetPosition(*manager, *own, effectTarget.ProjectilePosition, own->IsChild == 5 ? head : TargetPosition,
                            effectTarget.ParentPosition, {});
}

void GameUnit::DisplayDamage(bool IsSkill, const BigIntegerExtend& value, bool bCritical) {
  if (!GameOption::ShowEffect()) return manager->BattleGoesOn();
  bool hero = GENERIC() == UNIT_GENERIC::PC_UNIT;
  // Raised before the IsSeen check, so a critical on a unit other than a PC_UNIT is announced even
  // in an unseen battle, though not with effects switched off.
  if (value != 0 && bCritical && !hero) manager->GameEventTypeAddQue(GameEventType::CRITICAL_FULL_SCREEN_EFFECT);
  if (!BattleQueues::IsSeen()) return manager->BattleGoesOn();
  auto& color = colors();
  auto& size = Constants();
  if (value == 0)
    return DisplayText(hero ? color.FONTCOLOR_PLAYER_MISS : color.FONTCOLOR_ENEMY_MISS, "Miss", size.DAMAGED_MISS,
                       false);
  std::string text = std::max(value, BigIntegerExtend(1)).ToDisplay();  // a scratch is more than nothing
  if (bCritical)
    DisplayText(hero ? color.FONTCOLOR_PLAYER_CRI : color.FONTCOLOR_ENEMY_CRI, text, size.DAMAGED_Cri, true);
  else if (IsSkill)
    DisplayText(hero ? color.FONTCOLOR_PLAYER_SKILL : color.FONTCOLOR_ENEMY_SKILL, text, size.DAMAGED_SKILL, true);
  else
    DisplayText(hero ? color.FONTCOLOR_PLAYER : color.FONTCOLOR_ENEMY, text, size.DAMAGED_Normal, false);
}

void GameUnit::DisplayText(std::string_view color, std::string text, float fontScale, bool bCritical) {
  constexpr float usualHeight = 3.2f;  // the face of whoever is taller stays free, too
  // Only the part of the head above 3.2 raises the text: a head at 4 starts it 0.8 higher, one at
  // 3 not at all.
  Vec3 from = TargetPosition + Vec3{0, std::max(MarkOf(&PuppetMarks::tpHead).y - usualHeight, 0.f), 0};
  if (!text.empty()) manager->FontDisplayObj(std::move(text), color, from, bCritical, fontScale);
}

// --- Death -----------------------------------------------------------------------------------------------------------

void GameUnit::SetUnitDieStatus() {
  if (isDieUnit) return;
  setNowHpBlank();
  SetState(UNIT_STATE::DEAD);
  manager->AddQueAction(*this, &GameUnit::DeadEvent);
}

// The visible half of dying. It runs from the queue, and without a view there is nothing left to
// do. Only the dead effects need a watcher; the clip, the bar's release and the layer change
// happen in unseen battles too.
void GameUnit::DeadEvent() {
  if (!goUnit) return;
  if (BattleQueues::IsSeen())
    for (auto& [index, path] : unit->Buffs.deadEffect)
      if (Node* effect = ShakeCamera::CreateNewEffect(path, manager->node(), 5)) effect->setPosition(node().position());
  SetAni(UNIT_ANI::DIE);
  OnDeadEvent();
  ReleaseHpBar();
  setRendereData();
  SetLayer(engine::Layer::BottomUnit);
}

// --- Buffs -----------------------------------------------------------------------------------------------------------

void GameUnit::UpdateBuff() {
  if (goUnit && !goUnit->activeSelf()) goUnit->setActive(true);          // whoever was hidden shows again
  float passed = unit->Buffs.GetBuffList().empty() ? 0 : StepSeconds();  // most have none whose time could pass
  auto changed = unit->Buffs.RemoveBuffRemainTime(passed);
  if (changed.stats) AskForStats();
  if (changed.icons || changed.shield) {
    UpdateHpBarApplyBuffIcon();
    UpdateBuffEffect();
  }
  if (changed.shield) ShowShield();
}

// Brings the view in line with the buffs: with neither shield nor isInvincible it breaks what is
// shown, otherwise it makes a view unless one is there already.
void GameUnit::ShowShield() {
  if (unit->Buffs.NowShield <= 0 && !unit->Buffs.isInvincible) return BreakShieldView();
  if (shieldNow || !BattleQueues::IsSeen()) return;
  bool wall = unit->charType == UNIT_TYPE::Barricade;
  Node* view = Resource::LoadResource(wall ? "Effects/Pc/eff_008_S2_t2" : "Effects/Pc/eff_008_S2_t",
                                      ResourceState::PoolObject, &node());
  if (!view) return;
  float size = unit->Ani->Char8_Shield_SpineSize;
  Vec3 at = MarkInside(&PuppetMarks::fx_particle);
  view->setScale({size, size, size});
  view->setPosition({at.x, at.y, at.y});
  shieldNow = view->get<ShieldEffectManager>();
}

void GameUnit::BreakShieldView() {
  if (shieldNow) shieldNow->BreakShield();
  shieldNow.reset();
}

// Works in two passes: the first drops views whose buff has ended or that were destroyed
// elsewhere, the second makes those that are wanting. A running buff whose view was destroyed thus
// gets a new one. Views are kept by the buff's Index, so several buffs with the same Index share
// one.
void GameUnit::UpdateBuffEffect() {
  for (auto view = buffCreateEffect.begin(); view != buffCreateEffect.end();) {
    bool lives = std::ranges::any_of(unit->Buffs, [&](auto& buff) { return buff.Buff->Index == view->first; });
    if (lives && view->second) {
      ++view;
      continue;
    }
    if (view->second && !Resource::Release(view->second.get())) view->second->destroy();
    view = buffCreateEffect.erase(view);
  }
  if (!goUnit) return;
  // Only a change of the flag reaches the puppet, so the mask isn't set again on each call.
  if (bool armed = unit->Buffs.isChangeProjectile; armed != hasWarhand) {
    hasWarhand = armed;
    if (!armed) SetLayer(BaseLayer());
    if (aniMgr) QX_ViewSpineCharacter::SetWarhandMask(*aniMgr, armed);
  }
  if (!BattleQueues::IsSeen()) return;
  for (auto& buff : unit->Buffs)
    if (!buff.Buff->ParticleAniPrefab.empty() && !buffCreateEffect.contains(buff.Buff->Index))
      ShowBuffEffect(*buff.Buff);
}

void GameUnit::ShowBuffEffect(const Excel::Buff& row) {
  Node* view = Resource::LoadResource(row.ParticleAniPrefab, ResourceState::PoolObject, &node());
  if (!view) return;
  const std::string& bone = row.ParticleAniBoneName;
  Vec3 at;
  if (bone == "tpHead")
    at = MarkInside(&PuppetMarks::tpHead);
  else if (bone == "eff_hit")
    at = MarkInside(&PuppetMarks::eff_hit);
  else if (bone == "eff_talk")
    at = MarkInside(&PuppetMarks::eff_talk);
  else if (int index = aniMgr ? aniMgr->bone(bone) : -1; index >= 0) {
    Vec2 place = aniMgr->bonePlace(index);
    at = {place.x, place.y, 0};
  }
  view->setPosition(at);
  // Noted under Index so that UpdateBuffEffect neither makes it twice nor forgets to release it.
  buffCreateEffect[row.Index] = view;
}

bool GameUnit::isBuffTarget(const Excel::Projectile& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                            Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill) {
  const Excel::Buff* row = unit->Buffs.AddBuf(desc, skillLevel, sender, nowSkill);
  // The shot may bring no buff; then nothing is shown and the caller hears false.
  if (!row) return false;
  BuffHasCome(*row, bApplyEffect && Projectile::ShowsEffect(desc), ProjectilePosition, ParentPosition, sender);
  return true;
}

// Here the caller already holds the buff's row, so the answer is true in every case, and
// GameOption rather than a shot decides on the effect.
bool GameUnit::isBuffTarget(const Excel::Buff& desc, int skillLevel, bool bApplyEffect, Vec3 ProjectilePosition,
                            Vec3 ParentPosition, GameUnit* sender, const Excel::Active* nowSkill) {
  unit->Buffs.AddBuf(desc, skillLevel, sender, nowSkill);
  BuffHasCome(desc, bApplyEffect && GameOption::ShowEffect(), ProjectilePosition, ParentPosition, sender);
  return true;
}

void GameUnit::BuffHasCome(const Excel::Buff& row, bool showsEffect, Vec3 ProjectilePosition, Vec3 ParentPosition,
                           GameUnit* sender) {
  if (const auto* effect = showsEffect ? Excel::SheetList::Inst->dic_Effects->TryGetValue(row.Effect) : nullptr) {
    Vec3 at = effect->IsChild == 5 ? TargetPosition + MarkOf(&PuppetMarks::tpHead) : TargetPosition;
    // Without a sender or its view the scale is 1. CreateEffectSetPosition uses it for IsChild 3
    // alone.
    Vec3 scale = sender && sender->goUnit ? sender->goUnit->scale() : Vec3{1, 1, 1};
    CreateEffectSetPosition(*manager, *effect, ProjectilePosition, at, ParentPosition, scale);
  }
  manager->AddQueAction(*this, &GameUnit::UpdateHpBarApplyBuffIcon);
  if (row.Type != Excel::Buff::stun) AskForStats();
}

// --- Bar and bubble --------------------------------------------------------------------------------------------------

GameUnit::BarStyle GameUnit::BarOf() const { return unit->isBoss ? BarStyle::boss : BarStyle::usual; }

// Makes the bar on first need. A fallen or unseen unit gets null, so callers must check.
HpBar* GameUnit::GetHpBar() {
  if (NowHP <= 0 || isDieUnit || !BattleQueues::IsSeen()) return nullptr;
  if (!hpBar && BarOf() != BarStyle::none) {
    Node* made = Resource::LoadResource(BarTemplate(), ResourceState::PoolObject, &BattleInterface::Parent());
    hpBar = made ? made->get<HpBar>() : nullptr;
    if (hpBar) {
      hpBar->Init(*this, BarOf() == BarStyle::boss);
      BarIsThere(*hpBar);
    }
  }
  return hpBar.get();
}

void GameUnit::ReleaseHpBar() {
  if (hpBar) {
    hpBar->DisableHpBar();
    if (!Resource::Release(&hpBar->node())) hpBar->node().destroy();
  }
  hpBar.reset();
}

void GameUnit::UpdateHpBarApplyBuffIcon() {
  // No bar is made merely to show an empty row of icons, but an existing one is still told, so
  // that its last icon can go.
  if (!hpBar && (!unit || unit->Buffs.GetBuffList().empty())) return;
  if (HpBar* bar = GetHpBar()) bar->ApplyBuffIcon();
}

void GameUnit::SetAttackFlag(bool OnOff) {
  // Switching on may create the bar; switching off only uses one that exists.
  if (HpBar* bar = OnOff ? GetHpBar() : hpBar.get()) bar->ViewSetTarget(OnOff);
}

void GameUnit::ShowDialogue(std::string text) {
  if (!BattleQueues::IsSeen() || InGameTalk::AllListen()) return;
  if (!CurrentText) {
    Node* made = Resource::LoadResource("UI/SpeechBubble", ResourceState::PoolObject, &BattleInterface::Parent());
    CurrentText = made ? made->get<InGameTalk>() : nullptr;
  }
  if (CurrentText)
    CurrentText->ShowMessage(Constants().Dialogue_Sustain, std::move(text), *this, GENERIC() == UNIT_GENERIC::NPC_UNIT);
}

bool GameUnit::ResetDialogue() {
  if (!CurrentText) return false;
  // The member is emptied before the release, so whatever the release sets off finds no bubble
  // here.
  Ref<InGameTalk> bubble = std::exchange(CurrentText, nullptr);
  if (!Resource::Release(&bubble->node())) bubble->node().destroy();
  return true;
}
