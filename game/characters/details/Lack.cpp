/*
 * Words the shortage of a currency, choosing one of two UI strings by whether the shop has more of
 * it. The caller's flag decides alone except for karma, where a normal shop product that passes
 * IsForPlayer must also hold a box with a karma row. A currency without a row in the rewards table
 * gives an empty text.
 */
#include "game/characters/details/Lack.h"

#include <algorithm>

#include "game/core/text/FormatText.h"
#include "game/shop/purchases/ForPlayer.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

bool HoldsKarma(int boxID) {
  const auto* rows = Excel::SheetList::Inst->dic_ArmsBox->GetBox(boxID);
  return rows &&
         std::ranges::any_of(*rows, [](auto* row) { return REWARD_TYPE(row->EventType) == REWARD_TYPE::KARMA; });
}

/// The shop has no flasks of it yet while the road is young.
bool IsKarmaSold() {
  return std::ranges::any_of(*Excel::SheetList::Inst->dic_ShopProduct->ShopInfo, [](const Excel::ShopInfo& product) {
    return product.shopType == Excel::ShopType::normalShop && IsForPlayer(product) &&
           std::ranges::any_of(product.ArmsBoxID, HoldsKarma);
  });
}

}  // namespace

std::string TextOfLack(REWARD_TYPE currency, bool shopHasMore) {
  // The shop is searched only when the flag is true, so the search can turn it off but never on.
  if (currency == REWARD_TYPE::KARMA) shopHasMore = shopHasMore && IsKarmaSold();
  auto* row = Excel::SheetList::Inst->dic_rewards->TryGetValue(int(currency));
  return row ? FormatText(LocalizationUI::GetUiText(shopHasMore ? "UI_LACKS" : "UI_LACKS_ONLY"), row->name.ToString())
             : "";
}
