/*
 * Shows the accessories of the chosen land, with its heroes and its bonuses against each tab's
 * opponents. A tab event sets selectTabIndex, from which Land derives the number that all the
 * lookups use. SetScrollSetting then collects the matching table rows in shown, and the scroll
 * list asks for them through MaxItemCount and SetItem. A paid reinforcement comes back through a
 * callback and refreshes the rows and the bonuses.
 */
#include "game/characters/details/accessories/QX_Game_AccessoryList.h"

#include "game/account/Account.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_Game_AccessoryList);

using Excel::SheetList;
using enum GameEventType;

int QX_Game_AccessoryList::Land() const {
  // Dadazizoz is 2 and becomes land 1, Dokkaebi is 6 and becomes land 5. The ability page's STAGE
  // and COSTUME travel in the same event and give 0.
  return selectTabIndex >= Item_Tab_Ability::Dadazizoz && selectTabIndex <= Item_Tab_Ability::Dokkaebi
             ? selectTabIndex - 1
             : 0;
}

std::vector<GameEventType> QX_Game_AccessoryList::ChildEventList(std::vector<GameEventType> list) {
  list.insert(list.end(), {CHARACTER_SELECT_BOTTOM_LIST, GAMEINFO_ABILITY_TAB});
  return list;
}

void QX_Game_AccessoryList::ChildHandleGameEvent(GameEvent& ge) {
  bool shows = QX_GameInfoPanel::TapItem == SelectTap();
  node().setActive(shows);
  // Choosing a hero only shows or hides the page; the contents depend on the tab alone.
  if (!shows || ge != GAMEINFO_ABILITY_TAB) return;
  selectTabIndex = ge.ReadInt();
  ClearChild();
  SetScrollSetting(true);
}

void QX_Game_AccessoryList::SetScrollSetting(bool) {
  // The list has to be complete before SetScrollView, because MaxItemCount and SetItem read from
  // it. It holds pointers into the table, not copies.
  shown.clear();
  for (auto& row : SheetList::Inst->dic_AccessoryList->Values())
    if (row.AcceTapID == Land()) shown.push_back(&row);
  ShowTabs();
  RefreshTabMenu();
  SetScrollView();
}

void QX_Game_AccessoryList::SetItem(QX_Game_AccessoryUpdate& row, int realIndex) {
  row.SetSkillItem(*shown[std::size_t(realIndex)], [this] { RefreshRows(); });
}

/// They are all paid from one stock.
void QX_Game_AccessoryList::RefreshRows() {
  RefreshAbilityList();
  // One payment can leave too little for the others, so each active row tests its price again.
  // Inactive ones are passed over.
  for (auto& row : copyItem)
    if (auto* accessory = dynamic_cast<QX_Game_AccessoryUpdate*>(row.get()); accessory && accessory->active())
      accessory->RefreshUIView();
}

void QX_Game_AccessoryList::ShowTabs() {
  for (std::size_t i = 0; i < TabBtnList.size(); i++) {
    // Button 0 stands for table row 1, and so on. A button without a row is hidden.
    auto* row = SheetList::Inst->dic_AccessoryTab->TryGetValue(int(i) + 1);
    TabBtnList[i]->node().setActive(row);
    if (!row) continue;
    TabBtnList[i]->SetButton(row->TabAtlasName, row->TabIcon, row->AcceTapName);
    TabBtnList[i]->SetTabStateOn(row->Idx == Land());
  }
}

void QX_Game_AccessoryList::RefreshTabMenu() {
  auto* tab = SheetList::Inst->dic_AccessoryTab->TryGetValue(Land());
  SymbolTexture->node().setActive(tab);
  if (tab) SymbolTexture->setPicture(tab->AreaGroupImeage);
  std::size_t next = 0;
  for (auto& row : SheetList::Inst->dic_Character->Values()) {
    // Once the places are used up, further heroes of the land are skipped.
    if (row.Areagroup != Land() || next == SpineChars.size()) continue;
    SpineChars[next]->node().setActive(true);
    SpineChars[next++]->SetSkeletonAni(*parentPanel, row, row.Skin);
  }
  for (; next < SpineChars.size(); next++) SpineChars[next]->node().setActive(false);
  GridCharacter->reposition();
  RefreshAbilityList();
}

void QX_Game_AccessoryList::RefreshAbilityList() {
  std::size_t next = 0;
  for (auto& row : SheetList::Inst->dic_AccessoryTab->Values()) {
    // Each summary sets the current land against one row of the tab table. Rows beyond the
    // available places aren't shown, and spare places are hidden below.
    if (next == AddAbilitys.size()) break;
    AddAbilitys[next]->node().setActive(true);
    AddAbilitys[next++]->SetData(Land(), row);
  }
  for (; next < AddAbilitys.size(); next++) AddAbilitys[next]->node().setActive(false);
}
