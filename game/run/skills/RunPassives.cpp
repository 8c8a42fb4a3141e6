// What those who run along do for the touch hero.
#include <cmath>

#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/Character.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/run/RunTouchAttackUnit.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;
using Param = PROJECTILE_PARAM;
using Passive = RunPcUnit::Passive4th;

namespace {

/// Whoever hears it begins to rest at once. So he does it once, however often he is asked.
void CallOn(int owner) { GameEventSubject::SendGameEvent(GameEventType::S2_ActivateSkill, owner); }

constexpr int mostStored = 5;  // times the hits that one use costs

}  // namespace

// Builds the list anew from the runners now on the field, keyed by hero index, so those who have
// left drop out. The other methods here find passives through this list.
void RunTouchAttackUnit::RefreshPassiveList(GameEvent&) {
  passiveDic.clear();
  for (GameUnit& hero : manager->ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
    if (auto* runner = dynamic_cast<RunPcUnit*>(&hero)) passiveDic[runner->Data().Idx()] = runner->passive4;
  SetAdditional();
}

// --- When ------------------------------------------------------------------------------------------------------------

/// Those whose moment is any: one at a time.
void RunTouchAttackUnit::TryUseSkill() {
  // Heroes come first and numbers second: the first hero in the list with a ready passive of these
  // four is called, and the rest wait for the next hit or blow.
  for (auto& [owner, passive] : passiveDic)
    for (int number : {Passive::strengthens, Passive::heals, Passive::steadies, Passive::shields})
      if (passive->Is(number) && passive->isOn()) return CallOn(owner);
}

void RunTouchAttackUnit::TouchHitSomebody(GameEvent&) {
  for (auto& [owner, passive] : passiveDic) {
    auto hero = passive->parentCharacter.lock();
    // A passive that is resting or already on takes no more hits, so none are stored for a later
    // use.
    if (hero && passive->sheet && passive->hitCount != 0 && !hero->IsS2Cooldown() && !passive->isOn())
      hero->HitSomebody(1);
  }
  TryUseSkill();
}

void RunTouchAttackUnit::TouchBeHit(GameEvent&) {
  for (auto& [owner, passive] : passiveDic) {
    auto hero = passive->parentCharacter.lock();
    if (!hero || !passive->sheet || passive->beHitCount == 0 || hero->IsS2Cooldown()) continue;
    // This one goes on counting while it is on, to save up for several uses. With a Value(0) of 10
    // it takes blows until 50 are stored; the others stop as soon as they are on.
    bool counts =
        passive->Is(Passive::sharpens) ? passive->Value(0) * mostStored > hero->S2BeHitValue : !passive->isOn();
    if (counts) hero->BeHitTouchAtk(1);
  }
  TryUseSkill();
}

void RunTouchAttackUnit::ResetPassive4Skill(GameEvent& ge) {
  auto* passive = passiveDic.TryGetValue(ge.ReadInt());
  auto hero = passive ? (*passive)->parentCharacter.lock() : nullptr;
  if (!hero) return;
  hero->SetS2Cooldown((*passive)->cooldownTime());
  hero->ResetHitCount();
  // One use is paid for and the rest stays: 30 stored blows at a cost of 10 leave 20. The value is
  // rounded because blows are counted in whole numbers. Other passives start again from nothing.
  if ((*passive)->Is(Passive::sharpens))
    hero->BeHitTouchAtk(-int(std::nearbyint((*passive)->Value(0))));
  else
    hero->ResetBeHitCount();
}

// --- What ------------------------------------------------------------------------------------------------------------

/// His clip has come so far.
void RunTouchAttackUnit::UsePassive4SkillCallBack(GameEvent& ge) {
  auto* found = passiveDic.TryGetValue(ge.ReadInt());
  // He may have died, or the list may have been rebuilt, between the call and this moment of the
  // clip.
  if (!found || !(*found)->sheet || isDieUnit) return;
  const Passive& passive = **found;
  const int level = passive.sheet->SkillLevel;
  // For these passives the value is the key of a buff row. Its index depends on the passive:
  // steadies keeps it at 1, strengthens and shields at 0. An unknown key gives null, and nothing
  // is put on him.
  auto buff = [&](std::size_t index) {
    return SheetList::Inst->dic_Buff->TryGetValue(std::uint64_t(passive.Value(index)));
  };
  auto put = [&](const Excel::Buff* row) {
    if (row) isBuffTarget(*row, level, true, TargetPosition, TargetPosition, this, nullptr);
  };
  switch (passive.sheet->SkillNumber) {
    case Passive::strengthens:
      return put(buff(0));
    case Passive::steadies:
      return put(buff(1));
    case Passive::heals:
      // The value is a share of his full HP: 0.2 of 1000 heals 200.
      RecoverHpValue(MaxHP() * passive.Value(0), nullptr);
      return ShowHeal();
    case Passive::shields:
      if (auto* row = buff(0)) unit->Buffs.AddShield(*row, level, MaxHP(), row->Apply_Value);
      return;
    default:
      // The remaining passives do their work elsewhere in this class: on shots, on blows, on
      // stolen life or when his HP is low.
      return;
  }
}

void RunTouchAttackUnit::ShowHeal() {
  constexpr int heal = 101003;
  if (auto* row = SheetList::Inst->dic_Effects->TryGetValue(heal))
    CreateEffectSetPosition(*manager, *row, TargetPosition, TargetPosition, TargetPosition, {});
}

/// Also from a blow that would have killed him. His own heal calls for no other.
void RunTouchAttackUnit::HealInNeed(const BigIntegerExtend& hp) {
  // A change of HP comes back here through setNowHp, and the flag turns it away. Leave the loop
  // below with continue or break, not with return, or the flag stays set and he is not healed in
  // need again.
  if (std::exchange(isHealing, true)) return;
  for (auto& [owner, passive] : passiveDic) {
    // With 1000 full HP and a Value(0) of 0.3 it helps at 299 but not at 300.
    if (!passive->Is(Passive::healsInNeed) || hp >= MaxHP() * passive->Value(0) || !passive->isOn()) continue;
    CallOn(owner);
    ShowHeal();
    RecoverHpValue(MaxHP() * passive->Value(1), nullptr);
    // After a very heavy blow the heal may still leave him at or below 0, so he is lifted to 1.
    // This calls the base class directly, as the HP needs no second look here.
    if (NowHP <= 0) LeadingTouchHero::setNowHp(1);
  }
  isHealing = false;
}

/// For all shots of one key, and for no others.
void RunTouchAttackUnit::CreateProjectileHelper(std::string_view name) {
  // Cleared before each firing, or values of a passive that has since begun to rest would go along
  // with the new shots.
  ofPassives.Clear();
  auto add = [&](Param key, double value) {
    // The first hero to set a key wins, and values are not added up. With two heroes who mark,
    // buff, level and owner all come from the first, so they fit together.
    if (!ofPassives.Has(key)) ofPassives.Set(key, value);
  };
  for (auto& [owner, passive] : passiveDic) {
    if (!passive->sheet || !passive->isOn()) continue;
    switch (passive->sheet->SkillNumber) {
      case Passive::throwsBack:
        add(Param::S2_KNOCKBACK_MIN, passive->Value(0));
        add(Param::S2_KNOCKBACK_MAX, passive->Value(1));
        break;
      case Passive::strikesTwice:
        add(Param::S2_SECOND_ATK, 1);
        break;
      case Passive::sharpens:
        add(Param::S2_CRIT_DMG_INC, passive->Value(1));
        break;
      case Passive::marks:
        add(Param::BUFF_IDX, passive->Value(0));
        add(Param::BUFF_LV, passive->sheet->SkillLevel);
        add(Param::S2_USE_SKILL_IDX, owner);
        break;
      case Passive::strikesDodgers:
        add(Param::S2_DODGE_SECOND_ATK, passive->sheet->ActiveRate);
        break;
      default:
        break;
    }
  }
  // While the base class makes the shots, projectileParam hands out ofPassives. The flag goes down
  // right after, so that others who ask get the base class's own parameters.
  isFiring = true;
  LeadingTouchHero::CreateProjectileHelper(name);
  isFiring = false;
}

ProjectileParam* RunTouchAttackUnit::projectileParam() {
  return isFiring ? &ofPassives : LeadingTouchHero::projectileParam();
}

void RunTouchAttackUnit::StealLife(const BigIntegerExtend& damage, GameUnit& from) {
  for (auto& [owner, passive] : passiveDic) {
    if (!passive->Is(Passive::stealsLife) || !passive->isOn()) continue;
    // Each ready hero adds a share of the same damage: 200 with a Value(1) of 0.1 queues 20. The
    // HP goes through the manager's queue and is not added here.
    manager->AddLifeStealQueue(*this, from, damage * passive->Value(1));
    CallOn(owner);
  }
}

// --- A blow on him ---------------------------------------------------------------------------------------------------

void RunTouchAttackUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill,
                                          GameUnit& Sender, const EffectTarget& effectTarget, bool isIgnoreProtect) {
  BigIntegerExtend left = damage;
  if (Sender.GENERIC() == UNIT_GENERIC::NPC_UNIT)
    for (auto& [owner, passive] : passiveDic) {
      bool catches = passive->Is(Passive::catchesBlows) || (passive->Is(Passive::catchesCriticals) && bCritical);
      // One catcher is enough. Once the blow is down to 0 the others are passed over and keep
      // their use, and a blow that was 0 from the start costs nobody anything.
      if (left == 0 || !catches || !passive->isOn()) continue;
      left = 0;
      CallOn(owner);
    }
  // A caught blow is still passed on, as 0, so whatever the base class does with a blow is not
  // skipped.
  LeadingTouchHero::DisplayOnDamaged(left, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  // The flinch plays only out of idle, so it does not cut off another clip. Idle is queued behind
  // it to loop again.
  if (aniNow != UNIT_ANI::IDLE || isDieUnit || !aniMgr) return;
  Play(UNIT_ANI::IDLE, {"damaged"});
  aniMgr->add(0, unit->Ani->Idle, true);
}

/// Also unseen: the others count the blows that he takes.
void RunTouchAttackUnit::DisplayDamage(bool IsSkill, const BigIntegerExtend& value, bool bCritical) {
  GameEventSubject::SendGameEvent(GameEventType::S2_TOUCH_ATTACK_BE_HIT);
  LeadingTouchHero::DisplayDamage(IsSkill, value, bCritical);
  if (value != 0) flash = 1;
}

void RunTouchAttackUnit::setNowHp(const BigIntegerExtend& newHp) {
  // The base class must come first: set afterwards, the HP of the blow would overwrite what the
  // heal gave.
  LeadingTouchHero::setNowHp(newHp);
  HealInNeed(newHp);
}
