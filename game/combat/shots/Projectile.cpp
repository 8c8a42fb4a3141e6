/*
 * Turns a skill's event into shots and settles whom they hit. CreateProjectile deals with the
 * kinds that do not fly on the spot and otherwise makes one Projectile for each target; Init gives
 * it looks, a target and a way. The flight steps then call back CheckCollision, OnCollision and
 * ApplySendTargetDamage, which strike through a Blow made for that moment, while HitAtOnce strikes
 * without any flight. The steps share target, attacked, lifeCount and projectileParam, so the row,
 * skill and parameters must be in place before Init runs.
 */
#include "game/combat/shots/Projectile.h"

#include "engine/puppets/Puppet.h"
#include "game/battle/MainBattle.h"
#include "game/battle/arena/BattleTrace.h"
#include "game/battle/party/EventHandlePcUnit.h"
#include "game/battle/units/GameUnit.h"
#include "game/battle/view/FieldSounds.h"
#include "game/characters/collections/heroes/Character.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Blow.h"
#include "game/combat/shots/SkillPuppet.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/QX_AssetPanel_TouchAttack.h"
#include "game/services/options/GameOption.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/ParticleLifeCycle.h"

using enum PROJECTILE_PARAM;
using Excel::SheetList;

namespace {

// Kinds of shots that do not fly (Excel::Projectile::Type).
enum Unflying { AroundSender = 9, Puppet_ = 12, ShortensCooldowns = 15 };

TARGET_INDICATOR IndicatorOf(const Excel::ActiveDataGroup* group) {
  return group ? TARGET_INDICATOR(group->Target_Indicator) : TARGET_INDICATOR::NONE;
}

/// Skills that a passive fires along have its level.
int LevelOf(const GameUnit& sender, const Excel::Active& skill, const ProjectileParam* param, bool always) {
  // With always set, the passive's level counts for whatever skill is struck with. Otherwise the
  // skill must be one of the two that the passive names.
  if (param && param->Has(ANOTHER_ACTIVE_LV) &&
      (always || int(param->Get(ANOTHER_ACTIVE)) == skill.ID || int(param->Get(ANOTHER_ACTIVE_2)) == skill.ID))
    return int(std::nearbyint(param->Get(ANOTHER_ACTIVE_LV)));
  // A level of 0 counts as 1, since amounts grow by (level - 1) x Value_Level and would otherwise
  // fall below the base.
  return std::max(1, sender.Data().GetSkillLevel(skill.ID));
}

/// The touch hero's first normal blow after a charge tells whom it hits.
void TellChargedHit(const GameUnit& sender, const Excel::Active& skill, const Projectile::Targets& targets) {
  // The flag stays up through skills, through other units' shots and through blows without a
  // monster among the targets, and waits for the first that fits.
  if (!QX_AssetPanel_TouchAttack::addChargeFlag || skill.IsSkill != 0 ||
      sender.Data().Idx() != Excel::CharacterDic::TouchAttackIdx)
    return;
  for (auto& target : targets)
    if (target->GENERIC() == UNIT_GENERIC::NPC_UNIT) {
      // Lowered before the event goes out, so that a blow fired in answer to it is not told as a
      // second charged hit.
      QX_AssetPanel_TouchAttack::addChargeFlag = false;
      GameEventSubject::SendGameEvent(GameEventType::TOUCHATTACK_SKILL_CONDITION_HIT, target->Data().UUID);
      return;
    }
}

/// A decoy has the bonuses of the hero that it copies, whoever owns him.
class DecoyRecord : public AppDataPcDummy {
 public:
  DecoyRecord(const AppDataPc& hero, std::shared_ptr<Status_Unit> of)
      : AppDataPcDummy(hero.GetCharacter()), original(std::move(of)) {}
  const StatusDetail& GetStats() const override { return original->GetStats(); }

 private:
  // Shared, so that the hero's record outlives the hero for as long as the decoy needs its
  // bonuses.
  std::shared_ptr<Status_Unit> original;
};

}  // namespace

