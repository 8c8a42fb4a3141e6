/*
 * Takes all but three of the heroes out of the battle for a while and brings them back. Begin
 * starts a countdown; Step runs it down, sends the heroes away and then counts their absence up to
 * RaidBoss_VanishTime. untilItComes and inForce tell the two phases apart and never hold at once,
 * so a second Begin during either changes nothing.
 */
#include "game/raid/battle/boss/RaidVanish.h"

#include <algorithm>

#include "game/battle/MainBattle.h"
#include "game/battle/party/AppUnitPc.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

namespace {

constexpr std::size_t whoStays = 3;
constexpr int cloudEffect = 200000299;  // Effects
constexpr const char* sound = "Sound/Vanish";

bool IsAway(const GameUnit& hero) { return hero.State() == UNIT_STATE::RAID_DEPORT_HIDE; }

}  // namespace

// The touch hero and decoys are left out here, so they are neither sent away nor counted among
// those who stand.
std::vector<AppUnitPc*> RaidVanish::Heroes() const {
  std::vector<AppUnitPc*> heroes;
  for (GameUnit& unit : battle.ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
    if (unit.GetDummyType() == UNIT_DUMMY_TYPE::NONE && unit.Data().Idx() != Excel::CharacterDic::TouchAttackIdx)
      if (auto* hero = dynamic_cast<AppUnitPc*>(&unit)) heroes.push_back(hero);
  return heroes;
}

std::vector<int> RaidVanish::WhoStands() const {
  std::vector<int> ids;
  for (AppUnitPc* hero : Heroes())
    if (!hero->isDieUnit && !IsAway(*hero)) ids.push_back(hero->Data().Idx());
  return ids;
}

float RaidVanish::SecondsLeft() const {
  return inForce ? std::max(SheetList::Inst->dic_CONST->RaidBoss_VanishTime - fRaidBossDeportTimeCount, 0.f) : 0;
}

void RaidVanish::Begin() {
  constexpr float hisClip = 2.6f;
  if (!inForce && untilItComes <= 0 && battle.State == STAGE_STATE::BATTLE) untilItComes = hisClip;
}

void RaidVanish::Step() {
  if (battle.OnPauseTime()) return;
  bool isFought = battle.State == STAGE_STATE::BATTLE;
  if (untilItComes > 0) {
    // Runs with the battle's speed: at double speed 2.6 seconds are over in 1.3. The absence
    // further down is counted without that factor.
    untilItComes -= TimeControl::CurrentDeltaTime * battle.TimeScale();
    // A battle that ends during the countdown cancels it, and nobody leaves.
    if (!isFought)
      untilItComes = 0;
    else if (untilItComes <= 0)
      DelayedRaidPCUnitDeport();
    return;
  }
  if (!inForce) return;
  fRaidBossDeportTimeCount += TimeControl::CurrentDeltaTime;
  // Comes before the look at the battle's state, so that the heroes also return when the fight has
  // ended meanwhile.
  if (fRaidBossDeportTimeCount > SheetList::Inst->dic_CONST->RaidBoss_VanishTime) return BossNpcDeportSkillEnd();
  if (!isFought || !WhoStands().empty()) return;
  // Unlike Heroes, this list is unfiltered: the touch hero, decoys and those who are away die too.
  for (GameUnit& hero : battle.ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT)) hero.SetUnitDieStatus();
}

/// Who is just dying can be among those who stay.
void RaidVanish::DelayedRaidPCUnitDeport() {
  untilItComes = 0;
  std::vector<AppUnitPc*> leave = Heroes();
  if (leave.size() <= whoStays) return;
  // Strikes three off at random, and the rest have to go: of six heroes three leave, of five only
  // two. With three or fewer the method has already returned, and inForce stays false.
  for (std::size_t i = 0; i < whoStays; i++)
    leave.erase(leave.begin() + BaseUnit::RandonSeed().range(0, int(leave.size())));
  const Excel::Effects* effect = SheetList::Inst->dic_Effects->TryGetValue(cloudEffect);
  for (AppUnitPc* hero : leave) {
    if (hero->isDieUnit) continue;
    GameEventSubject::SendGameEvent(GameEventType::UNIT_STAT_DEPORT_ON, hero->Data().Idx());
    if (effect) battle.CreateEffectControl(effect->Prefab, hero->TargetPosition, 0);
    hero->SkillEnd();
    hero->ClearCurrentSkill();
    hero->SetUnitRaidDeportOn();
  }
  battle.PlaySoundEffect(sound);
  FindUnitTarget::ClearList();
  fRaidBossDeportTimeCount = 0;
  inForce = true;
}

void RaidVanish::BossNpcDeportSkillEnd() {
  inForce = false;
  fRaidBossDeportTimeCount = 0;
  battle.PlaySoundEffect(sound);
  const Excel::Effects* effect = SheetList::Inst->dic_Effects->TryGetValue(cloudEffect);
  for (AppUnitPc* hero : Heroes()) {
    if (!IsAway(*hero)) continue;
    Vec3 at = hero->TargetPosition;
    // The cloud appears at the x that he had before he left; only y and z come from his present
    // target.
    if (effect) battle.CreateEffectControl(effect->Prefab, {hero->raidDeportBeforPosX, at.y, at.z}, 0);
    GameEventSubject::SendGameEvent(GameEventType::UNIT_STAT_DEPORT_OFF, hero->Data().Idx());
    hero->SetUnitRaidDeportOff();
    // Read after his return, so that he aims at the place where he now stands and does not walk
    // off to an older target.
    hero->TargetPosition = hero->MainTF().position();
  }
}
