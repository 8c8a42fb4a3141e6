/*
 * Shows the relics of one hero and keeps three records in step: the hero's list of relics, the
 * places on the page and the equipped mark of the weapons. An equip event changes the lists of the
 * heroes involved, passes the change to the weapons through PcEquipRelicsReq and redraws the
 * places. A tap on a filled place goes the other way, from the place to the hero's list. Lists are
 * changed before PcEquipRelicsReq runs, because it has the heroes updated from them.
 */
#include "game/characters/weapons/QX_Game_RelicsWeapon.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/core/MyExtensions.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_Game_RelicsWeaponItem);
REGISTER_COMPONENT(QX_Game_RelicsWeapon);

using Excel::SheetList;
using enum GameEventType;

// --- a place ---------------------------------------------------------------------------------------------------------

void QX_Game_RelicsWeaponItem::Show(int weapon) {
  weaponIdx = weapon;
  NonObject->setActive(weapon == -1);
  RelicImgBg->setActive(weapon != -1);
}

void QX_Game_RelicsWeaponItem::SetWeaponObj(const Excel::Arms& row) {
  Show(row.ID);
  MyExtensions::SetNewImg(*RelicSprite, row);
  MyExtensions::SetNewImg(*RelicShadow, row);
}

// The hero is remembered even though the place is empty, since a later tap needs to know whose
// list to search.
void QX_Game_RelicsWeaponItem::ReleaseWeaponObj(int character) {
  CurrentCharacter = character;
  Show(-1);
}

/// The place in the hero's list stays, empty, until he takes up another relic.
void QX_Game_RelicsWeaponItem::RemoveWeponObj() {
  Character* hero = Account::Inst->characters->TryGetValue(CurrentCharacter);
  if (!hero || weaponIdx == -1) return;
  auto place = std::ranges::find(hero->relics, weaponIdx);
  if (place == hero->relics.end()) return;
  // The id must be kept here, because Show(-1) overwrites weaponIdx. After that a second tap ends
  // at the check above.
  int weapon = std::exchange(*place, -1);
  Show(-1);
  QX_Game_RelicsWeapon::PcEquipRelicsReq(-1, -1, CurrentCharacter, weapon);
  GameEventSubject::SendGameEvent(GAMEINFO_UPDATE_WEAPONUI, weapon);
  GameEventSubject::SendGameEvent(GAMEINFO_UPDATE_WEAPONUI_DETAIL);
}

// --- the page --------------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_Game_RelicsWeapon::EventList() {
  return {CHARACTER_SELECT_BOTTOM_LIST, CHARACTER_STATUS_UPDATE, GAMEINFO_EQUIP_WEAPON, GAMEINFO_UPDATE_WEAPONUI};
}

void QX_Game_RelicsWeapon::HandleGameEvent(GameEvent& ge) {
  bool isMine = QX_GameInfoPanel::TapItem == TabItemList::Upgrade_Relics;
  node().setActive(isMine);
  if (!isMine) return;
  if (ge == GAMEINFO_EQUIP_WEAPON) {
    // Read on a line of its own: the weapon was sent first, and C++ does not fix the order in
    // which two reads within one call would run.
    int weapon = ge.ReadInt();
    return Equip(weapon, ge.ReadInt());
  }
  if (ge == CHARACTER_SELECT_BOTTOM_LIST) CurrentCharacter = ge.ReadInt();
  UpdateRelicsUi();
}

void QX_Game_RelicsWeapon::UpdateRelicsUi() {
  // Done before any return, so that a missing hero leaves no relics of the one before on the page.
  for (auto& place : EqipWeapon) place->ReleaseWeaponObj(CurrentCharacter);
  Character* hero = Account::Inst->characters->TryGetValue(CurrentCharacter);
  auto* row = hero ? hero->PlayerSheet() : nullptr;
  Charactericon->node().setActive(row);
  CharacterName->setText(row ? std::string(row->Name) : "");
  if (!row) return;
  Charactericon->setPicture("Atlas/Portrait01/Portrait01", "R_" + row->CharacterIcon);
  std::size_t next = 0;
  for (int weapon : hero->relics) {
    auto* arms = SheetList::Inst->dic_Arms->TryGetValue(weapon);
    // Ids without a row, or not owned, use up no place, so the relics shown close up to the front.
    if (next < EqipWeapon.size() && arms && Account::Inst->weaponInven->ContainsKey(weapon))
      EqipWeapon[next++]->SetWeaponObj(*arms);
  }
}

void QX_Game_RelicsWeapon::Equip(int weapon, int character) {
  StringMapCharacter& heroes = *Account::Inst->characters;
  Character* hero = heroes.TryGetValue(character);
  if (!hero) return;
  // With relics {11, 12} and a new 13, the oldest, 11, is put down and {12, 13} remains.
  while (hero->relics.size() > 1) {  // he carries one beside the new one
    int first = hero->relics.front();
    hero->relics.erase(hero->relics.begin());
    if (SheetList::Inst->dic_Arms->ContainsKey(first)) PcEquipRelicsReq(-1, -1, character, first);
  }
  auto carriers = heroes.Where(weapon);
  int before = carriers.empty() ? -1 : carriers.front()->ID;
  // Taken away before it is added below. If the carrier is this same hero, the other order would
  // erase the new entry too.
  if (before != -1) std::erase(carriers.front()->relics, weapon);
  hero->relics.push_back(weapon);
  // The weapon only changes hands, so the old carrier is named but no weapon is released.
  PcEquipRelicsReq(character, weapon, before, -1);
  UpdateRelicsUi();
  GameEventSubject::SendGameEvent(GAMEINFO_UPDATE_WEAPONUI_DETAIL);
}

void QX_Game_RelicsWeapon::PcEquipRelicsReq(int equipCharacter, int equipWeapon, int releaseCharacter,
                                            int releaseWeapon) {
  WeaponInven& weapons = *Account::Inst->weaponInven;
  // Releasing comes first, so a weapon named on both sides ends up equipped.
  if (WeaponItem* released = weapons.TryGetValue(releaseWeapon)) released->SetEquip(false);
  if (WeaponItem* equipped = weapons.TryGetValue(equipWeapon)) equipped->SetEquip(true);
  for (int id : {equipCharacter, releaseCharacter})
    if (Character* hero = Account::Inst->characters->TryGetValue(id)) hero->UpdateRelicWeaponEquip();
}