// --- firing ----------------------------------------------------------------------------------------------------------

void Projectile::CreateProjectile(GameUnit& sender, const Excel::Active& NowSkill, const Targets& targetList,
                                  const Excel::ActiveDataGroup* activeGroup, ProjectileParam* param,
                                  int projectileKey) {
  // A key given by the caller goes before the group's own. A key without a row fires nothing, and
  // no error is logged.
  int key = projectileKey != 0 ? projectileKey : activeGroup ? activeGroup->KeyEvent : 0;
  const Excel::Projectile* desc = SheetList::Inst->dic_Projectile->TryGetValue(key);
  if (!desc || !MainBattle::isOnInst()) return;
  MainBattle& battle = *MainBattle::Inst;
  TellChargedHit(sender, NowSkill, targetList);
  int level = LevelOf(sender, NowSkill, param, false);

  if (desc->Type == AroundSender) {
    Vec3 at = sender.TargetPosition;
    // There is no target here: the area lies around the sender's own place, and targetList plays
    // no part.
    Blow{battle, sender, *desc, NowSkill, level, IndicatorOf(activeGroup), param}.ApplySendTargetDamage(
        nullptr, at, at, SidesNow(), true);
    return;
  }
  if (desc->Type == Puppet_) return CreatePuppet(sender, NowSkill, *desc, level, param);
  if (desc->Type == ShortensCooldowns) {
    // The amount grows with the level: a base of 0.1 with 0.02 a level gives 0.1 + 2 x 0.02 = 0.14
    // at level 3.
    GameEventSubject::SendGameEvent(GameEventType::CHARACTER_COOLTIME_DECREASE, sender.Data().Idx(),
                                    NowSkill.SkillBasePercent + float(level - 1) * NowSkill.Value_Level,
                                    sender.GENERIC() == UNIT_GENERIC::PC_UNIT, desc->Idx);
    return;
  }

  auto fire = [&](GameUnit& target) {
    // Chosen for each target by itself, as the distance decides between a straight way and a
    // curve. One shot of a volley may fly straight and the next in an arch.
    Flight kind = FlightOf(*desc, sender, target);
    if (kind == Flight::none) return log::error("__invalid_projectile_type. idx:{}", desc->Idx);
    auto& shot = *CreateObject<Projectile>(desc->Idx, battle);
    shot.desc = desc;
    shot.NowSkill = &NowSkill;
    shot.activeGroup = activeGroup;
    shot.skillLevel = level;
    // A copy for each shot, because a glaive writes its falling damage into it; the other shots
    // and the caller's param must not see that.
    if (param) shot.projectileParam = *param;
    shot.countToLimit = int(shot.projectileParam.Get(MOONGLAIVE_COUNT));
    if (BattleTrace::on)
      BattleTrace::Tell(&shot, fmt::format("goes from {} to {}", sender.Data().Idx(), target.Data().Idx()));
    // Comes last, as Init reads the fields set above and may already end the shot.
    shot.Init(sender, target, kind);
  };
  // A fixed target replaces the list: units on either side that bear this number are shot at,
  // wherever they stand.
  if (param && param->Has(S2_FIXED_TARGET)) {
    SidesNow units;
    const BattleSides& sides = units;
    for (auto* side : {&sides.heroes, &sides.monsters})
      for (GameUnit* unit : *side)
        if (unit->Data().Idx() == int(param->Get(S2_FIXED_TARGET))) fire(*unit);
  } else {
    for (auto& target : targetList)
      if (target.held()) fire(*target);
  }
}

