/*
 * Lists the ability slots of one hero, prices a new roll from the locks, and carries the roll out.
 * Choosing a hero or a tab, or a change in a slot, arrives as an event and ends in RefreshList,
 * which refills the rows and works out the price and the button's state. Roll reads the locks and
 * grades from those rows, so they have to be current when it runs. After a roll the button rests
 * for a moment.
 */
#include "game/characters/details/abilities/QX_Game_LeftAbilityInfo.h"

#include <algorithm>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/Lack.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/characters/details/abilities/Item_Tab_Ability.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_Game_LeftAbilityInfo);

using Excel::SheetList;
using enum GameEventType;

void QX_Game_LeftAbilityInfo::created() {
  ConfirBtn->SetText(LocalizationUI::GetUiText("TribeText_028"));
  ConfirBtn->SetEventDelegate([this] { OnClick_Confirm(); });
}

// --- when it shows ---------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_Game_LeftAbilityInfo::EventList() {
  return {CHARACTER_SELECT_BOTTOM_LIST, GAMEINFO_AVILITY_PASSIVE_SLOT_LIST_REFRESH, GAMEINFO_ABILITY_TAB};
}

void QX_Game_LeftAbilityInfo::HandleGameEvent(GameEvent& ge) {
  // Other pages send these events too, so this page hides itself whenever another one is chosen.
  if (QX_GameInfoPanel::TapItem != TabItemList::Upgrade_CharacterAbility) return node().setActive(false);
  if (ge == CHARACTER_SELECT_BOTTOM_LIST) {
    characterIndex = ge.ReadInt();
    node().setActive(true);
    ShowOdds(false);  // whose abilities they are has to be seen
    // The small tabs learn which of them it is. Other pages have such tabs, too, so nobody is told while this one
    // hides.
    GameEventSubject::SendGameEvent(GAMEINFO_ABILITY_TAB,
                                    int(isDefault ? Item_Tab_Ability::STAGE : Item_Tab_Ability::COSTUME));
    // The page listens for the tab event it has just sent, and the list is refilled by that event,
    // so this branch returns without calling RefreshList.
    slotScroll->resetPosition();
    return;
  }
  // Any number other than STAGE selects the costume slots.
  if (ge == GAMEINFO_ABILITY_TAB) isDefault = ge.ReadInt() == Item_Tab_Ability::STAGE;
  RefreshList();
}

void QX_Game_LeftAbilityInfo::disabled() {
  // The stopped routine can no longer clear isResting. Without the reset here the button would
  // stay disabled when the page is shown again.
  rest.stop();
  isResting = false;
}

void QX_Game_LeftAbilityInfo::OnClick_ViewProbabilityInfo() { ShowOdds(!DetailProbability->activeSelf()); }

/// They stand in place of the hero.
void QX_Game_LeftAbilityInfo::ShowOdds(bool on) {
  DetailProbability->setActive(on);
  Characters->node().setActive(!on);
  if (!on) return Characters->SetCharacterInfo(characterIndex);
  // The ratios are weights and need not add up to 100: weights of 3 and 1 give 75 and 25 percent.
  // With a sum of 0 each grade shows 0 instead of dividing by zero.
  double all = 0;
  for (auto& row : SheetList::Inst->dic_AbilityGradeRatio->Values()) all += row.Ratio;
  std::string text;
  for (auto& row : SheetList::Inst->dic_AbilityGradeRatio->Values())
    text += FormatText("{0}{1}  {2:P1}", text.empty() ? "" : "\n", AbilityLook::GradeName(row.AbilityGrade),
                       all > 0 ? row.Ratio / all : 0);
  ProbabilityText->setText(text);
}

// --- the slots, and what a roll costs --------------------------------------------------------------------------------

QX_Item_CharacterAbility* QX_Game_LeftAbilityInfo::Row(std::size_t index) {
  // Rows are made on demand and reused afterwards, so indices have to be asked for in order,
  // starting at 0. If a row can't be made, an empty entry still takes its place, which keeps the
  // indices right and is why callers check for null.
  if (index == rows.size()) {
    Node* made = world().part<Templates>().make("UI/Details/AbilitySlot", &slotGrid->node());
    auto* row = made ? made->get<QX_Item_CharacterAbility>() : nullptr;
    rows.emplace_back(row);
    if (auto* panel = node().findUp<BasePanel>(); panel && row) panel->UpdateEventHandler(*row);
  }
  QX_Item_CharacterAbility* row = rows[index].get();
  if (row) row->node().setActive(true);
  return row;
}

