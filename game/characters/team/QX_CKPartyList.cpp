/*
 * Draws the owned heroes of a shared party list as a row of portraits and opens the screen that
 * changes the list. CreateJoinParty keeps the pointer and calls Rebuild, which reuses portraits
 * from the front and releases the rest. Later reposition events lead to Rebuild again, so changes
 * made elsewhere to that list appear here. Without a list, clicks and events do nothing.
 */
#include "game/characters/team/QX_CKPartyList.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_CKPartyList);

using Excel::SheetList;
using enum GameEventType;

static constexpr int empty = -1;

static std::size_t Places() { return std::size_t(SheetList::Inst->dic_CONST->nChar_Slot_Travel); }

void QX_CKPartyList::created() {
  confirmBtn->SetEventDelegate([this] { OnClick_SetParty(); });
}

// The list is not copied, so its places are filled up for the other holders too. SpawnPosition is
// set before the check, so that a null list also makes this strip forget the former one.
void QX_CKPartyList::CreateJoinParty(PartyList joins, BattleType type, bool hideTouchAttack) {
  battleType = type;
  isHideTouchAttack = hideTouchAttack;
  SpawnPosition = std::move(joins);
  if (!SpawnPosition) return ClearjoinPartyList();
  confirmBtn->SetEnable(true);
  FullResetPosition();
  Rebuild();
}

void QX_CKPartyList::CreateJoinParty() {
  CreateJoinParty(std::make_shared<std::vector<int>>(std::vector{empty, empty, Excel::CharacterDic::TouchAttackIdx}),
                  BattleType::CK);
  // Comes after the call, which enables the button but does not show its node. Nothing in this
  // class makes the node active again.
  confirmBtn->node().setActive(false);
}

// Only lengthens: a list with more entries keeps them, though Rebuild stops once it has filled as
// many portraits as there are places. Needs a list.
void QX_CKPartyList::FullResetPosition() {
  if (SpawnPosition->size() < Places()) SpawnPosition->resize(Places(), empty);
}

/// Who is not owned keeps his place in the list, but does not show.
void QX_CKPartyList::Rebuild() {
  // Counts portraits, not places in the list: {7, -1, 9} with 7 and 9 owned fills portraits 0 and
  // 1.
  std::size_t shown = 0;
  for (int id : *SpawnPosition) {
    if (shown == Places()) break;
    if (!Account::Inst || !Account::Inst->characters->ContainsKey(id)) continue;
    if (shown == updateList.size()) {
      QX_TeamSetting_Item* made = QX_TeamList::CreatepartiItem(ScrollGrid->node());
      if (!made) break;
      updateList.emplace_back(made);
    }
    updateList[shown]->UpdateCharacterPosition(SpawnPosition, id, false, battleType, false);
    updateList[shown++]->UpdateAllInfo();
  }
  // Portraits left from a fuller party go before the layout, and updateCount then equals the
  // number in the label.
  ReleaseFrom(shown);
  confirmBtn->SetTopLabel(fmt::format("{}/{}", shown, Places()));
  ScrollGrid->arrange();
  ScrollView->invalidateBounds();
  ScrollView->resetPosition();
  GameEventSubject::SendGameEvent(CK_CHARACTER_POSITION_SET);
}

void QX_CKPartyList::ReleaseFrom(std::size_t first) {
  while (updateList.size() > first) {
    // This reference outlives the entry in the list, so the portrait can still be unregistered
    // before its node is released. One that has died already is just dropped.
    Ref<QX_TeamSetting_Item> portrait = updateList.back();
    updateList.pop_back();
    if (!portrait) continue;
    portrait->UnregisterGameEvent();
    Resource::Release(&portrait->node());
  }
}

void QX_CKPartyList::ClearjoinPartyList() {
  confirmBtn->SetEnable(false);
  confirmBtn->SetTopLabel(fmt::format("0/{}", Places()));
  ChildUnregisterGameEvent();
}

void QX_CKPartyList::ChildUnregisterGameEvent() {
  ReleaseFrom(0);
  if (confirmBtn) confirmBtn->SetText(Excel::LanguageEnum::UI_ETC_335);
}

void QX_CKPartyList::OnClick_SetParty() {
  // The screen gets the same list, not a copy, which is how the player's choice reaches this
  // strip.
  if (SpawnPosition)
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_TeamSetting, {SpawnPosition, isHideTouchAttack, int(battleType)});
}

std::vector<GameEventType> QX_CKPartyList::EventList() { return {CHARACTER_REPOSITION_DATA, CK_TEAM_SETTING_CALL}; }

void QX_CKPartyList::HandleGameEvent(GameEvent& ge) {
  if (ge == CK_TEAM_SETTING_CALL) return OnClick_SetParty();
  if (SpawnPosition) Rebuild();
}