void Projectile::HitAtOnce(GameUnit& sender, const Excel::Active& NowSkill, const Targets& targetList,
                           const Excel::ActiveDataGroup& activeGroup, ProjectileParam* param) {
  const Excel::Projectile* desc = SheetList::Inst->dic_Projectile->TryGetValue(activeGroup.KeyEvent);
  if (!desc || !MainBattle::isOnInst()) return;
  int level = LevelOf(sender, NowSkill, param, true);
  // One Blow serves the whole list, and an area effect is shown only at the first who is hit. The
  // Type is not sorted here as in CreateProjectile, so this Blow also gets the kinds that do not
  // fly.
  Blow blow{*MainBattle::Inst, sender, *desc, NowSkill, level, IndicatorOf(&activeGroup), param};
  SidesNow units;
  for (auto& target : Targets(targetList))  // a blow may change the sender's own list
    if (target) blow.ApplySendTargetDamage(target.get(), target->TargetPosition, target->TargetPosition, units, true);
}

void Projectile::CreatePuppet(GameUnit& sender, const Excel::Active& NowSkill, const Excel::Projectile& desc,
                              int skillLevel, const ProjectileParam* param) {
  // Only a hero's record can be copied into a decoy, so a monster that fires this kind gets an
  // error in the log instead.
  auto* hero = dynamic_cast<const AppDataPc*>(&sender.Data());
  if (!hero) return log::error("{} is no hero and has no puppet, but fires {}", sender.Data().Idx(), desc.Idx);
  MainBattle& battle = *MainBattle::Inst;
  bool isOpponent = sender.GENERIC() == UNIT_GENERIC::NPC_UNIT;
  GameUnit* puppet = isOpponent ? battle.CreateNpcDummy(hero->Idx()) : battle.CreatePcDummy(hero->Idx());
  if (!puppet) return;
  // The decoy takes the hero's character but shares the sender's status, so its bonuses are read
  // from there whenever they are asked for.
  auto record = std::make_shared<DecoyRecord>(*hero, sender.unit);
  record->SetMultiplier(GetAtkRate(sender, NowSkill, skillLevel, param));
  puppet->Init(record, battle, true);
  puppet->SetPosition(battle.PuppetPlace(sender.GENERIC()));
  if (auto* armed = dynamic_cast<SkillPuppet*>(puppet))
    armed->SetSkillIdx(NowSkill, desc.Parameter.empty() ? 0 : int(desc.Parameter[0]));
  // Filled last, from the decoy's own record, once its multiplier is set and Init has run.
  puppet->setNowHp(record->Final_MaxHp());
}

UNIT_GENERIC Projectile::GetTargetGroup(TARGET_INDICATOR indicator, UNIT_GENERIC AttackGroup, UNIT_GENERIC SelfGroup) {
  // The comparisons rest on the order of the enum: values from SELF to PLAYER_ALL mean the
  // sender's own side, others up to ENEMY_RIGHT_DIRECTION the side he attacks, and those beyond it
  // nobody.
  if (indicator > TARGET_INDICATOR::ENEMY_RIGHT_DIRECTION) return UNIT_GENERIC::NONE;
  bool own = indicator >= TARGET_INDICATOR::SELF && indicator <= TARGET_INDICATOR::PLAYER_ALL;
  return own ? SelfGroup : AttackGroup;
}

/// None for a kind that there is not, or that the sender cannot fire: only heroes number their shots.
Projectile::Flight Projectile::FlightOf(const Excel::Projectile& desc, const GameUnit& sender, const GameUnit& target) {
  switch (desc.Type) {
    case 1:
    case 7:
    case 99:
    case 992: {
      // A curve needs room: a target 5 away and 1 up gets one, while a target 1.5 away, or one 4
      // higher, is shot at straight. A shot that passes through everybody is straight at any
      // distance.
      Vec3 way = target.TargetPosition - sender.TargetPosition;
      return std::abs(way.x) <= 2 || std::abs(way.y) > 3 || desc.Pass == 1 ? Flight::straight : Flight::curve;
    }
    case 3:
    case 11:
    case 14:
    case 16:
    case 111:
    case 991:
    case 995:
    case 996:
      return Flight::straight;
    case 4:
    case 993:
      return Flight::rocket;
    case 8:
      return Flight::delayedRocket;
    case 13:
      // PrepareFixedRocket casts the sender to this type by reference, which would throw for
      // anybody else.
      return dynamic_cast<const EventHandlePcUnit*>(&sender) ? Flight::fixedRocket : Flight::none;
    default:
      return Flight::none;
  }
}

