/*
 * Joins one kind's boosts to the position that the player has chosen among them. The position
 * comes from the parent map on construction, and Choose writes each later change back to it.
 */
#include "game/shop/ShopList.h"

#include <algorithm>

#include "game/battle/BattleRules.h"
#include "game/core/GameManager.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/tables/sheets/SheetList.h"

ShopList::ShopList(AccountShopMap& parent, ShopBuff::Status kind)
    : Parent(parent), _T(kind), _LI(parent.GetBuffOnOff(kind)) {}

bool ShopList::BuffOnOff() const {
  if (_T != ShopBuff::TIME_SCALE && BattleRules::Now().boosts == Boosts::speed) return false;
  return _LI >= 0 && _LI < Count();
}

int ShopList::CurrentIndex() const { return _LI >= 0 && _LI < Count() ? Current().Index : -1; }

const Excel::ShopBuff* ShopList::TryGetValue() const {
  auto& table = *Excel::SheetList::Inst->dic_ShopBuff;
  if (auto* row = table.TryGetValue(CurrentIndex())) return row;
  for (const ShopBuff* buff : shopList)
    if (auto* row = table.TryGetValue(buff->Index)) return row;
  return nullptr;
}

void ShopList::SortList() {
  // With three boosts, position 3 becomes 2. With none, position 0 becomes -1, which counts as
  // switched off.
  if (_LI >= Count()) Choose(Count() - 1);
  std::ranges::sort(shopList, std::greater(), &ShopBuff::Index);
}

void ShopList::Choose(int position) {
  _LI = position;
  Parent.SetBuffOnOff(_T, position);
}
