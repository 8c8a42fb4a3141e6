// One unit is hit: buffs, the roll, the damage.
#include "game/combat/shots/Blow.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/MyExtensions.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"

using enum PROJECTILE_PARAM;
using App::Enum::STATS;
using Excel::SheetList;

namespace {

// The kinds of shots (Excel::Projectile::Type) that hit in a way of their own.
enum Kind {
  HealByAttack = 11,
  // Execute and Push go through the roll in OnDamaged and branch off after it; the heals and the
  // parts of HP end in HitsInItsOwnWay before it.
  Execute = 14,
  Push = 16,
  PartOfHp = 99,
  HealByHp = 111,
  PartOfHp991 = 991,
  PartOfHp992 = 992,
  PartOfHp993 = 993,
  SkillPartOfHp = 995,
  TablePartOfHp = 996,
};

// Whose passive skill the run mode shows as used.
enum : int {
  Pusher = App::Enum::UnitID::ImJa,
  Doubler = App::Enum::UnitID::SeSe,
  Sharpener = App::Enum::UnitID::NajDoKaeBi,
  Avenger = App::Enum::UnitID::BaegSeo,
};

void ShowSkillOf(int character) { GameEventSubject::SendGameEvent(GameEventType::S2_ActivateSkill, character); }

float Grown(const Excel::Active& skill, int level) {
  return skill.SkillBasePercent + skill.Value_Level * float(level - 1);
}

float Buffed(GameUnit& sender, float rate) { return sender.Data().Buffs.ApplyBuff(rate, STATS::ATK_RATE).ToFloat(); }

}  // namespace

float Projectile::GetAtkRate(GameUnit& sender, const Excel::Active& NowSkill, int skillLevel,
                             const ProjectileParam* param) {
  return Buffed(sender, Grown(NowSkill, skillLevel) + float(param ? param->Get(EXTRA_ATK_RATE) : 0));
}

// The shot's own AtkRate scales the skill's rate but not the extra one: 0.5 * 1.9 + 0.2 makes
// 1.15, and only then do the sender's buffs count.
float Projectile::GetAtkRate(GameUnit& sender, const Excel::Projectile& desc, const Excel::Active& NowSkill,
                             int skillLevel, const ProjectileParam* param) {
  float rate = desc.AtkRate * Grown(NowSkill, skillLevel);
  // Leaves before the extra rate is added, or that would give damage to a shot that is meant to
  // have none.
  if (rate == 0) return 0;  // a shot that only carries a buff
  rate += float(param ? param->Get(EXTRA_ATK_RATE) : 0);
  return rate == 0 ? 0 : Buffed(sender, rate);
}

