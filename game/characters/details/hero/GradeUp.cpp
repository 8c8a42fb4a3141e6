/*
 * Works out what a hero's next grade costs and carries out the purchase. Of is the one source of
 * the price, for showing and for buying alike.
 */
#include "game/characters/details/hero/GradeUp.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/Character.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

GradeUp GradeUp::Of(const Character& hero) {
  auto* row = SheetList::Inst->dic_Reborn->TryGetValue(hero.OriginGrade + 1);
  if (!row) return {};
  if (SheetList::Inst->dic_LvUpLimit->IsLockGrade(hero)) return {End::lock, -1};
  BigIntegerExtend less = Account::Inst->AccountState[App::Enum::STATS::AC_GRADEUP_KARMA_DECREASE];
  // The decrease is a fraction: 0.25 turns a cost of 400 into 300. Zero or less leaves the cost as
  // it is.
  return {End::price, less.isSigned() > 0 ? row->Cost * (1 - less) : row->Cost};
}

bool GradeUp::IsCovered() const {
  return end == End::price && Account::Inst->assets->Assets(REWARD_TYPE::KARMA).CheckCost(cost);
}

bool GradeUp::Buy(Character& hero) {
  // Taken before the raise, since afterwards Of would give the price of the grade after that.
  GradeUp next = Of(hero);
  if (!next.IsCovered()) return false;
  hero.UpdateChracterGrade();
  Account::Inst->assets->Assets(REWARD_TYPE::KARMA).Calculator(next.cost);
  return true;
}
