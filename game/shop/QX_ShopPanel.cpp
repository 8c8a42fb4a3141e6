/*
 * Keeps tabs, categories and product cards in step with the selection in LastSelectTab and
 * LastSelectLeftTap. InitChild settles the tab and sends GAMEINFO_TAP, which comes back through
 * ChildHandleGameEvent like any other tap and leads to SetLeftTapList and then ShowProducts. This
 * order matters, since SetLeftTapList replaces a category that has nothing left for the player,
 * and ShowProducts reads the result. A new UTC day takes the same way from update.
 */
#include "game/shop/QX_ShopPanel.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/guide/GuideMove.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/purchases/ForPlayer.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_ShopPanel);

using enum GameEventType;

namespace {

const Excel::ShopInfoList& Products() { return *Excel::SheetList::Inst->dic_ShopProduct->ShopInfo; }

// Categories in which something stands for the player, and tabs with such a category: goods of a mode come with it.
std::vector<ShopLeftTap> CategoriesOf(TabItemList tab) {
  auto categories = Products().GetLeftTapList(tab);
  // none_of also holds for an empty list, so a category without products goes too. Each listed id
  // must have a row in normalShop, because the lookup is used unchecked.
  std::erase_if(categories, [&](ShopLeftTap category) {
    return std::ranges::none_of(Products().GetProductList(tab, category), [](int id) {
      return IsForPlayer(*Products().TryGetValue(Excel::ShopType::normalShop, id));
    });
  });
  return categories;
}
std::vector<TabItemList> TabsForPlayer() {
  auto tabs = Products().ProductList();
  std::erase_if(tabs, [](TabItemList tab) { return CategoriesOf(tab).empty(); });
  return tabs;
}

// The badges below are built at program start and may ask before an account is loaded, hence the
// check in front.
bool HasGifts(TabItemList tab) { return Account::isSetInst() && Account::Inst->shopBoxMap->GiftsToTake(tab) > 0; }
const QX_Game_TabItem::Badge gifts(TabItemList::Shop_Package, [] { return HasGifts(TabItemList::Shop_Package); });
const QX_Game_TabItem::Badge arenaGifts(TabItemList::Shop_Pvp, [] { return HasGifts(TabItemList::Shop_Pvp); });

}  // namespace

QX_ShopPanel::QX_ShopPanel() {
  EventTypeList = {GAMEINFO_TAP, SHOP_TAP_LEFT, RefreshMileageTap, ParticleSystemControl};
}

void QX_ShopPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  auto tabs = TabsForPlayer();
  if (tabs.empty()) return;
  // Runs at the first opening that has tabs; later ones keep LastSelectTab as it was left.
  // ChooseTab comes after it, so a tab in data wins over the default.
  if (!std::exchange(FirstCall, true)) {
    priceAssetList->AddReward(Products().assetList);
    LastSelectTab = tabs[0];
  }
  ChooseTab(data);

  // Prices that follow the player's gold hold until he comes again.
  PriceAsset& reference = Account::Inst->assets->Assets(REWARD_TYPE::BLACKTICKET_GOLD_PRICE);
  // AddCost adds to the balance, so the old value is taken off first: with 500 from the last visit
  // and 800 gold now, 500 - 500 + 800 leaves 800.
  reference.AddCost(-reference.Value(), true);
  reference.AddCost(Account::Inst->assets->Assets(REWARD_TYPE::GOLD).Value(), true);

  // The list must know its tabs before the event goes out, as ChildHandleGameEvent ignores a tab
  // that it does not contain.
  tabList->SetNewTapList(tabs);
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(LastSelectTab));
  start(SendTabAgain());
  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_027, 1, 0);
  TellGuide(GuideMove::Shop);
}

