#include "game/shop/points/QX_ShopVIPTable.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_ShopVIPTable);

using enum TabItemList;

void QX_ShopVIPTable::HandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  TabItemList tab{ge.ReadInt()};
  auto& products = Excel::SheetList::Inst->dic_ShopProduct->ShopInfo->GetVipTabList(tab);
  if (tab == lastSelectTab || products.empty()) return;  // also a tab of the screen below
  lastSelectTab = tab;
  switch (tab) {
    case Vip_Costume:
    case Guild_Shop_Costume:
    case InfinityDG_Shop_Costume:
    case Raid_Shop_Costume_1st:
    case Raid_Shop_Costume_2nd:
    case Raid_Shop_Costume_3rd:
      defaultTable->setActive(false);
      costumeTable->node().setActive(true);
      costumeTable->SetImage(tab);
      return costumeTable->Initialize(products.front());
    case Gacha:
      return ShowCards(tab, blue);
    case Guild_Shop_Item:
    case InfinityDG_Shop_Item:
      GridView->order = Order::letters;
      ShowCards(tab, yellow);
      return ReSetPosition();
    default:
      return ShowCards(tab, purple);
  }
}

void QX_ShopVIPTable::ShowCards(TabItemList tab, Color background) {
  bgSprite->setColor(background);
  costumeTable->node().setActive(false);
  defaultTable->setActive(true);
  SetShopItem(Excel::SheetList::Inst->dic_ShopProduct->ShopInfo->GetVipTabList(tab));
}

void QX_ShopVIPTable::SetShopItem(const Excel::ShopInfoList::Products& list) {
  Origin->node().setActive(false);
  ShopBoxMap& purchases = *Account::Inst->shopBoxMap;
  purchases.CheckSeriesRefresh();
  std::size_t used = 0;
  for (auto* product : list) {
    if (!purchases.IsOnTurn(*product)) continue;
    if (used == itemLists.size())
      itemLists.push_back(world().part<Templates>().copy(Origin->node(), &GridView->node())->get<QX_ShopItemVIP>());
    QX_ShopItemVIP& card = *itemLists[used++];
    card.node().setActive(true);
    card.UpdateAllInfo();
    card.SetItem(product);
  }
  for (std::size_t i = used; i < itemLists.size(); i++) itemLists[i]->node().setActive(false);
  if (seller) seller->setActive(used <= 4);
  float size = used <= 2 ? 1.25f : 1;  // two goods need not look lost on a shelf for four
  GridView->node().setScale({size, size, 1});
  ReSetPosition();
  settling.stop();
  settling = start(ReSetPositionSoon());
}

void QX_ShopVIPTable::ReSetPosition() {
  GridView->reposition();
  ScrollPanel->resetPosition();
}

Routine QX_ShopVIPTable::ReSetPositionSoon() {
  co_await seconds(0.1);
  ReSetPosition();
}
