/*
 * Fills two scrolling pages of account-wide upgrades from the sheets. The scroll base asks a page
 * for its count and then for rows by index, and the page turns the index into an id through a key
 * list of its sheet. Both pages hear CHARACTER_SELECT_BOTTOM_LIST and show themselves just while
 * their own tab is the chosen one.
 */
#include "game/characters/details/account/AccountLists.h"

#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_Game_MemorialList);
REGISTER_COMPONENT(QX_Game_PartyPassive);

using Excel::SheetList;

int QX_Game_MemorialList::MaxItemCount() { return int(SheetList::Inst->dic_Relic->AllKeyList.size()); }

// `realIndex` must lie between 0 and MaxItemCount() - 1; it goes into the key list unchecked.
void QX_Game_MemorialList::SetItem(QX_Game_MemorialUpdate& row, int realIndex) {
  auto& relics = *SheetList::Inst->dic_Relic;
  row.SetSkillItem(relics[relics.AllKeyList[std::size_t(realIndex)]]);
}

std::vector<GameEventType> QX_Game_MemorialList::ChildEventList(std::vector<GameEventType> list) {
  list.push_back(GameEventType::CHARACTER_SELECT_BOTTOM_LIST);
  return list;
}

void QX_Game_MemorialList::ChildHandleGameEvent(GameEvent&) {
  node().setActive(QX_GameInfoPanel::TapItem == SelectTap());
}

// --- the party -------------------------------------------------------------------------------------------------------

int QX_Game_PartyPassive::MaxItemCount() { return int(SheetList::Inst->dic_PartyPassive->ScrollKeyList.size()); }

void QX_Game_PartyPassive::SetItem(QX_Game_PartyPassiveUpdate& row, int realIndex) {
  auto& rows = *SheetList::Inst->dic_PartyPassive;
  row.SetSkillItem(rows[rows.ScrollKeyList[std::size_t(realIndex)]], false);
}

void QX_Game_PartyPassive::SetScrollSetting(bool) {
  // Opening comes before any row is filled: a row looks up its item while it is being set, and
  // would otherwise still show the lock.
  Account::Inst->accountSkill->OpenNewSkillPartyPassive();
  SetScrollView();  // gives back all rows, those above the list, too
  auto& rows = *SheetList::Inst->dic_PartyPassive;
  int place = 0;
  for (int id : rows.TopKeyList) {
    auto* row = CreateCopyItem(OriginItem(), TopSkillTable->node());
    if (!row) continue;
    // Four digits keep the names in sheet order when compared as text, 0002 before 0010. A copy
    // that fails uses up no number.
    row->node().rename(fmt::format("{:04}_Item_PartyPassive", ++place));
    row->SetActive(true);
    row->SetSkillItem(rows[id], true);
  }
  TopSkillTable->arrange();
}

std::vector<GameEventType> QX_Game_PartyPassive::ChildEventList(std::vector<GameEventType> list) {
  list.push_back(GameEventType::CHARACTER_SELECT_BOTTOM_LIST);
  return list;
}

void QX_Game_PartyPassive::ChildHandleGameEvent(GameEvent&) {
  node().setActive(QX_GameInfoPanel::TapItem == SelectTap());
}