void QX_Game_LeftAbilityInfo::RefreshList() {
  used = 0;
  const SheetList& sheets = *SheetList::Inst;
  if (isDefault) {
    for (auto& slot : sheets.dic_AbilitySlotUnlock->Values())
      if (auto* row = Row(used++)) row->SetInit(slot.Idx, characterIndex);
  } else {
    for (auto& slot : sheets.dic_AbilitySlotUnlock_Costume->Values())
      if (slot.CharacterID == characterIndex)
        if (auto* row = Row(used++)) row->SetInit(characterIndex, slot);
  }
  // Rows beyond the used ones may still show the slots of another hero or tab, so they are hidden
  // but kept for later.
  for (std::size_t i = used; i < rows.size(); i++)
    if (rows[i]) rows[i]->node().setActive(false);
  NoSlots->node().setActive(used == 0);

  // Only filled slots count. Locked ones hand their grades to the price, and one unlocked slot is
  // enough to allow a roll. With three filled slots of which one is locked, kept holds one grade
  // and hasUnlocked is true.
  std::vector<int> kept;
  hasUnlocked = false;
  for (std::size_t i = 0; i < used; i++) {
    if (!rows[i] || !rows[i]->IsActive()) continue;
    if (rows[i]->IsLock())
      kept.push_back(rows[i]->GetGrade());
    else
      hasUnlocked = true;
  }
  price = AbilityPrice::Of(kept);
  Price->Show(price);
  HaveDiceCount->setText(Account::Inst->assets->Assets(REWARD_TYPE::DICE_COIN).Value().ToOriginString(true));
  // The tooltip gives the first reason against a roll: nothing unlocked comes before a price that
  // can't be paid. It is empty if neither applies.
  ConfirBtn->setToolTipDesc(!hasUnlocked        ? LocalizationUI::GetUiText("UI_ABILITY_NONE_TO_ROLL")
                            : price.IsCovered() ? std::string()
                                                : TextOfLack(price.Missing()));
  ShowEnabled();
  slotGrid->arrange();
  slotScroll->invalidateBounds();
}

void QX_Game_LeftAbilityInfo::ShowEnabled() { ConfirBtn->SetEnable(!isResting && hasUnlocked && price.IsCovered()); }

// --- a new roll ------------------------------------------------------------------------------------------------------

bool QX_Game_LeftAbilityInfo::LosesBest() const {
  int best = 0;
  // The best grade is the highest in the ratio table, not the highest this hero happens to hold.
  for (auto& row : SheetList::Inst->dic_AbilityGradeRatio->Values()) best = std::max(best, row.AbilityGrade);
  // The search ends at used, because the hidden rows behind it keep old grades.
  return std::any_of(rows.begin(), rows.begin() + std::ptrdiff_t(used),
                     [best](auto& row) { return row && row->IsActive() && !row->IsLock() && row->GetGrade() == best; });
}

/// The best grade is rare, and the button lies where one taps again and again.
void QX_Game_LeftAbilityInfo::OnClick_Confirm() {
  if (isResting || !hasUnlocked || !price.IsCovered()) return;
  if (!LosesBest()) return Roll();
  // The page may be gone by the time the player answers, so the callback holds a Ref and tests it.
  // Roll then checks its conditions again.
  QX_NoticePanel::ViewPopupPanelBtn(
      Say("UI_ABILITY_LOSES_BEST"), Say(Excel::LanguageEnum::UI_Dungeon_052),
      [self = Ref<QX_Game_LeftAbilityInfo>(this)] {
        if (self) self->Roll();
      },
      {}, {}, Say("UI_ETC_140"));
}

void QX_Game_LeftAbilityInfo::Roll() {
  Character* hero = Account::Inst->characters->TryGetValue(characterIndex);
  // The question may have stayed open while the player changed the page, so the page, the hero and
  // the price are tested anew.
  if (QX_GameInfoPanel::TapItem != TabItemList::Upgrade_CharacterAbility || !hero || isResting) return;
  if (!hasUnlocked || !price.IsCovered()) return;
  if (isDefault)
    RollOwn(*hero);
  else
    RollCostumes(*hero);
  // The price has to be paid before RefreshList, which replaces it with the price of the next
  // roll.
  price.Pay();
  Price->Twinkle();
  Resource::LoadAudioClip(SoundEnum::UI_UPGRADE, false);
  Account::Inst->ModifyStats();
  // Set before RefreshList, because that ends in ShowEnabled, which reads the flag to disable the
  // button.
  isResting = true;
  RefreshList();
  rest = start(ShowAbilityResultPanel());
  GameEventSubject::SendGameEvent(FirebaseData_ForceUpdate_DiceUseResult);
  // Sent after the rows have been refilled, so the animation plays on the new abilities.
  GameEventSubject::SendGameEvent(GAMEINFO_AVILITY_PASSIVE_SLOT_TWEEN_PLAY);
}

void QX_Game_LeftAbilityInfo::RollOwn(Character& hero) {
  std::vector<int> abilities = hero.abilityPassive;
  // Ability i belongs to row i, so the slot table has to list slots 1, 2, 3 in that order. An
  // ability stays only if its row is in use, filled and locked; one without a row is rolled as
  // well.
  for (std::size_t i = 0; i < abilities.size(); i++)
    if (i >= used || !rows[i] || !rows[i]->IsActive() || !rows[i]->IsLock())
      abilities[i] = Account::Inst->GetRandomCharAbilityPassiveIndex();
  hero.UpdateAbilityPassive(std::move(abilities), true);
}

void QX_Game_LeftAbilityInfo::RollCostumes(Character& hero) {
  // Costume abilities are stored by slot number, not by position, so each row names its own slot.
  for (std::size_t i = 0; i < used; i++)
    if (rows[i] && rows[i]->IsActive() && !rows[i]->IsLock())
      hero.UpdateCostumeAbility(rows[i]->GetSlotNumber(), Account::Inst->GetRandomCostumeAbilityPassiveIndex(), true);
}

/// The player sees what he has got before he can roll again.
Routine QX_Game_LeftAbilityInfo::ShowAbilityResultPanel() {
  co_await seconds(0.65f);
  isResting = false;
  // The button isn't simply switched on: after paying, the next roll may be too expensive.
  ShowEnabled();
}
