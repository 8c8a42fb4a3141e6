/*
 * Shows one ability slot, opens it, and keeps its lock in the device's preferences. SetInit first
 * puts the slot into its closed state through Reset, then sets up the button, and calls Fill only
 * if the slot holds an ability. A press goes to the hero's or the costume's way of opening, which
 * tests everything again, stores a random ability, saves, and sends the event that makes the page
 * refill its rows. The same object is reused for other heroes and slots, so whatever happens later
 * has to check that it still stands for the same one.
 */
#include "game/characters/details/abilities/QX_Item_CharacterAbility.h"

#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/abilities/AbilityPrice.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"
#include "game/core/SaveNow.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_Item_CharacterAbility);

using Excel::SheetList;
using enum GameEventType;

namespace {

// Hero 12 and slot 3 give "AbilityPassiveLockSlot123", with "Costume" in front for a costume slot.
// Saved locks are found by this text, so a change to its form would lose them.
std::string LockKey(int charIdx, int slot, bool isCostume) {
  return fmt::format("{}AbilityPassiveLockSlot{}{}", isCostume ? "Costume" : "", charIdx, slot);
}

}  // namespace

bool QX_Item_CharacterAbility::IsSlotLocked(int charIdx, int slot, bool isCostume) {
  return Game::World().part<Preferences>().integer(LockKey(charIdx, slot, isCostume)) != 0;
}

// --- how it looks ----------------------------------------------------------------------------------------------------

void QX_Item_CharacterAbility::Reset(int slot, int charIdx, bool isOfCostume) {
  _slotNumber = slot, _characterIdx = charIdx, isCostume = isOfCostume;
  _isSlotActive = false, _abilityGrade = 0;
  // The lock is read for closed slots too, so IsLock alone doesn't mean that there is an ability
  // to keep. Callers ask IsActive as well.
  _isSlotLock = IsSlotLocked(charIdx, slot, isOfCostume);
  // Starting from the closed look without a button means that each early return in SetInit leaves
  // a proper closed slot, with nothing left from the one shown before.
  StateObjects[0]->setActive(false);
  StateObjects[1]->setActive(true);
  ConfirmBtn->node().setActive(false);
  ConfirmBtn->setToolTipDesc(std::string());
  ConfirmBtn->SetEventDelegate([this] { OnClick_Confirm(); });
  LockInfoLabel->setText("");
}

void QX_Item_CharacterAbility::Fill(const Excel::AbilityPassiveList* row) {
  // An ability missing from the table leaves the slot closed, and the roll and its price then pass
  // over it.
  if (!row) return;
  _isSlotActive = true, _abilityGrade = row->AbilityGrade;
  StateObjects[0]->setActive(true);
  StateObjects[1]->setActive(false);
  SlotLockBtn->setActive(_isSlotLock);
  SlotUnlockBtn->setActive(!_isSlotLock);
  look->Show(*row, true);
}

void QX_Item_CharacterAbility::SetInit(int slotNum, int charIdx) {
  Reset(slotNum, charIdx, false);
  const Character* hero = OwnedHero(charIdx);
  auto* row = SheetList::Inst->dic_AbilitySlotUnlock->TryGetValue(slotNum);
  if (!row || !hero) return;
  ConfirmBtn->node().setActive(true);
  // Only the first price entry is used. A count of 0 or less shows a text in place of a price.
  if (row->Unlock_Price_Count[0] > 0)
    ConfirmBtn->SetPrice(REWARD_TYPE(row->Unlock_Price_type[0]), std::to_string(row->Unlock_Price_Count[0]));
  else
    ConfirmBtn->SetText(Say("UI_ETC_377"));
  LockInfoLabel->setText(FormatText(Say("UI_ETC_444"), row->Slotunlock_Condition_text));
  // Slots open one after another. A hero with two abilities has next = 3: slots 1 and 2 are
  // filled, slot 3 can be opened, and slot 4 has to wait even if its condition is met.
  int next = int(hero->abilityPassive.size()) + 1;
  bool isFilled = slotNum < next;
  // If the condition is met, what can still be in the way is the order, so the tooltip says that;
  // otherwise it repeats the condition.
  ConfirmBtn->setToolTipDesc(IsReached(*row) ? Say("UI_ABILITY_IN_ORDER") : LockInfoLabel->text());
  ConfirmBtn->SetEnable(IsReached(*row) && slotNum == next);
  // Slot numbers start at 1 and the list at 0, so slot 2 shows abilityPassive[1].
  if (IsReached(*row) && isFilled)
    Fill(SheetList::Inst->dic_AbilityPassiveList->TryGetValue(hero->abilityPassive[std::size_t(slotNum - 1)]));
}

void QX_Item_CharacterAbility::SetInit(int charIdx, const Excel::AbilitySlotUnlock_Costume& unlockTable) {
  Reset(unlockTable.Idx, charIdx, true);
  const Character* hero = OwnedHero(charIdx);
  // The unlock condition of a costume slot is the key of the costume that has to be owned.
  auto* costume = SheetList::Inst->dic_Costume->TryGetValue(unlockTable.Slotunlock_Condition);
  if (!costume || !hero) return;
  ConfirmBtn->node().setActive(true);
  ConfirmBtn->SetText(Say("UIText_CostumeAbility_Open"));
  LockInfoLabel->setText(FormatText(Say("UI_ETC_380"), costume->Name.ToString()));
  const int* ability = hero->costumeAbility.TryGetValue(unlockTable.Idx);
  bool isOwned = Account::Inst->costumeMap->ContainsKey(costume->Costume_ID);
  // An empty text means that nothing is in the way. That takes an owned costume and a slot still
  // without an ability; otherwise the condition is shown as the reason.
  ConfirmBtn->EnableUnless(isOwned && !ability ? "" : LockInfoLabel->text());
  if (isOwned && ability) Fill(SheetList::Inst->dic_AbilityPassiveList_Costume->TryGetValue(*ability));
}

