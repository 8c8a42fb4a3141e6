/*
 * Works out what a buy button shows and whether it can be pressed, from the product's price, the
 * player's purchases and the clock. SetBuyBtn leads: it finds out whether the product is sold out
 * or resting, asks ShowPrice and, for guild goods, CheckGuild whether the player can buy, then
 * lets a sale with dates write over button and band. If something will change by itself it leaves
 * RefreshTime or ChangeTime behind; update counts down from these and calls SetBuyBtn again at the
 * end. The account must exist before SetBuyBtn is called.
 */
#include "game/shop/shelves/QX_BuyItemBtn.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/details/Lack.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/services/ads/ADVertisingStateNode.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_BuyItemBtn);

using Excel::LanguageEnum;
using Excel::ShopInfo;
using Excel::ShopType;

namespace {

ShopBoxMap& Purchases() { return *Account::Inst->shopBoxMap; }

bool IsCovered(REWARD_TYPE currency, const BigIntegerExtend& price) {
  return Account::Inst->assets->Assets(currency).CheckCost(price);
}

bool IsAdSkipped(const ShopInfo& product) {
  const Excel::AdManager* last = nullptr;
  // The last row of the product wins, so the search does not stop at the first.
  for (auto& row : Excel::SheetList::Inst->dic_AdManager->Values())
    if (row.typeID == product.ProductID) last = &row;
  return last && last->isSkipNow == 1 && Account::Inst->monthly->CanSkipAd();
}

std::string DateOf(std::int64_t seconds, std::string_view pattern) { return FormatDate(OwnTime(seconds), pattern); }

/// From which it is paid.
REWARD_TYPE PurseOf(const ShopInfo& product) {
  // With BLACKTICKET_GOLD_PRICE it is gold that ShowPrice checks, so the tooltip must tell of a
  // lack of gold.
  REWARD_TYPE price = product.PriceType();
  return price == REWARD_TYPE::BLACKTICKET_GOLD_PRICE ? REWARD_TYPE::GOLD : price;
}

}  // namespace

QX_BuyItemBtn::BuyType QX_BuyItemBtn::GetBuyType(REWARD_TYPE type) {
  return type == REWARD_TYPE::View_Ad ? Advert : type == REWARD_TYPE::CashPayment ? Gift : Price;
}

bool QX_BuyItemBtn::IsWatchedOut(const ShopInfo& product) {
  if (product.PriceType() != REWARD_TYPE::View_Ad) return false;
  AdState& views = Account::Inst->AdState->GetAdStateNode(Excel::ADType::ShopBuyItem, product.ProductID);
  // A Max below 1 sets no limit. With a Max of 3, the third view makes this true.
  return views.Max >= 1 && views.AdManager && views.curcnt() >= views.Max;
}

std::string QX_BuyItemBtn::NameOf(bool isLast, const ShopInfo& product) {
  // The zeros make text sort like numbers, up to a Sorting of 9999. Sorting 12 and ID 345 give
  // "00012_0000000345", or "10012_0000000345" at the end of the list.
  return fmt::format("{}{:04}_{:010}", int(isLast), product.Sorting, product.ProductID);
}

void QX_BuyItemBtn::Rename(bool isLast) {
  if (parent && table) parent->rename(NameOf(isLast, *table));
}

