/*
 * Fills a scrolling list with one card for each row of the stone table while the weapon conversion
 * tab is open. Portrait events show or hide the list and return it to the top, while the events
 * after a synthesis or an exchange only refresh the counts.
 */
#include "game/characters/weapons/conversion/QX_Game_RightWeaponConversion.h"

#include "engine/templates/Templates.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/characters/weapons/conversion/QX_Item_WeaponConversion.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_Game_RightWeaponConversion);

using enum GameEventType;

std::vector<GameEventType> QX_Game_RightWeaponConversion::EventList() {
  return {CHARACTER_SELECT_BOTTOM_LIST, GAMEINFO_CONVESTONE_SYNTHESIS, GAMEINFO_CONVESTONE_RESULT_WEAPON};
}

void QX_Game_RightWeaponConversion::HandleGameEvent(GameEvent& ge) {
  bool isMine = QX_GameInfoPanel::TapItem == TabItemList::Upgrade_WeaponConversion;
  if (ge == CHARACTER_SELECT_BOTTOM_LIST) node().setActive(isMine);
  if (isMine) SetScrollSetting(ge == CHARACTER_SELECT_BOTTOM_LIST);
}

void QX_Game_RightWeaponConversion::SetScrollSetting(bool toStart) {
  std::size_t next = 0;
  for (auto& row : Excel::SheetList::Inst->dic_Stone->Values()) {
    // Cards are made only when the rows outnumber them, so later calls reuse what is there and
    // merely set it again. A failed creation ends the whole refresh.
    if (next == CreateSlotList.size()) {
      Node* made = world().part<Templates>().make("UI/UIContent/Item_WeaponConversion", &grid->node());
      auto* card = made ? made->get<QX_Item_WeaponConversion>() : nullptr;
      if (!card) return;
      CreateSlotList.emplace_back(card);
      parentPanel->UpdateEventHandler(*card);
    }
    // The card keeps this pointer to the table row. Passing false also drops any selection
    // highlight.
    CreateSlotList[next++]->Set(&row, TabItemList::Upgrade_WeaponConversion, false);
  }
  // A plain refresh stops here, so the player keeps their scroll position.
  if (!toStart) return;
  grid->arrange();
  scrollView->invalidateBounds();
  scrollView->resetPosition();
}
