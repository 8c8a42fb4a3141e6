/*
 * Works out what a reroll costs, checks it against the player's assets, pays it and shows it.
 * AbilityPrice::Of builds a map from currency to count, and Missing, Pay and the view all walk
 * that map. AbilityPriceView fills its lines from it in order, and Twinkle then plays effects on
 * the lines that Show left active.
 */
#include "game/characters/details/abilities/AbilityPrice.h"

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(AbilityPriceView);

using Excel::SheetList;

bool IsReached(const Excel::AbilitySlotUnlock& slot) {
  // The stage has to be strictly beyond the condition: 100 is met from 101 on.
  return slot.Slotunlock_Condition < Account::Inst->loopStageNum->MaxClearStage;
}

AbilityPrice AbilityPrice::Of(const std::vector<int>& keptGrades) {
  constexpr int dice = int(REWARD_TYPE::DICE_COIN);
  AbilityPrice price;
  if (keptGrades.empty()) {
    price.dicTotalPrice[dice] = 1;
    return price;
  }
  const SheetList& sheets = *SheetList::Inst;
  for (int grade : keptGrades)
    for (auto& row : sheets.dic_AbilityGradePrice->Values()) {
      if (row.AbilityGrade != grade) continue;
      // The shorter of the two lists sets the end, and a type of 0 is passed over. The same
      // currency from several kept grades adds up.
      for (std::size_t i = 0; i < row.AbilitayGradeprice_type.size() && i < row.AbilitayGradeprice_Count.size(); i++)
        if (int type = row.AbilitayGradeprice_type[i]) price.dicTotalPrice[type] += row.AbilitayGradeprice_Count[i];
      break;
    }
  float value = 1;
  bool multiplies = true;
  for (auto& row : sheets.dic_AbilityLockPrice->Values())
    if (row.lockability_Count == int(keptGrades.size())) {
      value = row.Upgrade_Value, multiplies = row.contains != 0;
      break;
    }
  // The fraction is cut before the one is added: 3 dice coins at a factor of 1.5 make 4.5, cut to
  // 4, then 5. Without a matching lock row the factor is 1.
  for (auto& [type, count] : price.dicTotalPrice)
    count = int(multiplies ? value * float(count) : value + float(count)) + (type == dice);
  return price;
}

REWARD_TYPE AbilityPrice::Missing() const {
  for (auto& [type, count] : dicTotalPrice)
    if (!Account::Inst->assets->Assets(REWARD_TYPE(type)).CheckCost(count)) return REWARD_TYPE(type);
  return REWARD_TYPE::NONE;
}

void AbilityPrice::Pay() const {
  // Nothing is checked here, so IsCovered has to come first, as in OnClick_Confirm.
  for (auto& [type, count] : dicTotalPrice) Account::Inst->assets->Assets(REWARD_TYPE(type)).Calculator(count);
}

// --- how it looks ----------------------------------------------------------------------------------------------------

void AbilityPriceView::Show(const AbilityPrice& price) {
  std::size_t next = 0;
  for (auto& [type, count] : price.dicTotalPrice) {
    auto* row = SheetList::Inst->dic_rewards->TryGetValue(type);
    // A currency without a reward row takes no line, and currencies beyond the last line are left
    // out.
    if (!row || next == PriceLine.size()) continue;
    bool isCovered = Account::Inst->assets->Assets(REWARD_TYPE(type)).CheckCost(count);
    PriceLine[next]->setActive(true);
    MyExtensions::SetNewImg(*PriceSpriteList[next], *row);
    PriceLabelList[next++]->setText(fmt::format("{}{}", isCovered ? "[FFFFFF]" : "[FF0000]", count));
  }
  for (; next < PriceLine.size(); next++) PriceLine[next]->setActive(false);
  PriceGrid->reposition();
}

void AbilityPriceView::Twinkle() {
  for (std::size_t i = 0; i < FS_EffectTwinkle.size(); i++)
    if (PriceLine[i]->activeSelf()) FS_EffectTwinkle[i]->play();
}
