/*
 * Lets the player choose how many merges of one weapon or stone to make, and makes them. InitChild
 * keeps the item, and Open looks up its recipe, reads the held counts and resets the choice. The
 * count buttons all go through SetCount to RefreshUI, which derives the price, the labels and the
 * state of the button from recipe and syntheCount. Confirm checks purse and stock again, trades
 * source for result and goes back to Open. Held and Add hide which of the two inventories is
 * meant.
 */
#include "game/characters/weapons/synthesis/QX_SynthesisPanel.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/weapons/QX_Game_Weapon.h"
#include "game/characters/weapons/conversion/QX_Item_WeaponConversion.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_SynthesisPanel);

using Excel::LanguageEnum;
using Excel::SheetList;
using enum GameEventType;

namespace {

constexpr Color lit = Color::white(), unlit{0.45f, 0.45f, 0.5f, 1};

}  // namespace

void QX_SynthesisPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  // Opened with a bare id instead of InitData, the panel takes it for that of a weapon.
  shown = data.Get<InitData>(0, {ItemType::Weapon, data.Get<int>(0)});
  ConfirmBtn->SetEventDelegate([this] { Confirm(); });
  SyntheEffect->clear();
  Open();
}

/// Also after each merge, with what is left.
void QX_SynthesisPanel::Open() {
  // ShowWeapons and ShowStones fill recipe only when they succeed, so the old one has to go first.
  // Everything below that reads recipe must come after both calls.
  recipe.reset();
  bool isWeapon = shown.itemType == ItemType::Weapon;
  TitleLabel->setText(LocalizationUI::GetUiText(isWeapon ? LanguageEnum::UI_ETC_208 : LanguageEnum::UI_ETC_437));
  WeaponGroup->setActive(isWeapon && ShowWeapons());
  StoneGroup->setActive(!isWeapon && ShowStones());
  CountGroup->setActive(recipe.has_value());
  leftOriginCount = recipe ? Held(recipe->source) : 0;
  rightOriginCount = recipe ? Held(recipe->result) : 0;
  // Comes last because it compares leftOriginCount with the recipe, and its SetCount draws the
  // whole panel.
  MinSyntheCount();
}

// Returns false before changing anything if the weapon has no recipe, either row is missing, or
// the inventory has no entry for it; the group is then hidden.
bool QX_SynthesisPanel::ShowWeapons() {
  auto& weapons = *SheetList::Inst->dic_Arms;
  auto* row = SheetList::Inst->dic_ArmsSynthesis->TryGetValue(shown.itemIndex);
  auto* from = weapons.TryGetValue(shown.itemIndex);
  auto* to = row ? weapons.TryGetValue(row->ResultID) : nullptr;
  if (!from || !to || !Account::Inst->weaponInven->ContainsKey(from->ID)) return false;
  recipe = {from->ID, to->ID, row->UseArmsCount, row->UseStoneCount};
  LeftWeapon->SetWeapon(0, *from, TabItemList::Upgrade_Weapon, false);
  LeftWeapon->SetSelectBg(false);
  RightWeapon->SetWeapon(0, *to, TabItemList::Upgrade_Weapon, false);
  RightWeapon->SetSelectBg(true);
  std::string each = LocalizationUI::GetUiText(LanguageEnum::UI_ETC_212);
  NeedLabel->setText(FormatText(each, row->UseArmsCount));
  ResultLabel->setText(FormatText(each, 1));
  return true;
}

bool QX_SynthesisPanel::ShowStones() {
  auto& stones = *SheetList::Inst->dic_Stone;
  auto* from = stones.TryGetValue(shown.itemIndex);
  // A stone carries its recipe in its own row, so there is no second table to ask. Nor is an entry
  // in the inventory required here, unlike for weapons.
  auto* to = from ? stones.TryGetValue(from->ResultID) : nullptr;
  if (!to) return false;
  recipe = {from->ID, to->ID, from->UseArmsCount, from->UseStoneCount};
  LeftStone->Set(from, TabItemList::Upgrade_WeaponConversion, false);
  LeftStone->SetSelectBg(false);
  RightStone->Set(to, TabItemList::Upgrade_WeaponConversion, false);
  RightStone->SetSelectBg(true);
  return true;
}

int QX_SynthesisPanel::Held(int item) const {
  return shown.itemType == ItemType::Weapon ? Account::Inst->weaponInven->GetHaveWeaponCount(item)
                                            : Account::Inst->stoneInven->GetHaveCount(item);
}

void QX_SynthesisPanel::Add(int item, int count) {
  if (shown.itemType == ItemType::Weapon)
    Account::Inst->weaponInven->AddWeaponInven(item, count, false, true);
  else
    Account::Inst->stoneInven->AddStoneInven(item, count, true);
}

// --- how many --------------------------------------------------------------------------------------------------------

