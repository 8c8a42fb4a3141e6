#include "game/characters/team/LevelUpPrice.h"

#include <limits>

#include "game/account/Account.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/LevelLimits.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

namespace {

/// A level, with the discount of the account. The discount is cut level by level, not once for the sum.
BigIntegerExtend CostOf(const Excel::CharLvUp& row, const BigIntegerExtend& discount) {
  return discount > 0 ? row.needGold * (BigIntegerExtend(1) - discount) : row.needGold;
}

/// `gold`: the levels beyond it are left out; none counts as covered.
LevelUpPrice Walk(int from, int most, const BigIntegerExtend* gold) {
  LevelUpPrice price;
  const SheetList& sheets = *SheetList::Inst;
  const BigIntegerExtend discount = Account::Inst->AccountState[App::Enum::STATS::AC_LEVELUP_GOLD_DECREASE];
  for (; price.levels < most; price.levels++) {
    int level = from + price.levels;
    auto* row = sheets.dic_CharLvUp->TryGetValue(level);
    bool isLocked = row && sheets.dic_LvUpLimit->IsLockLevel(level);
    if (!row || isLocked) {
      // At the last of all steps there is nothing to wait for.
      bool isHeld = isLocked && !sheets.dic_LvUpLimit->IsLastLevel(level) && WhoIsBehindInLevel(level);
      if (!price.levels) price.end = isHeld ? LevelUpPrice::End::lock : LevelUpPrice::End::max;
      return price;
    }
    BigIntegerExtend cost = CostOf(*row, discount);
    if (gold && price.cost + cost > *gold) {
      if (!price.levels) price.cost = cost;
      return price;
    }
    price.cost = price.cost + cost;
  }
  return price;
}

}  // namespace

LevelUpPrice LevelUpPrice::Of(int from, Steps steps, const BigIntegerExtend& gold) {
  switch (steps) {
    case Steps::Level: {
      float count = SheetList::Inst->dic_CONST->LevelCountValue;
      int most = int(count);
      return Walk(from, float(most) < count ? most + 1 : most, &gold);
    }
    case Steps::Max:
      return Walk(from, std::numeric_limits<int>::max(), &gold);
    default:
      return Walk(from, 1, nullptr);
  }
}

LevelUpPrice LevelUpPrice::UpTo(int from, int to, const BigIntegerExtend& most) { return Walk(from, to - from, &most); }
