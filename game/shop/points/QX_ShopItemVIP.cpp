#include "game/shop/points/QX_ShopItemVIP.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/core/MyExtensions.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/shelves/ProductLooks.h"
#include "game/shop/shelves/QX_ShopItem.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_ShopItemVIP);

void PointShop::ShowPrice(QX_BuyItemBtn& button, const Excel::ShopInfo& product) {
  int period = 0;
  button.SetBuyBtn(product, period, true);
  if (REWARD_TYPE(product.Reward_Type) != REWARD_TYPE::COSTUME) return;
  if (!Account::Inst->costumeMap->ContainsKey(product.Reward_Value)) return;
  button.SetText(Excel::LanguageEnum::UI_COSTUME_003);
  button.SetEnable(false);
}

void PointShop::Buy(const Excel::ShopInfo& product) {
  if (QX_ShopItem::IsForPlayer(product)) UICtrl::Inst->ShowPanel(UI_PANEL::QX_BuyItemInfoPanel, {&product, 2});
}

void QX_ShopItemVIP::created() {
  confirmBtn->SetEventDelegate([this] { OnClickBuy(); });
}

void QX_ShopItemVIP::OnClickBuy() {
  if (product) PointShop::Buy(*product);
}

void QX_ShopItemVIP::SetItem(const Excel::ShopInfo* info) {
  product = info;
  if (!info) return node().setActive(false);
  node().rename(QX_BuyItemBtn::NameOf(false, *info));
  confirmBtn->setParent(node(), *info);
  PointShop::ShowPrice(*confirmBtn, *info);
  InitializeItem();
  ShowPicture();
  ShowLimit();
  ShowCount();
}

void QX_ShopItemVIP::InitializeItem() {
  itemTitleLabel->setText(product->Product_Name);
  containerSprite->setPicture(product->Card_ColorType == 1 ? purple : blue);
  backEffectSprite->setColor(Color::parse("#" + product->Box_effect_color).value_or(Color::white()));
}

void QX_ShopItemVIP::ShowPicture() {
  enum Layout { goods = 1, skill = 2, costume = 3 };
  int layout = product->Template_positionType;
  goodsSprite->node().setActive(layout == goods);
  skillObj->setActive(layout == skill);
  costumeSprite->node().setActive(layout == costume);
  Sprite& shown = layout == costume ? *costumeSprite : layout == skill ? *skillSprite : *goodsSprite;
  MyExtensions::SetNewImg(shown, product->Product_Icon_Atlas, product->Product_Icon);
  ProductLooks::SetOptional(*rightSprite, product->Product_Right_Icon_Atlas, product->Product_Right_Icon);
}

void QX_ShopItemVIP::ShowLimit() {
  bool isLimited = SaleType(product->Sale_Type) != SaleType::UnLimited;
  itemLimitLabel->node().setActive(isLimited);
  cooldownTime = 0;
  if (isLimited) {
    auto* record = Account::Inst->shopBoxMap->TryGetValue(product->ProductID);
    int left = std::max(product->ConditionLimit - (record ? record->count : 0), 0);
    auto reset = record && !left ? ShopBoxMap::ResetTime(*product, *record) : std::nullopt;
    if (reset && double(*reset) > TimeControl::CurTime) cooldownTime = *reset;
    itemLimitLabel->setText(fmt::format("{}/{}", left, product->ConditionLimit));
  }
  setUpdating(cooldownTime > 0);
}

void QX_ShopItemVIP::ShowCount() {
  for (int i = 0; auto& star : starObj) star->setActive(i++ < product->Star_Count);
  starGrid->reposition();
  itemCountLabel->node().setActive(product->Star_Count < 1);
  if (product->Star_Count >= 1) return;
  std::string text = fmt::format("x{}", product->Reward_Count);
  BigIntegerExtend bonus = Account::Inst->AccountState[App::Enum::STATS::AC_FIRST_APPLE_GET_UP];
  if (REWARD_TYPE(product->Reward_Type) == REWARD_TYPE::FirstApple && bonus > 0)
    text += fmt::format("\n[02DE6F]+{}[-]", (bonus * product->Reward_Count).ToOriginString(true));
  itemCountLabel->setText(text);
}

/// When the limit has returned, the card shows it. Until then the button counts down.
void QX_ShopItemVIP::update() {
  if (cooldownTime - TimeControl::Secs() < 1) SetItem(product);
}