// --- its life --------------------------------------------------------------------------------------------------------

void Projectile::Init(GameUnit& from, GameUnit& to, Flight kind) {
  sender = from;
  target = to;
  // Set before PutLooksOn, which loads a delayed rocket's looks even when nobody watches.
  flight = kind;
  attacked.reserve(16);  // now, so that a frame without newcomers allocates nothing
  float size = float(projectileParam.Get(PROJECTTILE_SCALE, desc->Scale));
  // A mirrored shot has a negative x scale, and PlayNextAction reads that sign again to turn it
  // the right way.
  node().setScale({manager->IsShotMirrored(from, *NowSkill, &to) ? -size : size, size, 1});
  ResetValue();
  TargetPosition = from.TargetPosition + from.MarkOf(&PuppetMarks::bone_projectile);
  PutLooksOn();
  // Asked before Prepare, which uses the puppet of a delayed rocket without checking that there is
  // one.
  if (flight == Flight::delayedRocket && !CanBurst()) {
    log::error("the shot {} has no clip \"hit\" with a key \"hit\"", desc->Idx);
    return SetTerminated();
  }

  // The start must be known before SetBezierP3, which compares it with the end to tell whether the
  // shot flies to the right. Prepare needs that answer to move the start ahead of the sender.
  bezier.p0 = TargetPosition;
  if (!target) {
    SidesNow units;
    if (FindNewTarget(units) == TargetState::FindFail) return Finish(false, units);
  }
  SetBezierP3(*target);
  Prepare();
  PlayNextAction();
  if (!goUnit) setUpdating(false);
}

/// Nobody sees it while nobody looks; but a delayed rocket hits when its clip says so.
void Projectile::PutLooksOn() {
  if (desc->Prefab.empty() || (!BattleQueues::IsSeen() && flight != Flight::delayedRocket)) return;
  goUnit = Resource::LoadResource(desc->Prefab, ResourceState::PoolObject, &node());
  if (!goUnit) return;
  for (auto& particles : goUnit->findAll<ParticleLifeCycle>()) particles->isLoopOnAndDestoryObj();
  goUnit->setScale({1, 1, 1});
  turn = 0;  // whoever flew with these looks before has left them turned
  aniMgr = goUnit->find<Puppet>();
  if (aniMgr) WearSkin();
  OnTimeScale();
}

/// The sender's weapon, unless his costume or he himself has a skin for such a shot.
void Projectile::WearSkin() {
  aniMgr->setSkin(std::shared_ptr<const Skin>());  // somebody else may have worn it
  QX_ViewSpineCharacter::EquipWeapon(nullptr, *aniMgr, desc->Prefab, sender->GetWeaponSprites());
  auto* hero = dynamic_cast<const AppDataPc*>(&sender->Data());
  if (!hero) return;
  // A costume without a row, without a skin for shots, or with one that the puppet cannot put on
  // falls through to the hero's own skin. If he has none either, the weapon set above is what
  // remains.
  auto* costume = SheetList::Inst->dic_Costume->TryGetValue(hero->GetCharacter().costume);
  if (costume && !costume->Projectile_Skin.empty() && aniMgr->setSkin(costume->Projectile_Skin)) return;
  if (!hero->PlayerSheet->Projectile_Base.empty()) aniMgr->setSkin(hero->PlayerSheet->Projectile_Base);
}

void Projectile::PlayNextAction() {
  if (!goUnit) return;
  // Only the picture is moved by -5 in z; TargetPosition, by which hits are judged, stays as it
  // is.
  node().setPosition(TargetPosition + Vec3{0, 0, -5});
  goUnit->setRotation(node().scale().x < 0 ? -turn : turn);  // a mirrored one turns the other way round
}

