/*
 * Fills a purchase dialog from one ShopInfo row and carries out the purchase when its button is
 * clicked. InitChild finds the row, ShowProduct sets what the shops have in common, and then one
 * of three methods adds the text of its shop. ShowProduct has to run first, because these methods
 * change some of what it has set. ShopType, BuyItemIndex and BuyType are kept from then on for
 * OnClick_Buy, which no longer sees the row itself.
 */
#include "game/shop/QX_BuyItemInfoPanel.h"

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/services/ads/ADManager.h"
#include "game/shop/ShopBuff.h"
#include "game/shop/buffs/TurboFactors.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/shelves/ProductLooks.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/stage/TurboMode.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_BuyItemInfoPanel);

using Excel::SheetList;
using Excel::ShopInfo;
using Excel::ShopType;

namespace {

/// What the turbo gives now, and after one more level: gold, karma, speed, and the gems that wait in the mine.
std::string TurboText(const std::string& format) {
  auto factor = [](ShopBuff::Status kind, bool isNext) { return TurboFactors::Of(kind, isNext); };
  auto& constants = *SheetList::Inst->dic_CONST;
  // The arguments go in pairs, the present level and then the next, and the mine comes last. lrint
  // gives a whole number, so the division drops what is left over an hour: 43200 seconds become 12
  // and 5400 become 1.
  return FormatText(format, factor(ShopBuff::GOLD_GET_INCREASE, false), factor(ShopBuff::GOLD_GET_INCREASE, true),
                    factor(ShopBuff::SOUL_GET_INCREASE, false), factor(ShopBuff::SOUL_GET_INCREASE, true),
                    TurboFactors::Faster(false), TurboFactors::Faster(true),
                    std::lrint(constants.GemMineMaxTime) / 3600, std::lrint(constants.GemMineCount));
}

}  // namespace

void QX_BuyItemInfoPanel::created() {
  // Bound once for all products: OnClick_Buy reads the fields that InitChild sets at each opening.
  confirmBtn->SetEventDelegate([this] { OnClick_Buy(); });
}

void QX_BuyItemInfoPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  showing++;
  constexpr int mainView = 0, pointsView = 2;
  int view = data.Get<int>(1);
  // 0 is the main shop and 2 a shop for points; any other number falls to the boosts.
  ShopType = view == mainView ? ShopType::normalShop : view == pointsView ? ShopType::VIPShop : ShopType::BuffShop;
  auto* product = data.Get<const ShopInfo*>(0);
  // Slot 0 holds either the row itself or a product ID. The lookup needs ShopType from above, as
  // rows are found by shop and ID together.
  if (!product) product = SheetList::Inst->dic_ShopProduct->ShopInfo->TryGetValue(ShopType, data.Get<int>(0));
  BuyItemIndex = product ? product->ProductID : 0;
  if (!product) {
    start(CloseSoon());
    return;
  }
  ShowProduct(*product);
  if (view == mainView)
    BuyItemInterfaceSet(*product);
  else if (view == pointsView)
    BuyItemInterfaseSetVip(*product);
  else
    BuyItemInterfaceSetBuff(*product);
  // Read only after the shop's own method, since BuyItemInterfaceSetBuff clears useInfoToggle:
  // boosts show their odds at once and need no button.
  toggleInfoBtn->setActive(useInfoToggle);
  ScrollToStart();
}

void QX_BuyItemInfoPanel::ScrollToStart() {
  twoColumngrid->arrange(), descGrid->arrange();  // the scroll view measures them now
  scrollView->invalidateBounds();
  scrollView->resetPosition();
}

// Lets InitChild finish before the panel is closed again. EndPanel does nothing if it has been
// closed by then.
Routine QX_BuyItemInfoPanel::CloseSoon() {
  co_await seconds(0.1);
  EndPanel();
}

/// What all shops show.
void QX_BuyItemInfoPanel::ShowProduct(const ShopInfo& product) {
  int period = 0;
  confirmBtn->SetBuyBtn(product, period, true);
  BuyType = QX_BuyItemBtn::GetBuyType(product.PriceType());
  PriceLabel->setText(product.Product_Name);
  ProductLooks::SetIcon(*PriceIcon, product, PriceBigIcon.get());
  // The panel is reused, so the ticket and the stars of the product before are put away here. Only
  // BuyItemInterfaseSetVip brings them back.
  teamTicketObj->setActive(false);
  starGrid->node().setActive(false);
  bool hasFifth = product.Product_Icon_Type == 5;
  Product_icon5Obj->setActive(hasFifth);
  if (hasFifth)
    MyExtensions::SetNewImg(*Product_icon5Sprite, product.Product_Right_Icon_Atlas, product.Product_Right_Icon);
  product.SetNewImg(*Product_Icon_RB, *Product_Icon_LT, *Product_Icon_BIG, *Product_Icon_calendar);
  ProductLooks::SetOptional(*badgeIcon, product.Product_LeftTop_badge);
  ProductLooks::SetOptional(*ChanceUpIcon, product.Product_LeftTop_Percent);
  std::string below = product.ProductPopupDesc_bottom;
  InfoDescLabel->node().setActive(!below.empty());
  InfoDescLabel->setText(below);
  ProductLooks::SetAmount(*floatingCountLb, product);
  ShowContent(product);
  // Without any odds there is no second view, and the toggle stays off.
  useInfoToggle = QX_BuyItemDesc::CreateDesc(product, *twoColumnDesc, twoColumngrid->node(), descList) > 0;
  twoColumngrid->node().setActive(false);
}