// Goes from the refusals to the buffs, then to the kinds that need no roll, then to the roll and
// the damage. ApplySendTargetDamage uses the answer to decide whether the next target still has to
// show the effect, so a miss answers false even if a buff took hold.
bool Blow::OnDamaged(GameUnit& Target, const Rate& rate, Vec3 at, bool bApplyEffect, bool isOnlyBaricade) const {
  if (!MainBattle::isOnInst() || manager.State == STAGE_STATE::END) return false;
  const Status_Unit &own = sender.Data(), &record = Target.Data();
  // Decoys have a dummy type and can still be hit when only the barricade is meant.
  if (isOnlyBaricade && record.Idx() != Excel::CharacterDic::BarricadeIndex &&
      Target.GetDummyType() == UNIT_DUMMY_TYPE::NONE)
    return false;
  if (record.IsAirGround() && !own.canAtkAirground()) return false;
  if (Target.isDieUnit || !Target.FirstCallHpSet) return false;

  // Comes before the roll, so a buff can take hold although the blow itself misses.
  bool hasBuff = PutBuffs(Target, at, bApplyEffect);
  if (Param(S2_SECOND_ATK) > 0 && Target.GENERIC() == UNIT_GENERIC::NPC_UNIT) {
    // Lowered before striking again, because the new shot is handed this same param and would
    // otherwise start with the full count. A count above 0 also means that param is there, as
    // Param answers 0 without one.
    param->Set(S2_SECOND_ATK, param->Get(S2_SECOND_ATK) - 1);
    StrikeAgain(Target, Doubler);
  }
  EffectTarget effect{sender.TargetPosition, at, &NowSkill, &desc, bApplyEffect};
  if (HitsInItsOwnWay(Target, rate, effect)) return true;

  Random& random = BaseUnit::RandonSeed();
  // A hit value of 0.9 against a dodge of 0.3 leaves 0.6, and rolls above that miss. However high
  // the dodge, 0.01 remains. A push draws its roll as well but cannot miss.
  float chance = std::max(own.Final_HIT() - record.Final_DOD(), 0.01f);
  if (chance < float(MyExtensions::Next(random, 0, 1)) && desc.Type != Push) {
    Miss(Target, hasBuff, effect);
    return false;
  }
  // A blow that carried a buff and has next to no attack is done here; going on, the floor below
  // would add 1 damage to it.
  if (hasBuff && own.Final_ATK() * rate.amount < 1) return true;
  // The edge counts: with 0.75 against 0.25, rolls up to and including 50 are critical.
  bool critical = float(random.range(0, 100)) / 100 <= own.Final_Crit() - record.Final_EVDCRIT();
  BigIntegerExtend damage = Damage(Target, rate, critical);
  if (critical) FollowCritical(at);
  // Defence can bring the damage to 0 or below; a blow that lands still does 1.
  if (damage < 1) damage = 1;

  bool isSkill = NowSkill.IsSkill == 1;
  if (Has(S2_KNOCKBACK_MAX)) {
    ShowSkillOf(Pusher);
    effect.knockBackMax = float(Param(S2_KNOCKBACK_MAX));
  }
  effect.knockBackMin = float(Param(S2_KNOCKBACK_MIN));
  // Applies to what defence has left: 100 less 20, times 0.5, is 40 and not 30.
  if (Has(MOONGLAIVE_DMG_MUL)) damage *= Param(MOONGLAIVE_DMG_MUL);
  // A blow of its own ahead of the main one, a part of the full HP that neither defence nor a
  // critical changes.
  if (Has(TARGET_HP_PERCENT_EXTRA_DMG))
    Target.DisplayOnDamaged(Target.MaxHP() * Param(TARGET_HP_PERCENT_EXTRA_DMG), false, true, sender, effect, false);

  if (desc.Type == Execute) {
    // For a target whose full HP is below the sender's attack, the rate counts against the HP it
    // has left: with an attack of 500, a MaxHP of 400, 300 left and a rate of 1, all 300 go.
    // Anyone else takes the usual damage.
    bool weaker = Target.MaxHP() < own.Final_ATK();
    Target.DisplayOnDamaged(weaker ? Target.NowHP * rate.amount : damage, false, isSkill, sender, effect, weaker);
  } else if (desc.Type == Push) {
    // The rate serves as a distance here, added to both ends: 1 to 3 with a rate of 2 becomes 3 to
    // 5. It is worked out anew, so a share for bystanders or a weakened normal attack does not
    // shorten the push.
    float further = Projectile::GetAtkRate(sender, desc, NowSkill, skillLevel, param);
    effect.knockBackMin += further;
    effect.knockBackMax += further;
    Target.DisplayOnDamaged(0, false, isSkill, sender, effect, false);
  } else {
    Target.DisplayOnDamaged(damage, critical, isSkill, sender, effect, false);
  }
  return true;
}

