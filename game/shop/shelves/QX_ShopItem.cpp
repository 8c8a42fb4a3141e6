/*
 * Draws the card of a product and opens its info panel at a press. SetItem looks up the product,
 * lets the buy button work out its state, hides the card if ProductHideCondition says so, and else
 * draws the frame, the content and what differs for things owned for ever. Later steps write over
 * earlier ones, above all in the band of the button, so their order matters. QX_ShopItemRefresher
 * hears REFRESH_SHOP_ITEM and has RefreshItem run SetItem again.
 */
#include "game/shop/shelves/QX_ShopItem.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/shelves/ProductLooks.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_ShopItem);
REGISTER_COMPONENT(QX_ShopItemRefresher);

using Excel::LanguageEnum;
using Excel::SheetList;
using Excel::ShopInfo;

// The period is the ButLimitedTime of SetBuyBtn. A sold out product (hides true, period 0) goes
// under condition 1 but stays under 2; one whose sale is over goes under 3 and 4 even if the
// button does not ask for it. Other conditions, such as 0, hide nothing.
bool QX_ShopItem::IsHidden(int condition, bool hides, int period) {
  constexpr int notYet = 1, over = 2;
  switch (condition) {
    case 1:
      return hides;
    case 2:
      return hides && period == notYet;
    case 3:
      return period == over;
    case 4:
      return period != 0;
    default:
      return false;
  }
}

void QX_ShopItem::created() {
  confirmBtn->SetEventDelegate([this] { OnClick_Buy(); });
  node().add<QX_ShopItemRefresher>().Initialize(*this);
}

void QX_ShopItem::RefreshItem() {
  // A card that has hidden itself is not brought back here; that takes a call of SetItem.
  if (!active()) return;
  SetItem(SelectItemIndex);
  if (auto* shelf = active() ? nullptr : node().findUp<Arrangement>()) shelf->reposition();  // the others close up
}

void QX_ShopItem::SetItem(int index) {
  SelectItemIndex = index;
  SelectShopItem = SheetList::Inst->dic_ShopProduct->ShopInfo->TryGetValue(Excel::ShopType::normalShop, index);
  if (!SelectShopItem) return node().setActive(false);
  const ShopInfo& product = *SelectShopItem;

  // Undoes a move to the end by an earlier drawing. setParent comes next because SetBuyBtn may
  // rename the card through it.
  node().rename(QX_BuyItemBtn::NameOf(false, product));
  confirmBtn->setParent(node(), product);
  int period = 0;
  bool hides = confirmBtn->SetBuyBtn(product, period, false);
  // The hide condition may keep a card that the button would hide; such a card goes to the end.
  if (hides) node().rename(QX_BuyItemBtn::NameOf(true, product));
  bool isHidden = IsHidden(product.ProductHideCondition, hides, period);
  node().setActive(!isHidden);
  if (isHidden) return;
  ShowFrame();
  ShowContent();
  if (ProductLooks::IsOwnedForEver(product)) ShowOwned();
}

void QX_ShopItem::ShowFrame() {
  const ShopInfo& product = *SelectShopItem;
  product.SetNewImg(*Product_Right_Icon, *Product_Right_Icon2, *Product_Right_Icon3, *Product_Icon_calendar);
  bool hasFifth = product.Product_Icon_Type == 5;
  Product_Right_Obj5->setActive(hasFifth);
  if (hasFifth)
    MyExtensions::SetNewImg(*Prituct_Right_Sprite5, product.Product_Right_Icon_Atlas, product.Product_Right_Icon);
  ProductLooks::SetOptional(*ChanceUpIcon, product.Product_LeftTop_Percent);
  ProductLooks::SetOptional(*productCoverSprite, product.Product_CoverImage);
  ProductLooks::SetOptional(*edgeTexture, product.Product_Outline_image);
  ProductLooks::SetOptional(*badgeIcon, product.Product_LeftTop_badge);
  mainSprite->setColor(product.SeriesID ? seriesColor : defaultColor);
  seriseUISprite->setPicture(product.SeriesID ? seriesSpriteName : defaultSpriteName);

  // White stands for no glow, so a colour that cannot be read hides the effect as well.
  Color glow = Color::parse("#" + product.Box_effect_color).value_or(Color::white());
  box_effectSprite->node().setActive(glow != Color::white());
  box_effectSprite->setColor(glow);
  std::string title = product.Product_LeftTop_TextLabel;
  auto ribbon = Color::parse("#" + product.Product_LeftTop_TextLabel_BannerColor);
  bool hasRibbon = !title.empty() && ribbon;
  Bg_Ribbon->node().setActive(hasRibbon);
  if (!hasRibbon) return;
  Bg_Ribbon->setColor(*ribbon);
  LB_Title->setText(LocalizationUI::GetUiText(title));
}