void QX_BuyItemInfoPanel::ShowContent(const ShopInfo& product) {
  bool hasItems = product.ProductIntro_ViewType == 1 || product.ProductIntro_ViewType == 3;
  itemScroll->setActive(hasItems);
  originMiniItem->node().setActive(false);
  if (hasItems)
    QX_ShopMiniItem::ShowAll(product, *originMiniItem, *itemList, CreateObj);
  else
    QX_ShopMiniItem::HideAll(CreateObj);
}

void QX_BuyItemInfoPanel::ShowDescription(std::string text, Color color) {
  descGrid->node().setActive(true);
  descLabel->setColor(color);
  descLabel->setText(std::move(text));
}

/// Below it what comes, with its numbers: the card has room for a picture only.
void QX_BuyItemInfoPanel::ShowGoods(std::string text, const ShopInfo& product) {
  if (std::string contents = ProductLooks::Contents(product); !contents.empty())
    text += fmt::format("\n\n[FFC44D]{}[-]", contents);
  if (ProductLooks::IsSpentAtOnce(product)) text += "\n\n" + LocalizationUI::GetUiText("Shop_GoldIsSpent");
  ShowDescription(std::move(text), BaseColor);
}

void QX_BuyItemInfoPanel::BuyItemInterfaceSet(const ShopInfo& product) {
  // A promotion has its text in Description2, other products in the first entry of
  // PopupDescription. That list may be empty, so it is checked before entry 0 is read.
  std::string text = ShopBoxMap::IsPromo(product)       ? product.Description2.ToString()
                     : product.PopupDescription.empty() ? ""
                                                        : product.PopupDescription[0].ToString();
  ShowGoods(std::move(text), product);
}

void QX_BuyItemInfoPanel::BuyItemInterfaseSetVip(const ShopInfo& product) {
  // With a Star_Count of 3 the nodes 0, 1 and 2 are on and the rest off. The grid is repositioned
  // only after that.
  for (int i = 0; auto& star : iconStarList) star->setActive(i++ < product.Star_Count);
  starGrid->node().setActive(true);
  starGrid->reposition();
  if (REWARD_TYPE(product.Reward_Type) == REWARD_TYPE::PartyPassive_Piece) {
    teamTicketObj->setActive(true);
    MyExtensions::SetNewImg(*teamTicketSprite, product.Product_Icon_Atlas, product.Product_Icon);
    PriceIcon->node().setActive(false), PriceBigIcon->node().setActive(false);
  } else if (REWARD_TYPE(product.Reward_Type) == REWARD_TYPE::COSTUME) {
    // The two icons swap their parts compared with ShowProduct: here the big one carries the
    // picture.
    ProductLooks::SetIcon(*PriceBigIcon, product, PriceIcon.get());
  }
  ShowGoods(product.PopupDescription.empty() ? "" : product.PopupDescription[0].ToString(), product);
}

void QX_BuyItemInfoPanel::BuyItemInterfaceSetBuff(const ShopInfo& product) {
  // Takes the flag and clears it in one step. With odds, the empty text below wipes the
  // description of the product before.
  bool hasOdds = std::exchange(useInfoToggle, false);
  twoColumngrid->node().setActive(hasOdds);
  if (hasOdds) return ShowDescription("", BaseColor);
  std::string own = product.ProductPopupDesc.empty() ? "" : product.ProductPopupDesc[0].ToString();
  if (own.empty()) return ShowDescription(product.Description, BaseColor);
  ShowDescription(TurboText(own), NewColor);
}

void QX_BuyItemInfoPanel::OnClickToggleInfoBtn() {
  if (!useInfoToggle) return;
  // The odds grid's own state is the only record of which view is on, and the description is set
  // to its opposite.
  bool showsOdds = !twoColumngrid->node().activeSelf();
  twoColumngrid->node().setActive(showsOdds);
  descGrid->node().setActive(!showsOdds);
  ScrollToStart();
}

void QX_BuyItemInfoPanel::OnClick_Buy() {
  if (!IsOpen() || !Account::isSetInst()) return;
  if (BuyType == QX_BuyItemBtn::Advert) {
    // The answer may come when the panel is gone or shows another product. So shop and product are
    // copied, the panel is held by a Ref, and it is closed only if showing is unchanged: asked at
    // 4 and answered at 5, the reward still goes to the product asked for, but the panel stays
    // open.
    auto buy = [panel = Ref(this), asked = showing, shop = ShopType, product = BuyItemIndex](bool isEarned) {
      if (!isEarned || !Account::Inst) return;
      Account::Inst->shopBoxMap->BuyItemRewardGet(shop, product);
      if (panel && panel->showing == asked) panel->EndPanel();
    };
    return ADManager::ShowRewardAd(Excel::ADType::ShopBuyItem, BuyItemIndex, buy);
  }
  auto purchase = Account::Inst->shopBoxMap->BuyItemRewardGet(ShopType, BuyItemIndex);
  // A refused purchase has a text in refusal and sends nothing here, but the panel closes either
  // way.
  if (purchase.refusal.empty() && BuyType == QX_BuyItemBtn::Price)
    GameEventSubject::SendGameEvent(GameEventType::GotchaInfoSender, int(ShopType), BuyItemIndex);
  EndPanel();
}

void QX_BuyItemInfoPanel::EndPanel() {
  // A second call stops here, so each closing sends one refresh, after the base class has closed
  // the panel.
  if (!IsOpen()) return;
  BasePanel::EndPanel();
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_SHOP_ITEM);
}
