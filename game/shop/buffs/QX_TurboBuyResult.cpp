#include "game/shop/buffs/QX_TurboBuyResult.h"

#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/shop/buffs/TurboFactors.h"
#include "game/shop/purchases/ShopBoxMap.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_TurboBuyResult);

void QX_TurboBuyResult::SetTurboBuyResultData(const Excel::ShopInfo& product) {
  TitleLabel->setText(product.Product_Name);
  MyExtensions::SetNewImg(*IconSprite, product.Product_Icon_Atlas, product.Product_Icon);
  auto* bought = Account::Inst->shopBoxMap->TryGetValue(product.ProductID);
  InfoLabel->setText(FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::TurboEnhancePopupText),
                                bought ? bought->count : 0, TurboFactors::Of(ShopBuff::GOLD_GET_INCREASE),
                                TurboFactors::Of(ShopBuff::SOUL_GET_INCREASE), TurboFactors::Faster()));
}
