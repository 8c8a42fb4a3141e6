/*
 * Runs a shop card for one weapon and holds the rules for the price of its next step. Init takes a
 * new weapon and either draws it at once or lets Turn swap the picture halfway through; both end
 * in SetUI, which uses weaponId. ShowPrice and IsOpenTo are static, so other pages can ask the
 * same questions without a card.
 */
#include "game/characters/weapons/transcendence/Item_TranscendenceShop.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/Lack.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(Item_TranscendenceShop);

void Item_TranscendenceShop::created() {
  TranscendBtn->SetEventDelegate([this] { OnClickBtn(); });
}

// A card hidden in the middle of a turn would otherwise keep its narrowed width.
void Item_TranscendenceShop::disabled() { node().setScale({1, 1, 1}); }

void Item_TranscendenceShop::Init(int weapon) {
  node().setActive(true);
  int before = std::exchange(weaponId, weapon);
  // The first weapon has nothing to turn away from, and the same one again is only a refresh, as
  // after the event that HandleGameEvent answers.
  if (before == 0 || before == weapon) return SetUI();
  // Two turns at once would both set the scale of this node.
  turning.stop();
  turning = start(Turn());
}

/// Like a playing card: what is new shows once the old one stands on its edge.
Routine Item_TranscendenceShop::Turn() {
  // Time for each half, so a turn takes 0.24 in all. At 0.03 into the first half the width is
  // 0.75, and at 0.03 into the second it is 0.25.
  constexpr float half = 0.12f;
  float time = 0;
  while (time < half) {
    node().setScale({1 - time / half, 1, 1});
    co_await nextFrame();
    time += TimeControl::CurrentDeltaTime;
  }
  SetUI();
  time = 0;
  while (time < half) {
    node().setScale({time / half, 1, 1});
    co_await nextFrame();
    time += TimeControl::CurrentDeltaTime;
  }
  node().setScale({1, 1, 1});
}

// A null weapon is one the player does not own: it shows the price of the first step on a disabled
// button. Of several reasons the first applies, in the order not owned, cannot pay, limit for the
// day.
void Item_TranscendenceShop::ShowPrice(ConfirmBtnControl& button, const Excel::Arms& row, const WeaponItem* weapon) {
  int level = weapon ? weapon->transcendenceLv : 0;
  auto [type, count] = Excel::SheetList::Inst->dic_ArmsTranscendence->GettypeAndCount(row.RealGrade, level);
  // Zero for both type and count means that no step is left at this level.
  if (type == 0 && count == 0) {
    button.SetText(Excel::LanguageEnum::LevelUpButtonText_MAX);  // and no reason
    return button.SetEnable(false);
  }
  button.SetPrice(REWARD_TYPE(type), std::to_string(count));
  bool canPay = Account::Inst->assets->Assets(REWARD_TYPE(type)).CheckCost(count);
  bool isAllowed = Account::Inst->weaponInven->transcendenceData.CanTranscendence(row.ID);
  button.EnableUnless(!weapon      ? LocalizationUI::GetUiText("UI_WEAPON_NOT_OWNED")
                      : !canPay    ? TextOfLack(REWARD_TYPE(type))
                      : !isAllowed ? LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY")
                                   : "");
}

bool Item_TranscendenceShop::IsOpenTo(int id) {
  WeaponInven& weapons = *Account::Inst->weaponInven;
  const WeaponItem* weapon = weapons.TryGetValue(id);
  if (!weapon || !weapon->ArmsData || !weapons.transcendenceData.CanTranscendence(id)) return false;
  auto [type, count] = Excel::SheetList::Inst->dic_ArmsTranscendence->GettypeAndCount(weapon->ArmsData->RealGrade,
                                                                                      weapon->transcendenceLv);
  // A count of 0 also covers a weapon with no step left, which therefore never counts as open.
  return count > 0 && Account::Inst->assets->Assets(REWARD_TYPE(type)).CheckCost(count);
}

void Item_TranscendenceShop::SetUI() {
  const Excel::Arms* row = nullptr;
  // Sets row through the reference and returns the owned weapon, or null. Without a row the card
  // hides; Init shows it again.
  WeaponItem* weapon = weaponInfo->SetWeaponInfo(weaponId, row);
  node().setActive(row);
  if (!row) return;
  ShowPrice(*TranscendBtn, *row, weapon);
  stars->Show(row->Star());
}

void Item_TranscendenceShop::OnClickBtn() {
  // The panel is only for owned weapons, so a press on any other does nothing.
  if (Account::Inst->weaponInven->ContainsKey(weaponId))
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_TranscendencePanel, {weaponId});
}
