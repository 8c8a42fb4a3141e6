/*
 * Runs a hero through a dungeon fight, with health that outlasts it. He enters from the left with
 * the share of health that the account holds, and reports each new share to the battle, which
 * books it at the end. His arrival sets off the entry of the monsters. Blessings give him shots on
 * himself once per fight and extra projectiles with ordinary attacks, while the tile can add to
 * the blows he takes or strike him with lightning.
 */
#include "game/infinity/battle/InfinityPcUnit.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/combat/shots/Projectile.h"
#include "game/core/MyExtensions.h"
#include "game/infinity/Blessings.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/battle/AppDataInfinity.h"
#include "game/infinity/battle/MainBattle_Infinity.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"

using Excel::InfDungeonBuff;
using Excel::InfDungeonDebuff;
using Excel::SheetList;

// Unchecked, so this unit may only live in a MainBattle_Infinity.
MainBattle_Infinity& InfinityPcUnit::Infinity() const { return static_cast<MainBattle_Infinity&>(*manager); }

void InfinityPcUnit::reSetTerminated() {
  EventHandlePcUnit::reSetTerminated();
  hearsInfinity.Open();
}

void InfinityPcUnit::ReleaseEvent() {
  EventHandlePcUnit::ReleaseEvent();
  hearsInfinity.Close();
}

// --- Coming in -------------------------------------------------------------------------------------------------------

void InfinityPcUnit::Spawn() {
  auto* record = dynamic_cast<AppDataInfinityPc*>(unit.get());
  // Without a record of this dungeon or a matching point, both positions stay as they were.
  auto* point = record ? manager->GetSpawn(CharacterSpawn::State::InfinityPc, record->SpawnPos) : nullptr;
  if (!point) return;
  SpawnMove = point->SpawnMove;
  // He starts one camera width to the left of his place: with a width of 20 and a place at x 5, at
  // x -15.
  spawn = SpawnMove - Vec3{manager->cameraWidth, 0, 0};
}

void InfinityPcUnit::MoveSpawObj() {
  EventHandlePcUnit::MoveSpawObj();
  // The first hero to stand idle starts the next part of the entry; the battle ignores later
  // calls.
  if (_state == UNIT_STATE::IDLE) Infinity().HeroHasCome();
}

// --- Health ----------------------------------------------------------------------------------------------------------

BigIntegerExtend InfinityPcUnit::MaxHP() const { return unit ? unit->Final_MaxHp() : BigIntegerExtend(); }

float InfinityPcUnit::FirstHpShare() const { return Account::Inst->InfinityDG->HpRate(unit->Idx()); }

void InfinityPcUnit::setNowHp(const BigIntegerExtend& newHp) {
  EventHandlePcUnit::setNowHp(newHp);
  // Comes after the base has stored the new health, because HpShare() is to tell the new share.
  Infinity().ChangePcHp(unit->Idx(), HpShare());
}

void InfinityPcUnit::OnDeadEvent() {
  EventHandlePcUnit::OnDeadEvent();
  // Reports 0 outright, and StaysFallen goes by a share of 0.
  Infinity().ChangePcHp(unit->Idx(), 0);
}

/// Some tiles wound beyond what a blow takes. One that misses does neither.
void InfinityPcUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                      const EffectTarget& effectTarget, bool isIgnoreProtect) {
  TryBuff();
  float more = Infinity().Tile().Add_attack;
  // The extra is a share of his full health: with 1000 health and 0.05, a blow of 80 becomes 130.
  // It is added before the base class handles the blow.
  EventHandlePcUnit::DisplayOnDamaged(more > 0 && damage > 0 ? damage + MaxHP() * more : damage, bCritical, isSkill,
                                      Sender, effectTarget, isIgnoreProtect);
}

void InfinityPcUnit::GetThunderDmg() {
  if (isDieUnit) return;
  constexpr int lightning = 5101;
  float share = Infinity().Tile().DebuffSum(InfDungeonDebuff::Thunder);
  // The row serves the effect alone; without it the health is still lost.
  if (const Excel::Projectile* row = SheetList::Inst->dic_Projectile->TryGetValue(lightning))
    AniDamageEffect({.ParentPosition = TargetPosition,
                     .ProjectilePosition = TargetPosition,
                     .Projectile = row,
                     .bApplyEffect = true});
  // Of 800 health a share of 0.1 leaves 720. It goes through setNowHp, so the battle learns of it,
  // but not through DisplayOnDamaged, so the tile's extra is not added.
  setNowHp(NowHP * std::max(1 - share, 0.f));
  CheckDeath();
}

// --- Blessings -------------------------------------------------------------------------------------------------------

void InfinityPcUnit::TryBuff() {
  // The entry, his first blow or the first one he takes may come here first. The flag is set
  // before the shots, so a call that they cause does not start them again.
  if (std::exchange(isBuffOn, true)) return;
  for (auto [card, count] : Blessings(InfDungeonBuff::ShotOnHeroes)) {
    // The row's number is held as a float; rounding keeps 4999.9998 from becoming 4999.
    auto* shot = SheetList::Inst->dic_Projectile->TryGetValue(int(std::lrint(card->Parameter(2))));
    for (int i = 0; shot && i < count; i++) isBuffTarget(*shot, 1, true, TargetPosition, TargetPosition, this, nullptr);
  }
}

void InfinityPcUnit::CreateProjectileHelper(std::string_view name) {
  // Attacks with IsSkill 1 get no extra shots.
  if (pSkill && pSkill->IsSkill != 1) FireMore(name);
  EventHandlePcUnit::CreateProjectileHelper(name);
}

void InfinityPcUnit::FireMore(std::string_view name) {
  const Excel::Active& skill = *pSkill;
  ProjectileParam* param = projectileParam();
  for (std::size_t i = 0; i < attackTargets.size(); i++) {
    if (attackTargets[i].activeGroup->KeyName != name) continue;
    for (auto [card, count] : Blessings(InfDungeonBuff::MoreShots))
      if (MyExtensions::Next(RandonSeed(), 0, 1) <= card->Parameter(0) * float(count))
        Projectile::CreateProjectile(*this, skill, attackTargets[i].targetList, attackTargets[i].activeGroup, param,
                                     int(card->Parameter(2)));
  }
}

// --- Whom he strikes -------------------------------------------------------------------------------------------------

bool InfinityPcUnit::IsInReach(const AttackTarget& set, GameUnit& target) const {
  return target.CanAttacked() && EventHandlePcUnit::IsInReach(set, target);
}

void InfinityPcUnit::BeginBlow(GameUnit* target, bool iscallThread) {
  // Before the blow itself, so his blessings are asked for even if the entry has not done it yet.
  TryBuff();
  EventHandlePcUnit::BeginBlow(target, iscallThread);
}
