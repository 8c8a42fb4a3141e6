/*
 * Offers the box that was just opened once more and buys it at a press. The event tells which box
 * it was, Check finds the one to sell now and sets up the button, Offer starts a short wait, and
 * OnClick_Buy closes the panel and buys, after an ad if that is the price.
 */
#include "game/shop/shelves/QX_RewardReceive_MoreGotcha.h"

#include "engine/widgets/pointer/Pointer.h"
#include "game/account/Account.h"
#include "game/services/ads/ADManager.h"
#include "game/shop/purchases/ForPlayer.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"

REGISTER_COMPONENT(QX_RewardReceive_MoreGotcha);

using Excel::ShopInfo;
using Excel::ShopType;

/// The box that the shelf holds now: the one that was opened may have raised the level of all boxes.
static const ShopInfo* OfThisLevel(const ShopInfo* opened) {
  // This is the free IsForPlayer, not that of QX_ShopItem, which opens notices.
  if (!opened || opened->BoxLevel_Min == 0 || !Account::isSetInst() || IsForPlayer(*opened)) return opened;
  // The first box of the same shop, tab and name that is for the player takes over; without one
  // the opened box stays.
  for (const ShopInfo& other : *Excel::SheetList::Inst->dic_ShopProduct->ShopInfo)
    if (other.shopType == opened->shopType && other.Tab == opened->Tab && other.BoxLevel_Min > 0 &&
        std::string(other.Product_Name) == std::string(opened->Product_Name) && IsForPlayer(other))
      return &other;
  return opened;
}

void QX_RewardReceive_MoreGotcha::created() {
  buyConfirmBtn->SetEventDelegate([this] { OnClick_Buy(); });
}

void QX_RewardReceive_MoreGotcha::HandleGameEvent(GameEvent& ge) {
  shopType = ShopType(ge.ReadInt());
  buyItemIdx = ge.ReadInt();
  isUsed = false;
}

void QX_RewardReceive_MoreGotcha::Check() {
  auto* product =
      isUsed ? nullptr
             : Excel::SheetList::Inst->dic_ShopProduct->ShopInfo->TryGetValue(ShopType::normalShop, buyItemIdx);
  product = OfThisLevel(product);
  if (product) {
    // Kept so that a press buys the box that the button shows.
    buyItemIdx = product->ProductID;
    int period = 0;
    buyConfirmBtn->SetBuyBtn(*product, period, true);
    // Must follow SetBuyBtn, which writes the band itself.
    buyConfirmBtn->SetTopLabel(Excel::LanguageEnum::ShopRePurchase);
    buyType = QX_BuyItemBtn::GetBuyType(product->PriceType());
  }
  buyConfirmBtn->node().setActive(product && buyConfirmBtn->IsEnable());
  if (grid) grid->reposition();
}

void QX_RewardReceive_MoreGotcha::Offer() { offeredAt = world().time().real; }

/// Whoever has tapped his way through the cards at this place may do so once more before he sees that they are over.
void QX_RewardReceive_MoreGotcha::OnClick_Buy() {
  constexpr double toSeeIt = 1;
  if (isUsed || !Account::isSetInst() || world().part<engine::Pointer>().isHurried()) return;
  // Offered at 12.0, a press at 12.6 is ignored and one at 13.0 counts.
  if (world().time().real - offeredAt < toSeeIt) return;
  // Holds copies, since an ad may end after this component is gone or has been told of another
  // box.
  auto buy = [shop = shopType, product = buyItemIdx] {
    return Account::Inst->shopBoxMap->BuyItemRewardGet(shop, product).refusal.empty();
  };
  EndPanel();
  if (buyType == QX_BuyItemBtn::Advert)
    ADManager::ShowRewardAd(Excel::ADType::ShopBuyItem, buyItemIdx, [buy](bool isEarned) {
      if (isEarned && Account::Inst) buy();
    });
  else if (buy())
    isUsed = false;
}
