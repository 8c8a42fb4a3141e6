/*
 * Runs one weapon card in a list: its picture through weaponInfo, its frame and its buttons.
 * SetWeapon stores the row and the hero, and everything after it reads those, so events are
 * ignored until it has run. Presses on the card are mostly sent out as events, and the card
 * changes its look when such an event comes back, which lets all cards agree on which one is
 * chosen. EquipStateUpate is the last step of each redraw and decides the buttons from account
 * data and the open tab.
 */
#include "game/characters/weapons/QX_Game_Weapon.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BetterWeapon.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/characters/weapons/synthesis/QX_SynthesisPanel.h"
#include "game/stage/tutorial/pointers/TutorialMagnet.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(GradeStars);
REGISTER_COMPONENT(QX_Game_Weapon);

using Excel::LanguageEnum;
using Excel::SheetList;
using enum GameEventType;

namespace {

void LayOut(const Ref<Arrangement>& grid) {
  if (grid) grid->reposition();
}

}  // namespace

// The ids are stored before setNewUIPanel, which looks up the recipe and the owned weapon by them.
// Passing isActiveUI as isSelected redraws a card without changing whether it is chosen.
void QX_Game_Weapon::SetWeapon(int character, const Excel::Arms& row, TabItemList tab, bool isSelected) {
  currentTapItem = tab;
  Arms = &row;
  ArmsIndex = row.ID;
  WeponSelectCharacterIndex = character;
  WeaponItem* owned = weaponInfo->SetWeaponInfo(row, false);
  setNewUIPanel(isSelected);
  stars->Show(row.Star());
  if (owned) ShowHolyUpgrade(owned->Level);
}

void QX_Game_Weapon::ShowHolyUpgrade(int level) {
  // Cards without these two links have nothing to show here.
  if (!Holy_WeaponUpgradeBtn || !Holy_WeaponUpgradeLb) return;
  // At the last level no step is found; the button is then disabled and gets another caption and
  // other colours.
  bool hasNext = QX_Game_InfoWeapon::GetHolyArmsLvUpTable(ArmsIndex, level);
  Holy_WeaponUpgradeBtn->setEnabled(hasNext);
  Holy_WeaponUpgradeLb->setText(
      LocalizationUI::GetUiText(hasNext ? LanguageEnum::MainUIBottomButtonText_002 : LanguageEnum::UI_ETC_352));
  Holy_WeaponUpgradeLb->setColor(*Color::parse(hasNext ? "#FFFFFF" : "#1C2238"));
  Holy_WeaponUpgradeLb->setOutline(*Color::parse(hasNext ? "#000000" : "#FFFFFF"));
}

void QX_Game_Weapon::SetSelectBg(bool isSimple) {
  ShowNode(Bg_Select, !isSimple), ShowNode(Holy_Select, !isSimple);
  ShowNode(Bg_Select_Simple, isSimple), ShowNode(Holy_SelectSimple, isSimple);
}

void QX_Game_Weapon::setNewUIPanel(bool isActive) {
  isActiveUI = isActive;
  if (auto* target = Bg_Select && !isActive ? Bg_Select->find<TutorialMagnetWidget>() : nullptr)
    target->SetMagnetName("");
  ShowNode(Bg_Select, isActive), ShowNode(Holy_Select, isActive);
  if (isActive) {
    auto* recipe = SheetList::Inst->dic_ArmsSynthesis->TryGetValue(ArmsIndex);
    // A recipe alone is not enough: the weapon it leads to must have a row too.
    ShowNode(SyntheBtn, recipe && SheetList::Inst->dic_Arms->ContainsKey(recipe->ResultID));
  }
  // Comes last because it may hide the merge button again when no copies are left.
  EquipStateUpate();
}

/// Levels use copies up. Who has put his last one into a weapon still owns that weapon.
void QX_Game_Weapon::EquipStateUpate() {
  Account* account = Account::Inst.get();
  Character* hero = account ? account->characters->TryGetValue(WeponSelectCharacterIndex) : nullptr;
  WeaponItem* weapon = account ? account->weaponInven->TryGetValue(ArmsIndex) : nullptr;
  bool hasCopies = hero && weapon && weapon->Count > 0;
  // With no copies, level 3 can still be equipped but not merged, while level 1 can be neither. A
  // true value also means that hero and weapon are set, which the lines below rely on.
  bool canBeUsed = hasCopies || (hero && weapon && weapon->Level > 1);
  bool isEquipped = false;
  // The open tab decides what equipped means: among the hero's relics here, in his hand below.
  if (canBeUsed && QX_GameInfoPanel::TapItem == TabItemList::Upgrade_Relics)
    isEquipped = std::ranges::find(hero->relics, ArmsIndex) != hero->relics.end();
  if (canBeUsed && QX_GameInfoPanel::TapItem == TabItemList::Upgrade_Weapon) isEquipped = hero->weapon == ArmsIndex;
  if (!hasCopies) ShowNode(SyntheBtn, false);
  // The comparison is by pointer, so it holds only for the very item in the inventory. It stands
  // last, since it needs a hero.
  ShowNode(betterSign, canBeUsed && !isEquipped && QX_GameInfoPanel::TapItem == TabItemList::Upgrade_Weapon &&
                           BetterWeaponFor(*hero) == weapon);
  ShowNode(EquipBtn, canBeUsed && !isEquipped), ShowNode(Holy_WeaponEquipBtn, canBeUsed && !isEquipped);
  // The simple frame marks an equipped weapon only while the card is not chosen, so that it does
  // not lie over the full frame.
  bool isMarked = isEquipped && !isActiveUI;
  ShowNode(Bg_Select_Simple, isMarked), ShowNode(Holy_SelectSimple, isMarked);
  // Laid out after the buttons have been switched, as the gaps depend on which ones show.
  LayOut(btnGrid), LayOut(Holy_btnGrid);
}

