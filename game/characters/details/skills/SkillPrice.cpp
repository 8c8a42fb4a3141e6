/*
 * Turns a skill and its level into the price of the next level, then answers whether the wallet
 * covers it and takes it. Both forms of Of mark the end of the way with a cost of -1, which
 * IsCovered refuses. Pay checks nothing itself, so ask IsCovered first.
 */
#include "game/characters/details/skills/SkillPrice.h"

#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

namespace {

// No cost in the table becomes -1, the mark of the last level. The decrease is a fraction and
// touches karma alone: 0.2 turns 1000 karma into 800.
BigIntegerExtend WithDiscount(std::optional<BigIntegerExtend> cost, REWARD_TYPE currency) {
  if (!cost) return -1;
  BigIntegerExtend less = Account::Inst->AccountState[App::Enum::STATS::AC_SKILLUP_KARMA_DECREASE];
  return currency == REWARD_TYPE::KARMA && less.isSigned() > 0 ? *cost * (1 - less) : *cost;
}

}  // namespace

SkillPrice SkillPrice::Of(const Excel::Active& skill, int level) {
  constexpr int byOwnTable = 2;
  if (skill.Price_Type != byOwnTable) {
    auto cost = SheetList::Inst->dic_SkillLvUp->GetCost(skill, level);
    return {REWARD_TYPE::KARMA, 0, WithDiscount(cost, REWARD_TYPE::KARMA)};
  }
  auto& steps = *SheetList::Inst->dic_ActiveSkillLvUp;
  if (auto next = steps.TryGetCost(skill.Price_Group, level)) return {next->Type(), 0, next->count};
  // Only the currency of the earliest paid step is taken; the cost stays -1. At level 1 or below
  // nothing is searched, and the default price also means no further level.
  for (int before = 1; before < level; before++)  // at the end of the way it still shows what was paid with
    if (auto paid = steps.TryGetCost(skill.Price_Group, before)) return {paid->Type(), 0, -1};
  return {};
}

SkillPrice SkillPrice::Of(const Excel::Passive& skill, int level) {
  auto currency = REWARD_TYPE(skill.UpgradePriceType);
  return {currency, skill.UpgradePriceValue,
          WithDiscount(SheetList::Inst->dic_SkillLvUp->GetCost(skill, level), currency)};
}

bool SkillPrice::IsCovered() const {
  if (IsMax()) return false;
  if (currency == REWARD_TYPE::ACCESSORY_COST) return cost <= Account::Inst->Accessory->GetHaveMoney(material);
  return Account::Inst->assets->Assets(currency).CheckCost(cost);
}

// Needs a price that has a further level: a cost of -1 would add one accessory material here.
void SkillPrice::Pay() const {
  if (currency == REWARD_TYPE::ACCESSORY_COST)
    Account::Inst->Accessory->AddMoney(material, -cost.ToInt());
  else
    Account::Inst->assets->Assets(currency).Calculator(cost);
}