void Projectile::OnTimeScale() {
  // The idle clip of a delayed rocket stands still until it bursts. Burst therefore changes
  // rocketState first and then calls this again to let the hit clip run.
  bool waits = flight == Flight::delayedRocket && rocketState == RocketState::IDLE;
  if (aniMgr) aniMgr->speed = waits ? 0 : TimeScale();
}

void Projectile::DestoryGameObject() {
  // Both handlers hold this shot's address and were added together in Burst, so one id answers for
  // both. They must go before the puppet is let go, or its next clip would call a shot that is
  // gone.
  if (aniMgr && onKey) {
    aniMgr->onKey.remove(onKey);
    aniMgr->onComplete.remove(onComplete);
  }
  onKey = onComplete = 0;
  aniMgr.reset();
  BaseUnit::DestoryGameObject();
}

// --- what it meets ---------------------------------------------------------------------------------------------------

float Projectile::Parameter(std::size_t index) const {
  // A parameter that the row leaves out reads as 0, which CheckCollision takes as no limit in
  // height.
  return index < desc->Parameter.size() ? desc->Parameter[index] : 0;
}

TARGET_INDICATOR Projectile::Indicator() const { return IndicatorOf(activeGroup); }

// Made anew for each hit and pointed at the shot's own parameters, so that it sees the damage
// factor written just before.
Blow Projectile::NowBlow() { return {*manager, *sender, *desc, *NowSkill, skillLevel, Indicator(), &projectileParam}; }

/// Somebody else when the target is gone.
Projectile::TargetState Projectile::FindNewTarget(const BattleSides& units) {
  // ReFind tells the curved flights to aim their way anew. On FindFail the dead target stays in
  // place, so callers must heed the answer before they use it.
  if (target && !target->isDieUnit) return TargetState::normal;
  auto& found = Seek(units);
  if (found.empty()) return TargetState::FindFail;
  target = found[0];
  return TargetState::ReFind;
}

/// Whom its part of the skill would take from where it is. Good until the next search.
const std::vector<GameUnit*>& Projectile::Seek(const BattleSides& units, const GameUnit* except) const {
  // Gives a shot without a group something lasting to return a reference to.
  static const std::vector<GameUnit*> nobody;
  if (!activeGroup) return nobody;
  const Status_Unit& record = sender->Data();
  return FindUnitTarget::FindTargetUnit({*activeGroup, TargetPosition, sender->GENERIC(), sender->AttackGroup(),
                                         record.Buffs.isTaunt, !record.canAtkAirground(), except},
                                        units);
}

/// Its effect shows once: at the first who is hit, or where the shot is.
void Projectile::ApplySendTargetDamage(GameUnit* pTarget, const BattleSides& units) {
  if (!pTarget) return ShowEnd();
  // Whoever is hit becomes the target, so that a glaive's next flight can leave him out of its
  // search.
  target = pTarget;
  // The factor falls evenly from 1 to the least. With a least of 0.4 and a count of 3, lifeCount 0
  // to 3 gives 1, 0.8, 0.6 and 0.4. A count of 0 is kept out because it is the divisor.
  if (countToLimit != 0 && projectileParam.Has(MOONGLAIVE_MIN_DMG)) {
    float least = float(projectileParam.Get(MOONGLAIVE_MIN_DMG));
    projectileParam.Set(MOONGLAIVE_DMG_MUL,
                        (1 - least) * float(countToLimit - lifeCount) / float(countToLimit) + least);
  }
  NowBlow().ApplySendTargetDamage(pTarget, pTarget->TargetPosition, TargetPosition, units, true);
}

void Projectile::OnCollision(const BattleSides& units) {
  // The blow goes first, because EndFlight may clear the target and send a glaive on to somebody
  // else.
  ApplySendTargetDamage(target.get(), units);
  EndFlight(units);
}