// --- presses ---------------------------------------------------------------------------------------------------------

void QX_Game_Weapon::OnClicK_SelectWeapon() {
  // A holy weapon that is still locked cannot be chosen.
  if (!weaponInfo->IsHolyWeaponLock()) GameEventSubject::SendGameEvent(GAMEINFO_SELECT_WEAPON, ArmsIndex);
}

/// The frame of the chosen card, until another one is chosen.
void QX_Game_Weapon::BecomeTarget() {
  auto* frame = Bg_Select ? Bg_Select->find<Sprite>() : nullptr;
  if (!frame) return;
  auto* magnet = frame->node().get<TutorialMagnetWidget>();
  // An existing magnet is used again, so repeated calls do not pile up components.
  if (!magnet) magnet = &frame->node().add<TutorialMagnetWidget>();
  magnet->SetWidgetData(*frame, "ScrollRepositionForTutorial");
}

void QX_Game_Weapon::OnClick_EquipWeapon() {
  // The weapon goes first and the hero second; receivers read the numbers in that order.
  GameEventSubject::SendGameEvent(GAMEINFO_EQUIP_WEAPON, ArmsIndex, WeponSelectCharacterIndex);
  if (Account::Inst) Account::Inst->ModifyStats();
}

void QX_Game_Weapon::OnClick_SyntheWeapon() {
  if (weaponInfo->IsHolyWeapon())
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_HolyWeaponUpgrade, {ArmsIndex});
  else
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_SynthesisPanel,
                            {QX_SynthesisPanel::InitData{QX_SynthesisPanel::ItemType::Weapon, ArmsIndex}});
}

// --- news ------------------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_Game_Weapon::EventList() {
  return {GAMEINFO_SELECT_WEAPON,          GAMEINFO_UPGRADE_WEAPON,  GAMEINFO_EQUIP_WEAPON,
          GAMEINFO_UPDATE_WEAPONUI_DETAIL, GAMEINFO_UPDATE_WEAPONUI, ScrollRepositionForTutorial};
}

void QX_Game_Weapon::HandleGameEvent(GameEvent& ge) {
  if (!Arms) return;
  // Must stand before the read below, because this event is sent without a number.
  if (ge == GAMEINFO_UPDATE_WEAPONUI_DETAIL) return EquipStateUpate();
  bool isMine = ge.ReadInt() == ArmsIndex;
  switch (ge) {
    case GAMEINFO_SELECT_WEAPON:
      // Cards that are not meant get false here, which takes the frame off the one chosen before.
      return setNewUIPanel(isMine);
    case GAMEINFO_UPGRADE_WEAPON:
      if (isMine) return SetWeapon(WeponSelectCharacterIndex, *Arms, currentTapItem, isActiveUI);
      // What another one has learned may open a holy weapon, and lets it rise.
      if (weaponInfo->IsHolyWeapon()) {
        // Only the picture and the buttons are renewed, so the card stays chosen or not as it was.
        weaponInfo->SetWeaponInfo(*Arms, false);
        EquipStateUpate();
      }
      return;
    case GAMEINFO_UPDATE_WEAPONUI:
      // One card is chosen, and the page beside the list shows that one: news about another does not choose it.
      if (isMine) SetWeapon(WeponSelectCharacterIndex, *Arms, currentTapItem, isActiveUI);
      return;
    case ScrollRepositionForTutorial:
      // The list answers the same event by scrolling to this card.
      if (isMine) OnClicK_SelectWeapon(), BecomeTarget();
      return;
    default:
      return;
  }
}

void ShowNode(const Ref<Node>& node, bool on) {
  // Normal and holy nodes are named side by side by the callers; whichever a card lacks is an
  // empty link and is skipped.
  if (node) node->setActive(on);
}
