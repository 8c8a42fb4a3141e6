/*
 * Fills a scrolling shelf with cards for product ids, taking them from a pool that grows until the
 * component is destroyed. Each fill lays the grid out at once, then starts a routine that sizes
 * the cards and places them again a moment later.
 */
#include "game/shop/shelves/QX_ShopItemList.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/shop/purchases/ForPlayer.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_ShopItemList);

void QX_ShopItemList::SetShopItem(const std::vector<int>& itemList) {
  originItem->node().setActive(false);
  Account::Inst->shopBoxMap->CheckSeriesRefresh();
  auto& products = *Excel::SheetList::Inst->dic_ShopProduct->ShopInfo;
  std::size_t used = 0;
  for (int id : itemList) {
    auto* product = products.TryGetValue(Excel::ShopType::normalShop, id);
    if (!product || !IsForPlayer(*product)) continue;
    if (used == shopItemList.size())
      shopItemList.push_back(world().part<Templates>().copy(originItem->node(), &gridObj->node())->get<QX_ShopItem>());
    QX_ShopItem& card = *shopItemList[used++];
    card.node().setActive(true);
    card.SetHeight(ItemScrollView->height());
    card.SetItem(id);
  }
  // SetItem may switch its card off, so a shelf whose cards are all off counts as empty, as does
  // one with no card used.
  bool isEmpty = std::ranges::none_of(shopItemList.begin(), shopItemList.begin() + std::ptrdiff_t(used),
                                      [](auto& card) { return card->node().activeSelf(); });
  for (std::size_t i = used; i < shopItemList.size(); i++) shopItemList[i]->node().setActive(false);
  if (NothingHere) NothingHere->setActive(isEmpty);
  gridObj->arrange();
  // Refilling with the same ids in the same order keeps the player's scroll position.
  if (std::exchange(shown, itemList) != itemList) ItemScrollView->resetPosition();
  // An earlier pass that is still waiting is dropped, so one is pending at most.
  settling.stop();
  settling = start(ReSetPositionSoon());
}

Routine QX_ShopItemList::ReSetPositionSoon() {
  co_await seconds(0.1);
  ReSetPosition();
}

void QX_ShopItemList::ReSetPosition() {
  for (auto& card : shopItemList) card->SetHeight(ItemScrollView->height());
  gridObj->reposition();
}