bool QX_BuyItemBtn::SetBuyBtn(const ShopInfo& product, int& ButLimitedTime, bool hideTopLabel) {
  ShopBoxMap& purchases = Purchases();
  CurrentTable = &product;
  // The button may have shown another product before, whose times and saved label must not live
  // on.
  RefreshTime.reset(), ChangeTime.reset(), OriginTopLabel.reset();
  if (product.SeriesID) ChangeTime = double(purchases.GetLastSeriesRefreshTime(product.SeriesID));

  bool buyisNotCountOver = true, HideBtnControl = false;
  if (purchases.IsSoldOut(product)) {
    auto reset = ShopBoxMap::ResetTime(product, *purchases.TryGetValue(product.ProductID));
    // Once the reset time has passed, the product can be bought although IsSoldOut still answered
    // yes.
    buyisNotCountOver = reset && double(*reset) <= TimeControl::CurTime;
    // While sold out it asks to be hidden if it will come back or was limited for the account;
    // other sold out goods do not ask.
    HideBtnControl = !buyisNotCountOver && (reset || SaleType(product.Sale_Type) == SaleType::Limite_Account);
    if (reset && !buyisNotCountOver) RefreshTime = double(*reset);
  } else if (auto rests = purchases.RestsUntil(product)) {
    buyisNotCountOver = false;
    RefreshTime = double(*rests);
  }
  if (!RefreshTime && IsWatchedOut(product)) HideBtnControl = true;
  purchases.CheckResetTime(product);

  // The price goes first, since CheckGuild may write over it. canPay is kept apart so that the
  // tooltip tells of a lack of money, not of a low guild level.
  bool canPay = ShowPrice(), isEnableBtn = canPay;
  if (product.shopType == ShopType::GuildShop) isEnableBtn = CheckGuild(isEnableBtn);
  setToolTipDesc(canPay ? "" : TextOfLack(PurseOf(product), false));
  SetEnable(isEnableBtn && buyisNotCountOver);

  std::string sale = product.Sale_String;
  SetTopLabel(hideTopLabel ? "" : sale.empty() ? LocalizationUI::GetUiText(LanguageEnum::Sale_String_Blank) : sale);
  setUpdating(RefreshTime || ChangeTime);

  std::string TimeString;
  bool BtnEnableControl;
  bool hides = isHideBuyBtnToSpecialDay(product, HideBtnControl, buyisNotCountOver, isEnableBtn, ButLimitedTime,
                                        TimeString, BtnEnableControl);
  // A TimeString comes only from a sale with dates, which then has the last word over button and
  // band, even with hideTopLabel.
  if (TimeString.empty()) return hides;
  if (!BtnEnableControl) Rename(true);
  SetEnable(BtnEnableControl);
  SetTopLabel(TimeString);
  return hides;
}

/// Answers whether the player can pay.
bool QX_BuyItemBtn::ShowPrice() {
  const ShopInfo& product = *CurrentTable;
  REWARD_TYPE currency = product.PriceType(), purse = currency;
  BigIntegerExtend price;
  switch (currency) {
    case REWARD_TYPE::View_Ad:
      if (IsAdSkipped(product))
        SetText(LanguageEnum::UI_ETC_377);
      else
        SetPrice(currency, LocalizationUI::GetUiText(product.Product_Price2_Value <= 0 ? LanguageEnum::UI_ETC_377
                                                                                       : LanguageEnum::UI_ETC_047));
      return true;
    case REWARD_TYPE::CashPayment:
      // No amount is looked up for this one, so the price keeps the value it began with.
      break;
    case REWARD_TYPE::BLACKTICKET_GOLD_PRICE:
      price = Purchases().GetBlackTicketPrice(product);
      purse = REWARD_TYPE::GOLD;
      break;
    default:
      price = Purchases().GetBuyPrice(product);
  }
  if (price <= 0) {
    SetText(LanguageEnum::UI_ETC_377);
    return true;
  }
  SetPrice(currency, purse == REWARD_TYPE::GOLD ? price.ToDisplay() : FormatText("{0:N0}", price.ToLong()));
  return IsCovered(purse, price);
}

/// Some goods of a guild are for its higher levels.
bool QX_BuyItemBtn::CheckGuild(bool canPay) {
  const int needed = CurrentTable->TribeGradeRequired;
  bool isHighEnough = Account::Inst->Guild->GuildLevel() >= needed;
  // The level text replaces the price only for those who could pay; the others go on seeing the
  // price.
  if (canPay && !isHighEnough)
    SetText(FormatText(LocalizationUI::GetUiText(LanguageEnum::Tribeshop_LevelErrorText), needed));
  Rename(!canPay || !isHighEnough);
  return canPay && isHighEnough;
}

