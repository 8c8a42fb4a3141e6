/*
 * Runs a paid reroll of a hero's abilities through two popups. InitData::Of collects the locked
 * slots and prices their grades; the change panel shows the price and the coming rows, and on
 * confirm it pays, rolls the unlocked slots in a copy and hands the old and new lists to the
 * result panel. Only OnClick_Ok writes the new list to the hero, so until then he keeps his old
 * abilities. Slots count from 1 and the lists from 0, so going from one to the other shifts by
 * one.
 */
#include "game/characters/details/abilities/AbilityPopups.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/Lack.h"
#include "game/characters/details/abilities/AbilityPrice.h"
#include "game/characters/details/abilities/QX_Item_CharacterAbility.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_Item_CharacterAbilityPopup);
REGISTER_COMPONENT(QX_CharacterAbilityChangePanel);
REGISTER_COMPONENT(QX_CharacterAbilityResultPanel);

using Excel::SheetList;
using enum GameEventType;

namespace {

bool IsOpen(int slot) {
  // A slot without an unlock row counts as closed.
  auto* row = SheetList::Inst->dic_AbilitySlotUnlock->TryGetValue(slot);
  return row && IsReached(*row);
}
bool Contains(const std::vector<int>& list, int one) { return std::ranges::find(list, one) != list.end(); }

}  // namespace

// --- a row -----------------------------------------------------------------------------------------------------------

void QX_Item_CharacterAbilityPopup::SetInit(int slotNum, int charIdx, bool isUnknown) {
  const Character* hero = OwnedHero(charIdx);
  // Slot 3 needs at least three abilities in the list, which also keeps the index slotNum - 1
  // below in range. If OwnedHero gives null, the row is hidden.
  bool isFilled = hero && IsOpen(slotNum) && int(hero->abilityPassive.size()) >= slotNum;
  node().setActive(isFilled);
  StateObjects[0]->setActive(!isUnknown);
  StateObjects[1]->setActive(isUnknown);
  if (isFilled && !isUnknown) ViewUpdate(hero->abilityPassive[std::size_t(slotNum - 1)]);
}

void QX_Item_CharacterAbilityPopup::SetInit(int slotNum, int abilityIdx) {
  node().setActive(IsOpen(slotNum));
  StateObjects[0]->setActive(true);
  StateObjects[1]->setActive(false);
  ViewUpdate(abilityIdx);
}

void QX_Item_CharacterAbilityPopup::ViewUpdate(int abilityIdx) {
  if (auto* row = SheetList::Inst->dic_AbilityPassiveList->TryGetValue(abilityIdx)) look->Show(*row, false);
}

// --- what would change -----------------------------------------------------------------------------------------------

QX_CharacterAbilityChangePanel::InitData QX_CharacterAbilityChangePanel::InitData::Of(int charIdx) {
  InitData data{charIdx, {}, {}};
  std::vector<int> grades;
  if (const Character* hero = OwnedHero(charIdx))
    for (std::size_t i = 0; i < hero->abilityPassive.size(); i++) {
      auto* row = SheetList::Inst->dic_AbilityPassiveList->TryGetValue(hero->abilityPassive[i]);
      int slot = int(i) + 1;
      // An ability missing from the table is neither kept nor priced, so its slot is rolled anew.
      // Slot and grade are pushed together, which keeps the price in step with the locks.
      if (!row || !QX_Item_CharacterAbility::IsSlotLocked(charIdx, slot, false)) continue;
      data.lockSlotNumbers.push_back(slot);
      grades.push_back(row->AbilityGrade);
    }
  data.price = AbilityPrice::Of(grades);
  return data;
}

void QX_CharacterAbilityChangePanel::created() {
  confirmBtn->SetText(Say("TribeText_028"));
  confirmBtn->SetEventDelegate([this] { OnClick_Confirm(); });
}

