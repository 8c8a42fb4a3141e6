/*
 * Fills the tabs of the boost shop with cards and keeps their buttons and turbo levels up to date.
 * SortProducts() groups the sheet's products by tab; InitChild() picks a tab and sends
 * GAMEINFO_TAP, and ChildHandleGameEvent() answers that event with ShowTab(). The cards are pooled
 * in CreatePanelItem and serve both grids. After a purchase a card has its parent refresh all
 * cards or, for the turbo, sends the tab event again.
 */
#include "game/shop/buffs/QX_BuffPanel.h"

#include <algorithm>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/quests/guide/GuideMove.h"
#include "game/shop/buffs/TurboFactors.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/shelves/ProductLooks.h"
#include "game/shop/shelves/QX_ShopItem.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/stage/tutorial/pointers/TutorialMagnet.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_BuffPanel);
REGISTER_COMPONENT(QX_BuffPanelItem);

using Excel::LanguageEnum;
using Excel::ShopInfo;
using enum TabItemList;

// --- a boost ---------------------------------------------------------------------------------------------------------

void QX_BuffPanelItem::created() {
  confirmBtn->SetEventDelegate([this] { OnClick_Buy(); });
}

void QX_BuffPanelItem::RefreshBtn() {
  // A pooled card may be hidden or not yet filled; table is null until the first SetItemObj().
  if (active() && table) SetItemObj(*table, LastSelectTab);
}

void QX_BuffPanelItem::SetItemObj(const ShopInfo& product, TabItemList tab) {
  // Kept for RefreshBtn() and OnClick_Buy(). The pointer leads to the product given, which has to
  // outlive its use by the card.
  table = &product, LastSelectTab = tab;
  int period = 0;
  // Comes before all else that touches the button: the looks for the highest level and for a boost
  // owned for ever are put over what it sets.
  bool hides = confirmBtn->SetBuyBtn(product, period, true);
  if (hides && QX_ShopItem::IsHidden(product.ProductHideCondition, hides, period)) return node().setActive(false);
  MyExtensions::SetNewImg(*PriceIcon, product.Product_Icon_Atlas, product.Product_Icon);
  PriceLabel->setText(product.Product_Name);
  PriceDescription->setAlign(product.TurboShopCheck == 1 ? Place::centre : Place::left);
  if (product.TurboShopCheck == 1) {
    // At the highest level the button is finished; below it the check for ownership still follows.
    if (ShowTurboLevel()) return;
  } else {
    PriceDescription->setText(product.Description);
  }
  if (!ProductLooks::IsOwnedForEver(product)) return;
  confirmBtn->SetIconText("Icon_AutoInfinity", "");
  confirmBtn->EnableUnless(LocalizationUI::GetUiText("Boost_ForEver"));
}

/// Answers whether it is the highest one.
bool QX_BuffPanelItem::ShowTurboLevel() {
  auto* bought = Account::Inst->shopBoxMap->TryGetValue(table->ProductID);
  PriceDescription->setText(
      FormatText(table->Description.ToString(), bought ? bought->count : 0, table->ConditionLimit));
  // With a limit of 5, three bought show 3 and 5 and leave the button alone, while five bought
  // turn it to MAX and disable it. Never bought counts as 0.
  if (!bought || bought->count < table->ConditionLimit) return false;
  confirmBtn->SetIconText("", LocalizationUI::GetUiText(LanguageEnum::LevelUpButtonText_MAX));
  confirmBtn->SetEnable(false);
  return true;
}

/// The turbo changes what its tab offers, so that is made anew.
void QX_BuffPanelItem::OnClick_Buy() {
  if (!table) return;
  bool isTurbo = LastSelectTab == BUFFSHOP_TURBOMODE;
  UI_PANEL panel = isTurbo && Account::Inst->turboMode->IsUnlimited() ? UI_PANEL::QX_BuyTurboInfoPanel
                                                                      : UI_PANEL::QX_BuyItemInfoPanel;
  BasePanel* opened = UICtrl::Inst->ShowPanel(panel, {table->ProductID, int(Excel::ShopType::BuffShop)});
  if (!opened) return;
  // Holds its own tab and shop, because the card may show another product by the time the panel
  // closes. The shop is tested before use, as it may be gone by then.
  opened->onFinshed = [shop = ParentPanel, isTurbo, tab = LastSelectTab] {
    if (isTurbo)
      GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(tab));
    else if (shop)
      shop->RefresetBuffItem();
  };
}

// --- the shop --------------------------------------------------------------------------------------------------------