/// Whether one took hold. Only the first of the two can.
bool Blow::PutBuffs(GameUnit& Target, Vec3 at, bool bApplyEffect) const {
  bool applied = Target.isBuffTarget(desc, skillLevel, bApplyEffect, at, sender.TargetPosition, &sender, &NowSkill);
  if (!Has(BUFF_IDX) || !Has(BUFF_LV)) return applied;
  auto* buff = SheetList::Inst->dic_Buff->TryGetValue(std::uint64_t(Param(BUFF_IDX)));
  // The shot's own buff goes first; the one named by param is tried only when that did not take
  // hold.
  if (buff && !applied)
    applied = Target.isBuffTarget(*buff, int(Param(BUFF_LV)), false, at, sender.TargetPosition, &sender, &NowSkill);
  if (Has(S2_USE_SKILL_IDX)) ShowSkillOf(int(Param(S2_USE_SKILL_IDX)));
  return applied;
}

/// Heals, and damage in parts of the target's HP: neither rolls nor defence count. False for any other kind.
bool Blow::HitsInItsOwnWay(GameUnit& Target, const Rate& rate, const EffectTarget& effect) const {
  // While a barricade stands, heals go to it, whoever was hit. HealByHp then also takes its part
  // from the barricade's full HP.
  auto healed = [&]() -> GameUnit& {
    GameUnit* barricade = manager.HeroOfType(UNIT_TYPE::Barricade);
    return barricade ? *barricade : Target;
  };
  switch (desc.Type) {
    case HealByAttack:
      healed().RecoverHpValue(sender.Data().Final_ATK() * rate.amount, &effect);
      return true;
    case HealByHp: {
      GameUnit& unit = healed();
      unit.RecoverHpValue(unit.MaxHP() * rate.amount, &effect);
      return true;
    }
    case PartOfHp:
    case PartOfHp991:
    case PartOfHp992:
    case PartOfHp993: {
      // Drawn between the first two parameters, with the rate on top: 0.05 to 0.1 and a rate of
      // 0.02 give 0.07 to 0.12 of the full HP. Missing parameters count as 0.
      float part = BaseUnit::RandonSeed().range(AtOr0(desc.Parameter, 0), AtOr0(desc.Parameter, 1)) + rate.value;
      if (BattleRules::Now().monsterAtkMinus && sender.GENERIC() == UNIT_GENERIC::NPC_UNIT && Account::Inst) {
        BigIntegerExtend less = Account::Inst->AccountState[STATS::AC_STAGE_MONSTER_ATK_MINUS];
        // A reduction of 0.2 leaves 0.8 of the part.
        if (less > 0) part *= (1 - less).ToFloat();
      }
      Target.DisplayOnDamaged(
          Target.MaxHP() * part *
              SheetList::Inst->dic_AttackTypeMatching_Area->GetDefDamageRatio(sender.Data(), Target.Data()),
          true, false, sender, effect, false);
      return true;
    }
    case SkillPartOfHp:
      // Uses the skill's own growth instead of the rate passed in, so the sender's buffs, the
      // extra rate and a bystander's share do not count.
      Target.DisplayOnDamaged(Target.MaxHP() * desc.AtkRate * Grown(NowSkill, skillLevel), false, true, sender, effect,
                              false);
      return true;
    case TablePartOfHp:
      Target.DisplayOnDamaged(Target.MaxHP() * desc.AtkRate, true, false, sender, effect, false);
      return true;
    default:
      return false;
  }
}

/// The shot's own effect is left to whoever is hit, or to where it lands.
void Blow::Miss(GameUnit& Target, bool hasBuff, EffectTarget effect) const {
  // When a buff took hold, no miss is shown. `effect` is a copy, so switching its flag off does
  // not reach the caller.
  if (!hasBuff) {
    Target.DisplayDamage(NowSkill.IsSkill == 1, 0, false);
    effect.bApplyEffect = false;
    Target.AniDamageEffect(effect);
  }
  if (Has(S2_DODGE_SECOND_ATK) && Target.GENERIC() == UNIT_GENERIC::NPC_UNIT &&
      BaseUnit::RandonSeed().range(0.f, 1.f) < Param(S2_DODGE_SECOND_ATK))
    StrikeAgain(Target, Avenger);
}

