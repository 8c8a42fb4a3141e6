/*
 * Shows one accessory with its level, bonus, chance and cost, and tries to raise its level when
 * pressed. SetSkillItem binds the row to a table entry and has to come before RefreshUIView, which
 * reads that entry without a test. A press runs Reinforce, which pays and draws; the outcome
 * chooses the effect, and then this row and, through the callback, the page are refreshed.
 */
#include "game/characters/details/accessories/QX_Game_AccessoryUpdate.h"

#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/details/Lack.h"
#include "game/characters/details/accessories/Item_Accessory.h"
#include "game/core/Game.h"
#include "game/core/MyExtensions.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_Game_AccessoryUpdate);

namespace {

AccessoryControl& Accessories() { return *Account::Inst->Accessory; }

}  // namespace

void QX_Game_AccessoryUpdate::created() {
  uIEvent->SetEventDelegate([this] { OnClick_Upgrade(); }, {});
}

void QX_Game_AccessoryUpdate::ChildUpdateAllInfo() {
  Upgrade->stop();
  FailUpgradeEff->stop();
  SetActive(false);
}

void QX_Game_AccessoryUpdate::SetSkillItem(const Excel::AccessoryList& row, std::function<void()> paid) {
  tableAccessory = &row;
  paidCallback = std::move(paid);
  // The row may have shown another accessory before, so effects still running from that one are
  // stopped.
  Upgrade->stop();
  FailUpgradeEff->stop();
  ani->play("ani.idle");
  LB_Title->setText(row.AcceName);
  LBSkillInfo->setText(row.AcceDesc);
  LBSkillType->setText(row.AcceEffDesc);
  MyExtensions::SetNewImg(*skillIcon, row.AcceAtlasName, row.AcceIcon);
  RefreshUIView();
}

void QX_Game_AccessoryUpdate::RefreshUIView() {
  const Excel::AccessoryList& row = *tableAccessory;
  int level = Accessories().GetLevel(row.ID), held = Accessories().GetHaveMoney(row.ReinforceCostValue);
  LB_Lv->setText(std::to_string(level));
  LB_Upgrade->setText(AccessoryBonusText(row.AccStatType, Accessories().GetBuffValue(row), false));
  // At the highest level the chance, the price and the reason are cleared, as they may remain from
  // before.
  if (level >= row.MaxLevel) {
    uIEvent->SetTopLabel("");
    uIEvent->SetIconText("", Say("LevelUpButtonText_MAX"));
    uIEvent->SetWhyNot("");
    return uIEvent->SetEnable(false);
  }
  // The rate is a fraction: 0.35 is shown as 35.0%.
  uIEvent->SetTopLabel(FormatText("{0} {1:F1}%", Say("ReinforcePer_01"), Accessories().GetUpgradeRate(row) * 100));
  auto* cost = Excel::SheetList::Inst->dic_AccessoryCost->TryGetValue(row.ReinforceCostValue);
  // Held before needed: "3/10" means that 7 are missing and the button is disabled.
  std::string price = fmt::format("{}/{}", held, row.ReinforceCostCount);
  if (cost)
    uIEvent->Btn().SetIconText(cost->ButtonIconPath, cost->ButtonIcon, price);
  else
    uIEvent->SetIconText("", price);
  uIEvent->SetRewardType(REWARD_TYPE::ACCESSORY_COST);
  uIEvent->SetWhyNot(TextOfLack(REWARD_TYPE::ACCESSORY_COST));
  uIEvent->SetEnable(held >= row.ReinforceCostCount);
}

QX_Game_AccessoryUpdate::Result QX_Game_AccessoryUpdate::Reinforce(const Excel::AccessoryList& row) {
  // Tested before anything is spent, so a refused press costs nothing.
  if (Accessories().GetLevel(row.ID) >= row.MaxLevel ||
      Accessories().GetHaveMoney(row.ReinforceCostValue) < row.ReinforceCostCount)
    return Result::nothing;
  // The cost is taken before the draw, so a failure is paid for too.
  Accessories().AddMoney(row.ReinforceCostValue, -row.ReinforceCostCount);
  float drawn = Game::World().random().looks.range(0.f, 1.f);
  // With a rate of 0.3, a draw of 0.25 succeeds and 0.31 fails. A draw of 0 counts as a failure,
  // so a rate of 0 can't succeed.
  if (drawn <= 0 || drawn > Accessories().GetUpgradeRate(row)) return Result::failure;
  Accessories().UpgradeLevel(row.ID, 1);
  return Result::success;
}

void QX_Game_AccessoryUpdate::OnClick_Upgrade() {
  if (!tableAccessory) return;
  Result result = Reinforce(*tableAccessory);
  if (result == Result::nothing) return;
  uIEvent->ViewEffect();
  if (result == Result::success) {
    Upgrade->play();
    if (auto* panel = node().findUp<BasePanel>()) panel->PlayEffectSound(SoundEnum::UI_UPGRADE);
    // Only a success changes a level, so only then are the stats worked out again.
    Account::Inst->ModifyStats();
  } else {
    ani->play("ani.accessory_fail", true);
    FailUpgradeEff->play();
  }
  RefreshUIView();
  // The callback is copied because refreshing could bind this row anew and replace paidCallback
  // while it runs. It is called after a failure too, as the stock has shrunk either way.
  if (auto paid = paidCallback) paid();
}