void QX_CharacterAbilityChangePanel::InitChild(const PanelData& data) {
  if (!Account::Inst) return;
  _initData = data.Get<InitData>(0);
  Price->Show(_initData.price);
  // Only an uncovered price gives the button a reason, worded for the first currency that falls
  // short.
  confirmBtn->EnableUnless(_initData.price.IsCovered() ? "" : TextOfLack(_initData.price.Missing()));
  for (std::size_t i = 0; i < BeforAbilityList.size(); i++)
    BeforAbilityList[i]->SetInit(int(i) + 1, _initData.characterIndex, false);
  // Nothing is rolled before the confirm, so a slot that is not locked shows as unknown: with
  // slots 1 and 3 locked, row 2 gets the "?".
  for (std::size_t i = 0; i < AfterAbilityList.size(); i++)
    AfterAbilityList[i]->SetInit(int(i) + 1, _initData.characterIndex,
                                 !Contains(_initData.lockSlotNumbers, int(i) + 1));
}

void QX_CharacterAbilityChangePanel::OnClick_Confirm() {
  const Character* hero = OwnedHero(_initData.characterIndex);
  // Checked again at the click, since the hero and the assets may have changed while the popup
  // stood open.
  if (!hero || !_initData.price.IsCovered()) return;
  std::vector<int> after = hero->abilityPassive;
  for (std::size_t i = 0; i < after.size(); i++)
    if (!Contains(_initData.lockSlotNumbers, int(i) + 1)) after[i] = Account::Inst->GetRandomCharAbilityPassiveIndex();
  _initData.price.Pay();
  Price->Twinkle();
  // Keeps a second click from paying again in the 0.65 s before the result panel opens.
  confirmBtn->SetEnable(false);
  GameEventSubject::SendGameEvent(GAMEINFO_AVILITY_PASSIVE_SLOT_LIST_REFRESH);
  // Both lists are passed by value, so the coroutine leans neither on the hero nor on this call's
  // locals after its wait.
  start(ShowAbilityResultPanel(hero->abilityPassive, std::move(after)));
}

Routine QX_CharacterAbilityChangePanel::ShowAbilityResultPanel(std::vector<int> before, std::vector<int> after) {
  co_await seconds(0.65f);
  UICtrl::Inst->ShowPanel(
      UI_PANEL::QX_CharacterAbilityResultPanel,
      {QX_CharacterAbilityResultPanel::InitData{_initData.characterIndex, std::move(before), std::move(after)}});
  EndPanel();
}

// --- what came out ---------------------------------------------------------------------------------------------------

void QX_CharacterAbilityResultPanel::created() {
  confirmCancelBtn->SetText(Say("Ability_Name_029"));
  confirmCancelBtn->SetEventDelegate([this] { OnClick_Cancel(); });
  confirmOkBtn->SetText(Say("TribeText_028"));
  confirmOkBtn->SetEventDelegate([this] { OnClick_Ok(); });
}

void QX_CharacterAbilityResultPanel::InitChild(const PanelData& data) {
  if (!Account::Inst) return;
  _initData = data.Get<InitData>(0);
  // Rows beyond the list are hidden: with three abilities and five rows, rows 4 and 5 go.
  auto show = [](auto& rows, const std::vector<int>& abilities) {
    for (std::size_t i = 0; i < rows.size(); i++)
      if (i < abilities.size())
        rows[i]->SetInit(int(i) + 1, abilities[i]);
      else
        rows[i]->node().setActive(false);
  };
  show(BeforAbilityList, _initData.beforList);
  show(AfterAbilityList, _initData.afterList);
}

void QX_CharacterAbilityResultPanel::OnClick_Cancel() {
  GameEventSubject::SendGameEvent(GAMEINFO_AVILITY_PASSIVE_OPEN_CHANGE_POPUP);
  EndPanel();
}

void QX_CharacterAbilityResultPanel::OnClick_Ok() {
  Character* hero = OwnedHero(_initData.characterIndex);
  if (!hero) return;
  EndPanel();
  // The list goes in first, then the stats are worked out, and the listeners are told last, so
  // that they read the new state.
  hero->UpdateAbilityPassive(_initData.afterList, true);
  Account::Inst->ModifyStats();
  for (GameEventType kind : {FirebaseData_NotRedis_ForceUpdate, GAMEINFO_AVILITY_PASSIVE_SLOT_LIST_REFRESH,
                             GAMEINFO_AVILITY_PASSIVE_SLOT_TWEEN_PLAY})
    GameEventSubject::SendGameEvent(kind);
}
