/*
 * Drives one category tab. A click does not select the tab directly: it sends the category's
 * number as an event, and each tab that receives it compares the number with its own category,
 * which selects one and releases the others. A refresh event works out the dot and the visibility
 * again from the products. SetTap has to come first, because it stores the page and category by
 * which those products are found.
 */
#include "game/shop/shelves/QX_ShopLeftTap.h"

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/services/ads/ADVertisingStateNode.h"
#include "game/shop/purchases/ForPlayer.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/shelves/ProductLooks.h"
#include "game/shop/shelves/QX_BuyItemBtn.h"
#include "game/shop/shelves/QX_ShopItem.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_ShopLeftTap);

using Excel::SheetList;
using Excel::ShopInfo;

namespace {

/// The member's name, which also orders the tabs; the number of a category without one.
std::string TapName(ShopLeftTap tap) {
  switch (tap) {
    case ShopLeftTap::Package:
      return "Package";
    case ShopLeftTap::Gem:
      return "Gem";
    case ShopLeftTap::Gacha:
      return "Gacha";
    case ShopLeftTap::Upgrade:
      return "Upgrade";
    case ShopLeftTap::Convenience:
      return "Convenience";
    case ShopLeftTap::Ads_Asset:
      return "Ads_Asset";
    case ShopLeftTap::Ads_Buff:
      return "Ads_Buff";
    case ShopLeftTap::Fixed_Charge:
      return "Fixed_Charge";
  }
  return std::to_string(int(tap));
}

bool IsBlocked(const ShopInfo& product) {
  ShopBoxMap& purchases = *Account::Inst->shopBoxMap;
  if (purchases.IsSoldOut(product)) {
    // The purchase record is dereferenced, so this relies on a sold out product having one.
    auto reset = ShopBoxMap::ResetTime(product, *purchases.TryGetValue(product.ProductID));
    // With a reset time the product is blocked until that time has passed; without one, only the
    // account-wide limit blocks it here. Otherwise the ad check below decides.
    if (reset ? double(*reset) > TimeControl::CurTime : SaleType(product.Sale_Type) == SaleType::Limite_Account)
      return true;
  }
  return QX_BuyItemBtn::IsWatchedOut(product);
}

}  // namespace

std::vector<GameEventType> QX_ShopLeftTap::EventList() {
  return {GameEventType::SHOP_TAP_LEFT, GameEventType::REFRESH_SHOP_ITEM};
}

void QX_ShopLeftTap::HandleGameEvent(GameEvent& ge) {
  // The else branch stands for SHOP_TAP_LEFT, the only other event in EventList; a further event
  // there needs a branch of its own here.
  if (ge == GameEventType::REFRESH_SHOP_ITEM)
    UpdateNotification();
  else
    isSelectTap(ge.ReadInt() == int(CurrentTap));
}

void QX_ShopLeftTap::OnClick_Tap() { GameEventSubject::SendGameEvent(GameEventType::SHOP_TAP_LEFT, int(CurrentTap)); }

void QX_ShopLeftTap::isSelectTap(bool isSelect) {
  // The selected tab's button is disabled, so it takes no second click.
  TabBtn->setEnabled(!isSelect);
  TapLabel->setColor(isSelect ? Color_SelectTap : Color_UnSelectTap);
}

void QX_ShopLeftTap::SetTap(TabItemList thisTab, ShopLeftTap tap, bool firstOfOne) {
  CurrentTap = tap, lastSelectTap = thisTab;
  node().setActive(true);
  // Two digits keep names in numeric order; a category 7 without a name would become "07_7".
  node().rename(fmt::format("{:02}_{}", int(tap), TapName(tap)));
  isSelectTap(firstOfOne);
  auto* title = SheetList::Inst->dic_ShopCategoryTitle->TryGetValue(int(tap));
  TapLabel->setText(title ? title->ContentName.ToString() : "missing " + TapName(tap));
  ProductLooks::SetOptional(*tabIcon, title ? title->Category_text_Atlas : "", title ? title->Category_text_Icon : "");
  ProductLooks::SetOptional(*leftTopLabelIcon, title ? title->Category_LeftTop_Label : "");
  // Comes last because it may switch off the node that was activated above.
  UpdateNotification();
}

void QX_ShopLeftTap::UpdateNotification() {
  ShopBoxMap& purchases = *Account::Inst->shopBoxMap;
  auto& products = *SheetList::Inst->dic_ShopProduct->ShopInfo;
  isNotiOn = false;
  bool isVisible = false;
  for (int id : products.GetProductList(lastSelectTap, CurrentTap)) {
    const ShopInfo& product = *products.TryGetValue(Excel::ShopType::normalShop, id);
    bool isOffer = product.Product_Price2_Value == 0 || product.PriceType() == REWARD_TYPE::View_Ad;
    isNotiOn |= isOffer && IsForPlayer(product) && purchases.IsToHave(product);
    int period = 0;
    std::string time;
    bool canBuy;
    // Of the three results passed back, only the period is used, for the hide condition below.
    bool hides =
        QX_BuyItemBtn::isHideBuyBtnToSpecialDay(product, IsBlocked(product), false, false, period, time, canBuy);
    isVisible |= !QX_ShopItem::IsHidden(product.ProductHideCondition, hides, period);
  }
  notification->setActive(isNotiOn);
  // This only ever hides the tab; showing it again takes another SetTap.
  if (!isVisible) node().setActive(false);
}