/// Hits whoever it touches on its way, each once a flight. Answers whether it touched anybody.
bool Projectile::CheckCollision(const BattleSides& units, bool onlyFirst, bool findY) {
  const BattleRules& rules = BattleRules::Now();
  TARGET_INDICATOR indicator = Indicator();
  UNIT_GENERIC enemies = sender->AttackGroup(), side = GetTargetGroup(indicator, enemies, sender->GENERIC());
  // Holds only for shots at heroes from the side that attacks them; what heroes send to their own
  // side still reaches them.
  bool onlyBarricade = rules.shotsPassHeroes && side == UNIT_GENERIC::PC_UNIT && side == enemies;
  // A skill reaches flyers even when the sender's normal blows do not.
  bool canAtkAir = sender->Data().canAtkAirground() || NowSkill->IsSkill != 0, any = false;
  float window = Parameter(2);

  // Touched is whoever stands less than 1 away or anywhere between the start and here, so a long
  // step in one frame skips nobody. For a flight to the right from 0 that is now at 6, units at 4
  // and 6.9 count, but one at 7 does not yet.
  auto touches = [&, from = bezier.p0.x, now = TargetPosition.x](const GameUnit& unit) {
    float x = unit.TargetPosition.x;
    if (std::abs(x - now) >= 1 && !(bReverse ? from < x && x <= now : x < from && now <= x)) return false;
    return !findY || window <= 0 || std::abs(unit.TargetPosition.y - TargetPosition.y) <= window * 0.5f;
  };
  auto mayTouch = [&](GameUnit& unit) {
    // A shot meant for the sender himself touches nobody else, unless it is of the kind that
    // passes through everybody.
    if (indicator == TARGET_INDICATOR::SELF && desc->Pass != 1 && sender != &unit) return false;
    const Status_Unit& record = unit.Data();
    if (onlyBarricade && record.Idx() != Excel::CharacterDic::BarricadeIndex) return false;
    if (record.IsAirGround() && !canAtkAir) return false;
    return !rules.touchHeroIsNoTarget || record.Idx() != Excel::CharacterDic::TouchAttackIdx ||
           sender->Data().Idx() == Excel::CharacterDic::TouchAttackIdx;
  };
  for (GameUnit* unit : units.Of(side)) {
    // The dead are not asked whether they are touched: any on the field who could be a target is
    // entered below as done with for this flight.
    if (!unit->OnField() || (!unit->isDieUnit && !touches(*unit)) || !mayTouch(*unit)) continue;
    std::uint64_t record = unit->Data().UUID;
    if (std::ranges::find(attacked, record) != attacked.end()) continue;
    attacked.push_back(record);  // who lies dead on its way is not touched when he gets up
    if (unit->isDieUnit) continue;
    ApplySendTargetDamage(unit, units);
    // Counts the touch and not the damage, so a shot whose blow misses has still met somebody.
    any = true;
    // The first is the first in the side's list, which need not be the nearest.
    if (onlyFirst) break;
  }
  return any;
}

bool Projectile::ShowsEffect(const Excel::Projectile& row) {
  constexpr int always[] = {10014, 10024, 10033, 10063, 10064, 10133};
  // The listed rows keep their effects even when the player has switched effects off.
  return GameOption::ShowEffect() || std::ranges::find(always, row.Idx) != std::end(always);
}

void Projectile::ProjectileEffectCall(MainBattle& battle, const Excel::Projectile& projectile, Vec3 ProjectilePosition,
                                      Vec3 TargetPosition, Vec3 ParentPosition) {
  if (!BattleQueues::IsSeen()) return;
  // The sound comes before the question about effects, so it is heard even with effects switched
  // off.
  if (!projectile.DamagedSound.empty())
    FieldSounds::Play(Resource::LoadAudioClip(projectile.DamagedSound), TargetPosition);
  if (!ShowsEffect(projectile)) return;
  if (auto* effect = SheetList::Inst->dic_Effects->TryGetValue(projectile.AttackEffect))
    GameUnit::CreateEffectSetPosition(battle, *effect, ProjectilePosition, TargetPosition, ParentPosition, {});
}