void QX_ShopPanel::ChooseTab(const PanelData& data) {
  auto wanted = [&](std::size_t index) {  // a number, or its text
    std::string text = data.Get<std::string>(index);
    return text.empty() ? std::to_string(data.Get<int>(index)) : text;
  };
  if (data.Count() == 0) return;
  TabItemList tab = Excel::ShopInfo::GetTab(wanted(0));
  auto tabs = TabsForPlayer();
  // A tab with nothing for this player is passed over, together with its category, and the last
  // selection stays.
  if (std::ranges::find(tabs, tab) == tabs.end()) return;
  LastSelectTab = tab;
  // atoi gives 0 for text that is no number, and 0 leaves the stored category alone. Whether the
  // category exists is settled later, in SetLeftTapList.
  if (int category = data.Count() > 1 ? std::atoi(wanted(1).c_str()) : 0)
    LastSelectLeftTap[tab] = ShopLeftTap(category);
}

/// What has measured itself meanwhile is laid out once more.
Routine QX_ShopPanel::SendTabAgain() {
  for (int times = 0; times < 2; times++) {
    co_await nextFrame();
    GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(LastSelectTab));
  }
}

void QX_ShopPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == ParticleSystemControl) {
    bool on = ge.ReadBool();
    for (auto& effect : particles) effect->setActive(on);
    return;
  }
  if (ge == RefreshMileageTap) {  // boxes of a new level take the place of the old ones
    if (IsOpen() && Account::isSetInst()) ShowProducts();
    return;
  }
  // Only the two tap events get this far, and both carry a number: a category for the current tab,
  // or a tab.
  int chosen = ge.ReadInt();
  if (ge == SHOP_TAP_LEFT)
    LastSelectLeftTap[LastSelectTab] = ShopLeftTap(chosen);
  else if (tabList->isContainsTap(TabItemList(chosen)))
    SetLeftTapList(TabItemList(chosen));
  ShowProducts();
}

/// Prices fall back, limits return and offers change at midnight, also before somebody's eyes.
void QX_ShopPanel::update() {
  // ShowProducts stores the new date in day, so this passes once for each change of date.
  if (!IsOpen() || !Account::isSetInst() || day == TimeControl::UTCNOW().Date()) return;
  GameEventSubject::SendGameEvent(REFRESH_SHOP_ITEM);
  SetLeftTapList(LastSelectTab);
  ShowProducts();
}

void QX_ShopPanel::ShowProducts() {
  day = TimeControl::UTCNOW().Date();
  auto* category = LastSelectLeftTap.TryGetValue(LastSelectTab);
  shopItemList->SetShopItem(Products().GetProductList(LastSelectTab, category ? *category : ShopLeftTap{}));
}

void QX_ShopPanel::SetLeftTapList(TabItemList tab) {
  LastSelectTab = tab;
  originItem->node().setActive(false);
  auto categories = CategoriesOf(tab);
  auto* chosen = LastSelectLeftTap.TryGetValue(tab);
  // A stored category stays as long as it has goods for the player; otherwise the smallest takes
  // its place. With 4 stored and 3, 5 and 2 on offer, 2 is chosen.
  if (!categories.empty() && (!chosen || std::ranges::find(categories, *chosen) == categories.end()))
    LastSelectLeftTap[tab] = *std::ranges::min_element(categories);
  // Buttons are reused from tab to tab. With 5 copies and 3 categories, the last two are hidden
  // below; with 6 categories one more copy is made.
  for (std::size_t i = 0; i < categories.size(); i++) {
    if (i == copyObjList.size()) {
      copyObjList.push_back(
          world().part<Templates>().copy(originItem->node(), &LeftGrid->node())->get<QX_ShopLeftTap>());
      UpdateEventHandler(*copyObjList[i]);
    }
    copyObjList[i]->SetTap(tab, categories[i], categories[i] == LastSelectLeftTap[tab]);
  }
  for (std::size_t i = categories.size(); i < copyObjList.size(); i++) copyObjList[i]->node().setActive(false);
  if (mileageBanner) mileageBanner->SetShopBanner(tab, LastSelectLeftTap[tab]);
  LeftGrid->arrange();
  LeftScrollView->resetPosition();
}

void QX_ShopPanel::OnClickVIPShop() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_VIPShop); }
