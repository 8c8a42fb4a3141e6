// How a battle brings its party onto the field, and off it again.
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/party/AppUnitPc.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/Looks.h"
#include "game/tables/sheets/SheetList.h"

void MainBattle::InitPC(bool isReadyUpdatePc) {
  if (!Account::isSetInst()) return;
  int place = 0;
  for (int id : CreateUnitList()) {
    place++;
    Character* owned = Account::Inst->characters->TryGetValue(id);
    if (!owned) continue;
    if (GameUnit* there = ctrlList.GetPC(id)) {
      if (auto* hero = dynamic_cast<AppUnitPc*>(there); hero && !hero->isDieUnit) {
        if (!isReadyUpdatePc) continue;
        hero->ResetPC();
        hero->RecoverHp();
        continue;
      }
      DelUnit(*there);
    }
    if (AppUnitPc* hero = CreatePC(id)) hero->Init(CreateRecord(*owned, place), *this, false);
  }
  if (BattleRules::Now().heroesBeginIt) SetBattleStatus(STAGE_STATE::BATTLE);
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION);
}

void MainBattle::SetHideUnit_ToCar() {
  SetTimeScale();
  for (BaseUnit* unit : ctrlList.All()) {
    auto* hero = dynamic_cast<AppUnitPc*>(unit);
    if (!hero || !hero->OnField() || hero->GENERIC() != UNIT_GENERIC::PC_UNIT) continue;
    if (hero->isDieUnit)
      DelUnit(*hero);
    else
      hero->SetHideUnit_ToCar();
  }
}

/// A hero's skill may shorten the cooldowns of all others, once each: a decoy has the character of whom it copies.
void MainBattle::DecreaseCharacterCooltime(GameEvent& ge) {
  int sender = ge.ReadInt();
  float share = ge.ReadFloat();
  bool byHero = ge.ReadBool();
  int row = ge.ReadInt();
  if (!byHero) return;
  const Excel::Projectile* shot = Excel::SheetList::Inst->dic_Projectile->TryGetValue(row);
  for (GameUnit& unit : ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT)) {
    auto* hero = dynamic_cast<AppUnitPc*>(&unit);
    if (!hero || !hero->character || hero->Data().Idx() == sender || hero->GetDummyType() != UNIT_DUMMY_TYPE::NONE)
      continue;
    if (!hero->character->DecreaseSkillCooltime(share) || !shot) continue;
    hero->AniDamageEffect({.ParentPosition = hero->TargetPosition,
                           .ProjectilePosition = hero->TargetPosition,
                           .Projectile = shot,
                           .bApplyEffect = true});
  }
}