void QX_Item_CharacterAbility::HandleGameEvent(GameEvent&) {
  // The event goes to each slot, but only those that are filled and unlocked have just been
  // rolled.
  if (!_isSlotLock && _isSlotActive) TweenLabelScale->playFromStart();
}

// --- what can be pressed ---------------------------------------------------------------------------------------------

void QX_Item_CharacterAbility::OnClick_ToggleLockState() {
  _isSlotLock = !_isSlotLock;
  // The lock has to be stored before the event is sent: the page answers by setting up its rows
  // again, and Reset reads the lock back from the preferences.
  world().part<Preferences>().set(LockKey(_characterIdx, _slotNumber, isCostume), int(_isSlotLock));
  GameEventSubject::SendGameEvent(GAMEINFO_AVILITY_PASSIVE_SLOT_LIST_REFRESH);
}

void QX_Item_CharacterAbility::OnClick_Confirm() {
  if (isCostume)
    OnClickCostumeConfirm();
  else
    OnClickDefaultConfirm();
}

void QX_Item_CharacterAbility::ShowOpened() {
  // Saved first, then the page is told to refill its rows, which also updates the price of a roll.
  SaveNow();
  GameEventSubject::SendGameEvent(GAMEINFO_AVILITY_PASSIVE_SLOT_LIST_REFRESH);
}

/// What costs nothing opens at once.
void QX_Item_CharacterAbility::OnClickDefaultConfirm() {
  auto* hero = SheetList::Inst->dic_Character->TryGetValue(_characterIdx);
  auto* row = SheetList::Inst->dic_AbilitySlotUnlock->TryGetValue(_slotNumber);
  if (!hero || !row) return;
  auto currency = REWARD_TYPE(row->Unlock_Price_type[0]);
  int price = row->Unlock_Price_Count[0];
  // With too little money the question is skipped as well: OpenSlot tests the price again and
  // tells the player.
  if (price <= 0 || !Account::Inst->assets->Assets(currency).CheckCost(price)) return OpenSlot();
  // While the question is open, this row may vanish or be given to another hero or slot. The
  // callback remembers the pair it was asked for and does nothing if the row now stands for
  // something else.
  auto open = [self = Ref(this), asked = std::pair(_characterIdx, _slotNumber)] {
    if (!self || self->isCostume || std::pair(self->_characterIdx, self->_slotNumber) != asked) return;
    self->OpenSlot();
  };
  QX_NoticePanel::AskToPay(Say("UIText_CostumeAbility_Open"),
                           FormatText(Say("UI_ABILITY_PLACE"), std::string(hero->Name)), currency,
                           std::to_string(price), std::move(open));
}

/// The slot may have been opened since the player was asked, and the money spent.
void QX_Item_CharacterAbility::OpenSlot() {
  Character* hero = OwnedHero(_characterIdx);
  auto* row = SheetList::Inst->dic_AbilitySlotUnlock->TryGetValue(_slotNumber);
  // Only the slot right after the last ability can be opened. With two abilities that is slot 3; a
  // second answer for slot 3 then finds three abilities and stops here.
  if (!hero || !row || !IsReached(*row) || std::ssize(hero->abilityPassive) + 1 != _slotNumber) return;
  PriceAsset& wallet = Account::Inst->assets->Assets(REWARD_TYPE(row->Unlock_Price_type[0]));
  int price = row->Unlock_Price_Count[0];
  if (!wallet.CheckCost(price)) {
    QX_NoticePanel::ViewPopupPanel(Say("TribeText_085"));
    return;
  }
  // The list is copied, extended and handed over whole, as a roll does it too.
  std::vector<int> abilities = hero->abilityPassive;
  abilities.push_back(Account::Inst->GetRandomCharAbilityPassiveIndex());
  hero->UpdateAbilityPassive(std::move(abilities), true);
  Account::Inst->ModifyStats();
  wallet.Calculator(price);
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);
  Resource::LoadAudioClip(SoundEnum::UI_UPGRADE, false);
  ShowOpened();
}

void QX_Item_CharacterAbility::OnClickCostumeConfirm() {
  Character* hero = OwnedHero(_characterIdx);
  auto* row = SheetList::Inst->dic_AbilitySlotUnlock_Costume->TryGetValue(_slotNumber);
  // A slot that already has an ability is refused, since opening costs nothing and would otherwise
  // be a free new roll.
  if (!hero || !row || hero->costumeAbility.contains(_slotNumber) ||
      !Account::Inst->costumeMap->ContainsKey(row->Slotunlock_Condition))
    return;
  hero->UpdateCostumeAbility(_slotNumber, Account::Inst->GetRandomCostumeAbilityPassiveIndex(), true);
  Account::Inst->ModifyStats();
  Resource::LoadAudioClip(SoundEnum::UI_UPGRADE, false);
  ShowOpened();
}