bool QX_BuyItemBtn::isHideBuyBtnToSpecialDay(const ShopInfo& table, bool HideBtnControl, bool buyisNotCountOver,
                                             bool isEnableBtn, int& ButLimitedTime, std::string& TimeString,
                                             bool& BtnEnableControl) {
  ButLimitedTime = 0, BtnEnableControl = false;
  TimeString.clear();
  auto sale = SaleType(table.Sale_Type);
  if (sale != SaleType::Limite_SpecialDay && sale != SaleType::Limit_N_Time) return HideBtnControl;
  std::int64_t now = TimeControl::Secs();
  // With a start of 1000 and an end of 2000, second 1000 is too early, 1001 to 2000 are on sale
  // and 2001 is over.
  if (now <= table.Sale_Start) {
    ButLimitedTime = 1;
    TimeString = DateOf(table.Sale_Start, "yyyy'-'MM'-'dd") + "~";
    return true;
  }
  TimeString = "~" + DateOf(table.Sale_End, "yyyy'.'MM'.'dd'T'");
  bool isInSale = now <= table.Sale_End;
  BtnEnableControl = isInSale && buyisNotCountOver && isEnableBtn;
  ButLimitedTime = isInSale ? 0 : 2;
  // During the sale the product stays in sight even when sold out; afterwards the caller's
  // HideBtnControl decides.
  return !isInSale && HideBtnControl;
}

void QX_BuyItemBtn::SetTopLabel(std::string text) {
  constexpr float least = 120, edges = 20;
  auto *band = TopText->node().parent()->get<Widget>(), *button = node().get<Widget>();
  // A text 50 wide gives a band of 120, one 150 wide gives 170 if the button is that wide. The max
  // keeps the upper bound from falling below the lower one, which std::clamp does not allow.
  if (band && button)
    band->setWidth(std::clamp(TopText->widthOf(text) + edges, least, std::max(least, button->width())));
  ConfirmBtnControl::SetTopLabel(std::move(text));
}
void QX_BuyItemBtn::SetTopLabel(Text text) { SetTopLabel(LocalizationUI::GetUiText(text)); }

// --- what changes by itself ------------------------------------------------------------------------------------------

void QX_BuyItemBtn::update() {
  if (!CurrentTable || !Account::isSetInst()) return setUpdating(false);
  // A series waits by ChangeTime, the others by RefreshTime. When that time is gone the state is
  // worked out anew, and SetBuyBtn stops the updates if nothing is left to wait for.
  if (CurrentTable->SeriesID ? !ChangeTime : !RefreshTime) {
    int period = 0;
    SetBuyBtn(*CurrentTable, period, false);
  } else if (CurrentTable->SeriesID) {
    UpdateSeries();
  } else {
    CountDown();
  }
}

void QX_BuyItemBtn::UpdateSeries() {
  ShopBoxMap& purchases = Purchases();
  std::int64_t period = ShopBoxMap::RotationTime();
  if (!period) return setUpdating(false);
  // With a period of 3600, a start at 1000 and the time now 4000, 600 seconds are left.
  double left = double(period) - (double(TimeControl::Secs()) - *ChangeTime);
  if (left <= 0) {
    purchases.CheckSeriesRefresh();
    // Without it the next update calls SetBuyBtn, which reads the new start.
    ChangeTime.reset();
    GameEventSubject::SendGameEvent(GameEventType::SHOP_TAP_LEFT, int(ShopLeftTap::Gacha));
  } else if (purchases.IsSoldOut(*CurrentTable) || CurrentTable->ConditionLimit == 0) {
    // Others of a series keep their label, such as the count left that QX_ShopItem writes there.
    SetTopLabel(LocalizationUI::GetUiText(LanguageEnum::UI_ETC_431) + " " +
                TimeControl::ConvertSecToTimeTypeString(left, 1));
  }
}

void QX_BuyItemBtn::CountDown() {
  double remaining = *RefreshTime - TimeControl::CurTime;
  if (remaining > 0) {
    // Done at the first tick and not in SetBuyBtn, so that what the owner wrote into the band
    // after that call is saved too.
    if (!OriginTopLabel) {
      Rename(true);
      OriginTopLabel = TopText->text();
    }
    return SetTopLabel(TimeControl::ConvertSecToTimeTypeString(remaining, 1));
  }
  // The button stays off until the next update, which finds no RefreshTime and calls SetBuyBtn.
  if (OriginTopLabel) SetTopLabel(*OriginTopLabel);
  RefreshTime.reset(), OriginTopLabel.reset();
}