void QX_BuffPanel::SortProducts() {
  for (const ShopInfo& product : *Excel::SheetList::Inst->dic_ShopProduct->ShopInfo)
    if (product.shopType == Excel::ShopType::BuffShop && product.Tab != BUFFSHOP_SCRAP)
      TapItemList[product.Tab].push_back(&product);
  // Equal Sorting is settled by ProductID: (2, 105) comes before (2, 110), and both before (3,
  // 101).
  for (auto& [tab, products] : TapItemList)
    std::ranges::sort(products, {}, [](auto* product) { return std::pair(product->Sorting, product->ProductID); });
}

void QX_BuffPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  originItem->node().setActive(false);
  if (TapItemList.empty()) SortProducts();
  LastSelectTab = BUFFSHOP_DIAMOND;
  // A tab that has no products here leaves the diamond tab chosen.
  if (auto wanted = data.Get<TabItemList>(0); TapItemList.contains(wanted)) LastSelectTab = wanted;
  // Flag and tab must both be set before the event below, because ShowTab() reads them and then
  // clears the flag.
  isTutorialFlag = data.Get<bool>(1);
  QX_Game_TabList::Tabs keyArray;
  for (auto& [tab, products] : TapItemList) keyArray.push_back(tab);
  TabList->SetNewTapList(keyArray);
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(LastSelectTab));
  TellGuide(GuideMove::Turbo);
}

void QX_BuffPanel::ChildHandleGameEvent(GameEvent& ge) {
  TabItemList tab{ge.ReadInt()};
  // Keeps unknown tabs out of ShowTab(), where operator[] would add an empty entry for them.
  if (!TapItemList.contains(tab)) return;
  LastSelectTab = tab;
  ShowTab();
}

void QX_BuffPanel::ShowTab() {
  bool isTurboTab = LastSelectTab == BUFFSHOP_TURBOMODE, isUnlimited = Account::Inst->turboMode->IsUnlimited();
  if (isTurboTab)
    LBSkillInfo->setText(isUnlimited ? FormatText(LocalizationUI::GetUiText(LanguageEnum::TurboMode_Shop_Desc_002),
                                                  TurboFactors::Faster(), TurboFactors::Of(ShopBuff::GOLD_GET_INCREASE),
                                                  TurboFactors::Of(ShopBuff::SOUL_GET_INCREASE))
                                     : LocalizationUI::GetUiText(LanguageEnum::TurboMode_Shop_Desc));
  Node& grid = isTurboTab ? TurboModeGrid->node() : gridItem->node();
  std::size_t used = 0;
  for (auto* product : TapItemList[LastSelectTab]) {
    constexpr int withoutTurbo = 0, withTurbo = 1;
    // On the turbo tab a product with TurboShopCheck 0 shows until the turbo is unlimited, one
    // with 1 only from then on.
    if (isTurboTab && product->TurboShopCheck == (isUnlimited ? withoutTurbo : withTurbo)) continue;
    if (used == CreatePanelItem.size()) {
      Node& made = *world().part<Templates>().copy(originItem->node(), &grid);
      made.rename(fmt::format("{}_{:03}", originItem->node().name(), used));
      CreatePanelItem.push_back(made.get<QX_BuffPanelItem>());
      CreatePanelItem.back()->SetParent(*this);
    }
    QX_BuffPanelItem& card = *CreatePanelItem[used];
    // A reused card may still hang in the other tab's grid, since one pool serves both.
    card.node().setParent(&grid);
    card.node().setIndex(used++);  // those who come from the other tab's grid stand behind the rest
    card.node().setActive(true);
    card.SetItemObj(*product, LastSelectTab);
    TutorialMagnet::Mark(card.node(), *this, isTutorialFlag ? fmt::format("BuffShop_{}", product->ProductID) : "");
  }
  for (std::size_t i = used; i < CreatePanelItem.size(); i++) CreatePanelItem[i]->node().setActive(false);
  // The tutorial's marks are for the first tab shown; a later switch goes without them.
  isTutorialFlag = false;
  ResetPosition();
  // Quick switching between tabs thus leaves one delayed reset, not one for each switch.
  settling.stop();
  settling = start(ResetPositionSoon());
}

void QX_BuffPanel::RefresetBuffItem() {
  for (auto& card : CreatePanelItem) card->RefreshBtn();
}

void QX_BuffPanel::ResetPosition() {
  bool isTurboTab = LastSelectTab == BUFFSHOP_TURBOMODE;
  NormalMode->setActive(!isTurboTab);
  TurboModeParent->setActive(isTurboTab);
  (isTurboTab ? TurboModeGrid : gridItem)->reposition();
  (isTurboTab ? TurboModeScroll : scrollView)->resetPosition();
}

/// Once more when the cards have measured themselves.
Routine QX_BuffPanel::ResetPositionSoon() {
  co_await seconds(0.1);
  ResetPosition();
}
