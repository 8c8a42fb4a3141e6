#include "game/raid/battle/RaidPcUnit.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/MyExtensions.h"
#include "game/core/UnitID.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/raid/battle/MainBattle_Raid.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"

namespace {

/// Every tenth skill of a raid boss, from the first one's fifth on.
bool throwsBack(int skill) { return skill >= 200000205 && skill <= 200000295 && skill % 10 == 5; }

/// Slow, then ever faster: a third of a second for all of it.
float flight(float seconds) { return std::exp2(4 * seconds * seconds) - 1; }

}  // namespace

MainBattle_Raid& RaidPcUnit::Raid() const { return static_cast<MainBattle_Raid&>(*manager); }

// --- His place -------------------------------------------------------------------------------------------------------

void RaidPcUnit::Spawn() {
  const RaidPlan::Seat* seat = Raid().Plan().SeatOf(unit->Idx());
  const CharacterSpawn* point = seat ? manager->GetSpawnRaid(seat->SpawnPos) : nullptr;
  if (!point) return;
  spawn = point->Spawn;
  SpawnMove = point->SpawnMove;
}

void RaidPcUnit::ReviveSpawn() {
  FollowingHero::ReviveSpawn();
  SetPosition(spawn);
  TargetPosition = MainTF().position();
}

// --- On the march ----------------------------------------------------------------------------------------------------

float RaidPcUnit::Reach() const {
  const auto& skills = unit->SkillSeq.SkillSeq();
  const Excel::Active* first = skills.empty() ? nullptr : skills[0];
  return (first && !first->Group().empty() ? first->Group()[0]->Distance : 2) + unit->addDistance();
}

/// Somebody is in reach, or behind him.
bool RaidPcUnit::CheckRange() const {
  float reach = Reach();
  for (GameUnit& monster : manager->ctrlList.GetUnit(AttackGroup()))
    if (!monster.isDieUnit && !(unit->isMelee() && monster.Data().IsAirGround()) &&
        monster.TargetPosition.x - TargetPosition.x <= reach)
      return true;
  return false;
}

/// Whoever fights hand to hand goes up to the first enemy in the picture. The others go on.
void RaidPcUnit::GoOn() {
  auto isInPicture = [&](const GameUnit& monster) {
    return !monster.isDieUnit && monster.TargetPosition.x - manager->cameraPosition.x <= manager->cameraWidth;
  };
  GameUnit* target = nullptr;
  bool anybody = false;
  for (GameUnit& monster : manager->ctrlList.GetUnit(AttackGroup())) {
    if (!unit->isMelee() || !isInPicture(monster)) continue;
    anybody = true;
    if (!target && !monster.Data().IsAirGround()) target = &monster;
  }
  if (!anybody) return FollowingHero::GoOn();
  if (!target || !target->CanAttacked()) return SetAni(UNIT_ANI::IDLE);
  SetAni(UNIT_ANI::RUN);
  GoTo(target->TargetPosition.x, TouchPace());
}

// --- Whom he strikes -------------------------------------------------------------------------------------------------

bool RaidPcUnit::CanStrike(const GameUnit& target) const {
  bool skill = pSkill && pSkill->IsSkill == 1;
  return FollowingHero::CanStrike(target) && (skill || !unit->isMelee() || !target.Data().IsAirGround());
}

bool RaidPcUnit::StrikesFromAfar() const {
  return unit->Idx() == App::Enum::UnitID::BaegSeo && pSkill && pSkill->SkillNumber == 1;
}

void RaidPcUnit::OrderTargets(Targets& targets) const {
  bool groundFirst = unit->isMelee();
  std::ranges::stable_partition(targets,
                                [&](auto& target) { return target && target->Data().IsAirGround() != groundFirst; });
}

// --- Blows -----------------------------------------------------------------------------------------------------------

void RaidPcUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                  const EffectTarget& effectTarget, bool isIgnoreProtect) {
  const RaidForm& form = *Raid().Plan().form;
  if (form.throwsBack && !isDieUnit && effectTarget.ActiveData && throwsBack(effectTarget.ActiveData->ID)) ThrowBack();
  BigIntegerExtend taken = damage;
  if (form.byGuild && Account::isSetInst())
    taken *= 1 - Account::Inst->Guild->PassiveSkillValue(int(App::Enum::STATS::GUILD_RAID_TEAM_DMG_DECREASE));
  FollowingHero::DisplayOnDamaged(taken, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
}

/// A boss who keeps his wounds is made for several attempts. Others are like those of the road.
void RaidPcUnit::SetPassive3Param(const Excel::ActiveinPassive& row) {
  FollowingHero::SetPassive3Param(row);
  if (Raid().Plan().form->carriesOver) StrikeHarderInstead(row);
}

void RaidPcUnit::ThrowBack() {
  if (_state >= UNIT_STATE::HIDE_MOVE && _state <= UNIT_STATE::RAID_DEPORT_HIDE) return;
  SkillEnd();
  ClearCurrentSkill();
  Play(UNIT_ANI::IDLE, {unit->Ani->Back});
  if (!FliesBack()) return;
  constexpr float way = 10, start = 0.15f;
  thrown.Begin(*this, -way * float(MyExtensions::Next(RandonSeed(), 1, 1.2)), flight, start);
  SetState(UNIT_STATE::KNOCK_BACK);
}

void RaidPcUnit::PlayNextAction() {
  if (_state != UNIT_STATE::KNOCK_BACK) return FollowingHero::PlayNextAction();
  if (thrown.Step(*this, TimeControl::CurrentDeltaTime * manager->TimeScale())) SetState(UNIT_STATE::IDLE);
}