static void CountTypes(BigIntegerExtend& damage, const Status_Unit& own, const Status_Unit& record) {
  if (float types = SheetList::Inst->dic_AttackTypeMatching->GetDamageRatio(own, record); types != 1) damage *= types;
}

const BigIntegerExtend& Blow::UsualDamage(const Status_Unit& record, const Rate& rate) const {
  // The slot is the defence type modulo 2, so types 1 and 3 take turns in one slot and are worked
  // out again each time. A slot also goes stale as soon as StatusDetail::Changes moves on. This
  // holds only while the type ratio depends on nothing of the target but its DefType.
  Rate::Usual& usual = rate.usual[std::size_t(record.DefType) % rate.usual.size()];
  if (usual.defType != record.DefType || usual.stats != StatusDetail::Changes()) {
    const Status_Unit& own = sender.Data();
    usual = {record.DefType, StatusDetail::Changes(), own.Final_ATK() * rate.amount};
    CountTypes(usual.damage, own, record);
  }
  return usual.damage;
}

BigIntegerExtend Blow::Damage(GameUnit& Target, const Rate& rate, bool critical) const {
  const Status_Unit &own = sender.Data(), &record = Target.Data();
  // The usual amount already contains the type ratio; a critical one starts from the bare attack
  // and gets that ratio further down, so it counts once either way.
  BigIntegerExtend damage = critical ? own.Final_ATK() * rate.amount : UsualDamage(record, rate);
  if (critical) {
    // Defence against criticals cannot push the factor below MinCritPow.
    damage *= std::max(own.Final_CPOW() - record.Final_CPOWDEF(), SheetList::Inst->dic_CONST->MinCritPow);
    if (Has(S2_CRIT_DMG_INC)) {
      ShowSkillOf(Sharpener);
      damage *= Param(S2_CRIT_DMG_INC);
    }
    CountTypes(damage, own, record);
  }
  // Both are mostly 1, and a blow may strike forty.
  BigIntegerExtend factions = SheetList::Inst->dic_AttackTypeMatching_Area->GetDamageRatio(own, record);
  if (factions != BigIntegerExtend::OneBigInt) damage *= factions;
  if (float skill = NowSkill.IsSkill == 1 ? own.Buffs.GetSkillDmgInc() : 1; skill != 1) damage *= skill;
  // Taken off after all factors: 100 * 1.5 * 2 less 50 is 250. The result may be negative, and
  // OnDamaged raises it to 1.
  return damage - record.Final_Def();
}

/// Some shots let go another skill when they hit hard: at whoever of its targets stands near enough.
void Blow::FollowCritical(Vec3 at) const {
  auto* skill = SheetList::Inst->dic_Active->TryGetValue(desc.IfCrit);
  if (!skill || skill->Group().empty()) return;
  // The first part's Distance limits the targets of every part, measured from where the blow
  // landed and not from the sender.
  float reach = skill->Group()[0]->Distance;
  for (auto& [group, targets] : FindUnitTarget::FindTargetUnit(sender, skill)) {
    // Stable, so that those on the ground move ahead while the order within both halves stays as
    // the search gave it.
    if (BattleRules::Now().skillsTakeGroundFirst && sender.Data().canAtkAirground())
      std::ranges::stable_partition(targets, [](auto& unit) { return !unit->Data().IsAirGround(); });
    std::erase_if(targets, [&](auto& unit) { return unit->isDieUnit || (unit->TargetPosition - at).length() > reach; });
    // Without a param, so the extras of this shot are not passed on to the skill that follows.
    Projectile::CreateProjectile(sender, *skill, targets, group, nullptr);
  }
}

// Only the first part of the skill is let go again, at this one target, with the param of the
// blow.
void Blow::StrikeAgain(GameUnit& Target, int shownSkill) const {
  auto& groups = NowSkill.Group();
  Projectile::CreateProjectile(sender, NowSkill, {Target}, groups.empty() ? nullptr : groups[0], param);
  ShowSkillOf(shownSkill);
}
