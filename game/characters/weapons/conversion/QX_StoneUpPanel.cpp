/*
 * Shows the chosen exchange for a last look and carries it out on confirmation. InitChild copies
 * the slot values, draws both weapons and the cost, and enables the button if the player can pay.
 * OnClick_Confirm works the exchange out again, takes the diamonds, the old weapon and the stones,
 * and then reports the result by event. The exchange page also borrows ShowStones for its own
 * price.
 */
#include "game/characters/weapons/conversion/QX_StoneUpPanel.h"

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/Lack.h"
#include "game/characters/weapons/QX_Game_Weapon.h"
#include "game/characters/weapons/conversion/WeaponExchange.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_StoneUpPanel);

using Excel::LanguageEnum;

// Expects at least two labels, the first for the "before" weapon's stones; at() throws if one is
// missing. With 3 held and 5 needed the text is "[FF0000]3[FFFFFF]/5", so only a short count turns
// red.
void QX_StoneUpPanel::ShowStones(const WeaponExchange& exchange, const std::vector<Ref<Label>>& labels) {
  auto show = [](Label& label, int held, int needed) {
    label.setText(FormatText("{0}{1}[FFFFFF]/{2}", held < needed ? "[FF0000]" : "[FFFFFF]", held, needed));
  };
  show(*labels.at(0), exchange.HeldBefore(), exchange.before->UseStoneCount);
  show(*labels.at(1), exchange.HeldAfter(), exchange.after->UseStoneCount);
}

void QX_StoneUpPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  shown = data.Get<InitData>(0);
  auto& weapons = *Excel::SheetList::Inst->dic_Arms;
  auto *before = weapons.TryGetValue(shown.BeforWeaponIndex), *after = weapons.TryGetValue(shown.AfterWeaponIndex);
  // The weapon to be given up must still be in the inventory, while the other one only has to
  // exist in the table.
  if (!before || !after || Account::Inst->weaponInven->GetHaveWeaponCount(before->ID) < 1) return EndPanel();
  LeftWeapon->SetWeapon(shown.BeforCharIndex, *before, TabItemList::Upgrade_Weapon, false);
  LeftWeapon->SetSelectBg(false);
  RightWeapon->SetWeapon(shown.AfterCharIndex, *after, TabItemList::Upgrade_Weapon, false);
  RightWeapon->SetSelectBg(true);

  ConfirmBtn->SetTopLabel("");
  auto exchange = WeaponExchange::Of(before->ID, after->ID);
  if (!exchange) {
    // The empty delegate replaces one left from an earlier opening, so the button can't start an
    // exchange for this pair.
    ConfirmBtn->SetEventDelegate({});
    ConfirmBtn->SetPrice(REWARD_TYPE::DIAMOND, "-");
    return ConfirmBtn->SetEnable(false);
  }
  ShowStones(*exchange, CostLabel);
  MyExtensions::SetNewImg(*CostIcon.at(0), exchange->beforeStone->Atlas_Name, exchange->before->Stone_Icon);
  MyExtensions::SetNewImg(*CostIcon.at(1), exchange->afterStone->Atlas_Name, exchange->after->Stone_Icon);
  ConfirmBtn->SetEventDelegate([this] { OnClick_Confirm(); });
  ConfirmBtn->SetPrice(REWARD_TYPE::DIAMOND, std::to_string(exchange->diamonds));
  // Missing stones are reported before missing diamonds, so only one reason shows at a time. An
  // empty text leaves the button enabled.
  ConfirmBtn->EnableUnless(!exchange->HasStones()     ? LocalizationUI::GetUiText("UI_RED_IS_MISSING")
                           : !exchange->HasDiamonds() ? TextOfLack(REWARD_TYPE::DIAMOND)
                                                      : "");
}

void QX_StoneUpPanel::OnClick_Confirm() {
  // Worked out afresh instead of kept from InitChild, so that the checks use the state at the
  // moment of the click.
  auto exchange = WeaponExchange::Of(shown.BeforWeaponIndex, shown.AfterWeaponIndex);
  if (!exchange || exchange->diamonds == 0) return;
  if (!exchange->HasDiamonds()) {
    QX_NoticePanel::ViewPopupPanel(LocalizationUI::GetUiText(LanguageEnum::TribeText_085));
    return;
  }
  // The last of the checks. All of them must come before the first deduction, because nothing
  // below is rolled back.
  if (!exchange->HasStones() || !WeaponExchange::CanGiveUp(shown.BeforWeaponIndex)) return;
  Account& account = *Account::Inst;
  // Diamonds are passed as a positive amount, while the weapon and stone inventories below take
  // negative changes.
  account.assets->Assets(REWARD_TYPE::DIAMOND).Calculator(exchange->diamonds);
  account.weaponInven->AddWeaponInven(shown.BeforWeaponIndex, -1, false, true);
  // Both weapons cost stones, each its own kind and count from its table row.
  account.stoneInven->AddStoneInven(exchange->before->StoneID, -exchange->before->UseStoneCount, true);
  account.stoneInven->AddStoneInven(exchange->after->StoneID, -exchange->after->UseStoneCount, true);
  // Uses the exchange worked out above, so the log holds the same amounts that were just charged.
  Log(*exchange);
  QX_RewardGetPanel::ViewRewardPopup({{int(REWARD_TYPE::WEAPON), shown.AfterWeaponIndex, 1}}, "", "");
  // Sent after the stock has changed, since the exchange page and the stone list read the new
  // counts when they hear it.
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_CONVESTONE_RESULT_WEAPON);
  EndPanel();
}

/// For the support: nothing waits for it, and nothing reads it here.
void QX_StoneUpPanel::Log(const WeaponExchange& exchange) const {
  auto* manager = FirebaseManager::Inst.get();
  auto user = manager ? manager->User() : std::nullopt;
  // Without a manager or a user the entry is skipped, and the exchange stands all the same.
  if (!user) return;
  // Numbers are stored as text, so whoever reads the log has to parse them.
  auto text = [](int number) { return std::to_string(number); };
  manager->Cloud()
      .documents()
      .set(fmt::format("{}/WeaponConvert_Log/{}", *user, TimeControl::Secs()),
           {{"PriceDia", text(exchange.diamonds)},
            {"BeforStoneID", text(exchange.before->StoneID)},
            {"BeforStoneCnt", text(exchange.before->UseStoneCount)},
            {"BeforWeapon", text(shown.BeforWeaponIndex)},
            {"AfterStoneID", text(exchange.after->StoneID)},
            {"AfterStoneCnt", text(exchange.after->UseStoneCount)},
            {"AfterWeapon", text(shown.AfterWeaponIndex)}})
      .forget();
}
