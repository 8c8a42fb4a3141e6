/*
 * Shows the chosen hero's weapon collection as a gauge with percentage, a title and a list of
 * bonus lines, and carries out the change of his weapon. Events drive it, and it hides itself and
 * ignores them while another tab than the weapon tab is open. CHARACTER_SELECT_BOTTOM_LIST sets
 * the hero that later events work on, so it has to come before an equip event can do anything
 * useful.
 */
#include "game/characters/weapons/QX_Game_CollectionWeapon.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_Game_CollectionWeapon);

using enum GameEventType;

std::vector<GameEventType> QX_Game_CollectionWeapon::EventList() {
  return {CHARACTER_SELECT_BOTTOM_LIST, CHARACTER_STATUS_UPDATE, GAMEINFO_EQUIP_WEAPON};
}

void QX_Game_CollectionWeapon::HandleGameEvent(GameEvent& ge) {
  bool isMine = QX_GameInfoPanel::TapItem == TabItemList::Upgrade_Weapon;
  node().setActive(isMine);
  if (!isMine) return;
  if (ge == GAMEINFO_EQUIP_WEAPON) return Equip(ge.ReadInt());
  if (ge == CHARACTER_SELECT_BOTTOM_LIST) CurrentCharacter = ge.ReadInt();
  UpdateCollectionUi();
}

Character* QX_Game_CollectionWeapon::PcNetData() const {
  return Account::Inst ? Account::Inst->characters->TryGetValue(CurrentCharacter) : nullptr;
}

void QX_Game_CollectionWeapon::Equip(int weapon) {
  Character* hero = PcNetData();
  if (!hero) return;
  WeaponInven& weapons = *Account::Inst->weaponInven;
  // The old weapon is found through hero->weapon, so its mark has to go before SetWeaponId puts
  // the new id there.
  if (WeaponItem* before = weapons.TryGetValue(hero->weapon)) before->SetEquip(false);
  hero->SetWeaponId(weapon, true);
  if (WeaponItem* now = weapons.TryGetValue(weapon)) now->SetEquip(true);
  GameEventSubject::SendGameEvent(GAMEINFO_UPDATE_WEAPONUI_DETAIL);
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);  // a better one less that waits
}

void QX_Game_CollectionWeapon::ClearObj() {
  Gauge->setAmount(0);
  LB_Title->setText("");
  LB_Num->setText("");
}

void QX_Game_CollectionWeapon::UpdateCollectionUi() {
  // The old lines go before the checks, so none of them stay behind when there is nothing to show.
  QX_WeaponSkillText::Release(CreateObjList);
  Character* hero = PcNetData();
  auto* titles = Excel::SheetList::Inst->dic_ArmsCollectionIcon->TryGetValue(CurrentCharacter);
  if (!hero || !titles) return ClearObj();
  // The lower bound of 1 keeps a maximum of 0 from dividing by zero.
  double part = double(hero->ArmsCollectioExp) / double(std::max<std::uint64_t>(hero->ArmsCollectioMaxExp, 1));
  Gauge->setAmount(float(part));
  LB_Num->setText(FormatText("{0:F0}%", part * 100));
  auto& names = titles->ArmsCollectionName;
  // A level past the last name keeps that name but still prints its own number: with 5 names,
  // level 7 takes index 4 and is passed to the text as 7.
  std::size_t level = std::size_t(std::max(hero->ArmsCollectionLevel, 0));
  if (!names.empty())
    LB_Title->setText(FormatText(std::string(names[std::min(level, names.size() - 1)]), hero->ArmsCollectionLevel));
  CreateObjList = QX_WeaponSkillText::CreateWeaponSkillList(*hero, statusGrid->node(), lineWidth);
  statusGrid->arrange();
  Scroll->invalidateBounds();
  Scroll->resetPosition();
}
