#include "game/raid/battle/RaidTouchAttackUnit.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/raid/battle/MainBattle_Raid.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using STATS = App::Enum::STATS;

float RaidTouchAttackUnit::WalksTo() const { return static_cast<MainBattle_Raid&>(*manager).FieldEnd(); }

void RaidTouchAttackUnit::Spawn() {
  const RaidPlan::Seat* seat = static_cast<MainBattle_Raid&>(*manager).Plan().SeatOf(unit->Idx());
  if (!seat) return LeadingTouchHero::Spawn();
  const CharacterSpawn* point = manager->GetSpawnRaid(seat->SpawnPos);
  if (!point) return;
  spawn = point->Spawn;
  SpawnMove = point->SpawnMove;
}

void RaidTouchAttackUnit::ResetValue() {
  LeadingTouchHero::ResetValue();
  unit->Buffs.InitializeBuff();
}

void RaidTouchAttackUnit::SetAdditional() {
  if (!DataUnit || !Account::isSetInst()) return;
  BigIntegerExtend strongest;
  for (auto& [id, hero] : *Account::Inst->characters)
    if (hero->Tag && hero->Tag->charType == UNIT_TYPE::Normal) strongest = std::max(strongest, hero->Tag->Final_ATK());
  float share = Excel::SheetList::Inst->dic_CONST->MainCharAtkRatio +
                DataUnit->GetStats()[STATS::TouchAttack_IncreaseAtk].ToFloat();
  DataUnit->SetAdditionalATK(unit->Buffs.ApplyBuff(strongest * share, STATS::ATK));
}

void RaidTouchAttackUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill,
                                           GameUnit& Sender, const EffectTarget& effectTarget, bool isIgnoreProtect) {
  LeadingTouchHero::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  const Excel::Ani& clips = *unit->Ani;
  if (!aniMgr || isDieUnit || clips.Damaged.empty() || aniMgr->playing() != clips.Idle) return;
  aniMgr->set(0, clips.Damaged, false);
  aniMgr->add(0, clips.Idle, true);
}