void QX_ShopItem::ShowContent() {
  const ShopInfo& product = *SelectShopItem;
  ProductLooks::SetIcon(*PriceIcon, product, PriceBigIcon.get());
  PriceLabel->setText(product.Product_Name);
  PriceDescription->setText(product.Description);
  PriceDescription->setAlign(Place::top);
  bool hasItems = product.ProductIntro_ViewType == 1 || product.ProductIntro_ViewType == 2;
  PriceDescription->setHeight(hasItems ? descriptionAboveItems : descriptionHeight);
  // CreateObj outlives a change of product, so without things to show the old ones have to be
  // hidden.
  if (hasItems)
    QX_ShopMiniItem::ShowAll(product, *originMiniItem, *itemList, CreateObj);
  else
    QX_ShopMiniItem::HideAll(CreateObj);
  originMiniItem->node().setActive(false);
  // With a limit of 3 and 1 bought the band reads "(2/3)", in place of what SetBuyBtn wrote. No
  // record counts as none bought, and without a limit the text of SetBuyBtn stays.
  if (product.ConditionLimit >= 1) {
    auto* bought = Account::Inst->shopBoxMap->TryGetValue(product.ProductID);
    int left = product.ConditionLimit - (bought ? bought->count : 0);
    confirmBtn->SetTopLabel(fmt::format("({}/{})", left, product.ConditionLimit));
  }
  ProductLooks::SetAmount(*productFlyCountLb, product);
}

void QX_ShopItem::ShowOwned() {
  const ShopInfo& product = *SelectShopItem;
  ProductLooks::SetIcon(*PriceIcon, product, nullptr);
  // The description is then a pattern that takes two numbers, the count bought and the limit.
  if (product.TurboShopCheck == 1) {
    auto* bought = Account::Inst->shopBoxMap->TryGetValue(product.ProductID);
    PriceDescription->setText(
        FormatText(product.Description.ToString(), bought ? bought->count : 0, product.ConditionLimit));
  }
  // Comes last, as SetBuyBtn may have enabled the button and ShowContent may have written its
  // count.
  confirmBtn->SetEnable(false);
  confirmBtn->SetTopLabel("(0/1)");
}

void QX_ShopItem::OnClick_Buy() {
  // On false the player has already been told why, by IsForPlayer itself.
  if (SelectShopItem && IsForPlayer(*SelectShopItem))
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_BuyItemInfoPanel, {SelectItemIndex, int(Excel::ShopType::normalShop)});
}

bool QX_ShopItem::IsForPlayer(const ShopInfo& product) {
  auto& sheets = *SheetList::Inst;
  auto text = [](LanguageEnum id) { return LocalizationUI::GetUiText(id); };
  // All heroes listed are needed, and the first one missing ends the check: with 3 and 7 listed
  // and only 3 owned, the notice is about 7. IDs without a row are passed over.
  for (int id : product.Condition_Char) {
    auto* hero = sheets.dic_Character->TryGetValue(id);
    if (!hero || Account::Inst->characters->ContainsKey(id)) continue;
    QX_NoticePanel::ViewPopupPanelBtn(
        FormatText(text(LanguageEnum::Shop_Not_But_01), std::string(hero->Name)),
        text(LanguageEnum::ShopMoveButton_Costume), [id] { UICtrl::Inst->ShowPanel(UI_PANEL::QX_CostumePanel, {id}); },
        "", {}, text(LanguageEnum::NoticeTitle));
    return false;
  }
  // From here on it is owning that forbids: this hero, or the costume below. An ID without a row
  // sets no condition.
  if (auto* hero = sheets.dic_Character->TryGetValue(product.Condition_NoneChar);
      hero && Account::Inst->characters->ContainsKey(hero->ID)) {
    QX_NoticePanel::ViewPopupPanel(FormatText(text(LanguageEnum::Shop_Not_But_02), std::string(hero->Name)));
    return false;
  }
  if (auto* costume = sheets.dic_Costume->TryGetValue(product.Condition_NonCostume);
      costume && Account::Inst->costumeMap->ContainsKey(costume->Costume_ID)) {
    auto* hero = sheets.dic_Character->TryGetValue(costume->Character);
    QX_NoticePanel::ViewPopupPanel(FormatText(text(LanguageEnum::Shop_Not_But_03), hero ? std::string(hero->Name) : "",
                                              std::string(costume->Name)));
    return false;
  }
  return true;
}