void QX_SynthesisPanel::SetCount(int count) {
  syntheCount = count;
  RefreshUI();
}

void QX_SynthesisPanel::IncreaseSyntheCount() {
  // The divisor is kept at 1 or more in case the table gives no copies. With 11 held and 5 to a
  // merge the limit is 2, so a count of 2 stays.
  if (recipe && leftOriginCount / std::max(recipe->copies, 1) > syntheCount) SetCount(syntheCount + 1);
}
void QX_SynthesisPanel::DecreaseSyntheCount() {
  // Stops at 1. A count of 0 comes only from having too few copies for a single merge, or no
  // recipe.
  if (syntheCount >= 2) SetCount(syntheCount - 1);
}
void QX_SynthesisPanel::MaxSyntheCount() { SetCount(recipe ? leftOriginCount / std::max(recipe->copies, 1) : 0); }
void QX_SynthesisPanel::MinSyntheCount() { SetCount(recipe && leftOriginCount >= recipe->copies ? 1 : 0); }

// With a count of 0, cost is nothing, but the labels still show the copies and the price for one
// merge, so that the player sees what is needed. That is why they use at least 1 where cost uses
// syntheCount itself.
void QX_SynthesisPanel::RefreshUI() {
  Recipe one = recipe.value_or(Recipe{});
  cost = BigIntegerExtend(one.price) * syntheCount;
  bool isAffordable = Purse(REWARD_TYPE::STONE).CheckCost(cost);
  // With 11 held, 5 to a merge and a count of 2 this reads 11 (-10), and the right side with 3
  // held reads 3 (+2).
  LeftCount->setText(
      FormatText("{0} [FF3600](-{1})[-]", leftOriginCount, std::int64_t(one.copies) * std::max(syntheCount, 1)));
  RightCount->setText(syntheCount > 0 ? FormatText("{0} [02DE6F](+{1})[-]", rightOriginCount, syntheCount)
                                      : std::to_string(rightOriginCount));
  SyntheCountLabel->setText(std::to_string(std::max(syntheCount, 1)));
  MinusBtn->setColor(syntheCount > 1 ? lit : unlit);
  // The same test as in IncreaseSyntheCount; the two must change together, or the button would
  // look ready and do nothing.
  PlusBtn->setColor(leftOriginCount / std::max(one.copies, 1) > syntheCount ? lit : unlit);
  std::string price = (BigIntegerExtend(one.price) * std::max(syntheCount, 1)).ToDisplay();
  if (one.price > 0)
    ConfirmBtn->SetPrice(REWARD_TYPE::STONE, isAffordable ? price : fmt::format("[FF3600]{}[-]", price));
  else
    ConfirmBtn->SetText(LocalizationUI::GetUiText("UI_WEAPON_MERGE"));  // stones merge for nothing
  auto kind = shown.itemType == ItemType::Weapon ? REWARD_TYPE::WEAPON : REWARD_TYPE::CONVER_STONE;
  // Only one reason is shown: a short purse goes before missing copies.
  ConfirmBtn->EnableUnless(!isAffordable      ? LocalizationUI::GetUiText("UI_WEAPON_NO_STONES")
                           : syntheCount <= 0 ? FormatText(LocalizationUI::GetUiText("UI_LACKS_ONLY"),
                                                           QX_RewardItemView::GetItemName(kind, one.source))
                                              : "");
}

void QX_SynthesisPanel::Confirm() {
  // The purse is asked again because it may have changed since RefreshUI drew the button.
  if (!recipe || syntheCount < 1 || !Purse(REWARD_TYPE::STONE).CheckCost(cost)) return;
  // If 11 copies have become 4, at 5 to a merge, none of the 2 chosen merges is possible. Nothing
  // has been paid yet, so the panel just starts over with the present counts.
  if (Held(recipe->source) / std::max(recipe->copies, 1) < syntheCount) return Open();  // some have gone meanwhile
  Purse(REWARD_TYPE::STONE).Calculator(cost);
  // The check above keeps this within what is held: copies times count is at most the number
  // owned.
  Add(recipe->source, -recipe->copies * syntheCount);
  Add(recipe->result, syntheCount);
  if (shown.itemType == ItemType::Weapon) {
    GameEventSubject::SendGameEvent(GAMEINFO_UPGRADE_WEAPON, recipe->result);
    GameEventSubject::SendGameEvent(GAMEINFO_UPGRADE_WEAPON, recipe->source);
    GameEventSubject::SendGameEvent(GAMEINFO_SYNTHESIS_WEAPON);
  } else {
    GameEventSubject::SendGameEvent(GAMEINFO_CONVESTONE_SYNTHESIS);
  }
  SyntheEffect->play();
  PlayEffectSound(SoundEnum::UI_UPGRADE);
  // Resets recipe and reads the new counts, so the events that use recipe have to be sent before
  // it.
  Open();
}
