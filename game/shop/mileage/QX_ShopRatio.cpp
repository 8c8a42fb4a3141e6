#include "game/shop/mileage/QX_ShopRatio.h"

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_ShopRatio);
REGISTER_COMPONENT(QX_ShopRatioSkill);

using Excel::LanguageEnum;
using Excel::ShopProduct;

QX_ShopRatio::QX_ShopRatio() : QX_ShopRatioBase(&ShopProduct::BoxLevel_Min, LanguageEnum::UI_ETC_454) {}
QX_ShopRatioSkill::QX_ShopRatioSkill() : QX_ShopRatioBase(&ShopProduct::SkillBoxLevel_Min, LanguageEnum::UI_ETC_490) {}

void QX_ShopRatioBase::ListLevels() {
  for (auto& product : *Excel::SheetList::Inst->dic_ShopProduct->ShopInfo)
    if (int level = product.*levelOf; level && product.shopType == Excel::ShopType::normalShop)
      tableList.emplace(level, &product);
}

void QX_ShopRatioBase::Show(int level) {
  if (!Account::isSetInst()) return;
  constexpr float others = 0.4f;
  levelLabel->setText(FormatText(LocalizationUI::GetUiText(LanguageEnum::ChatLevelText001), level));
  thisLv = level;
  if (tableList.empty()) ListLevels();
  auto product = tableList.find(level);
  if (product == tableList.end()) return EndPanel();
  titleLabel->setText(LocalizationUI::GetUiText(titleText));
  QX_BuyItemDesc::CreateDesc(*product->second, *twoColumnDesc, twoColumngrid->node(), descList);
  // The table of the cards has a line for each level, on every page.
  if (levelOf == &ShopProduct::SkillBoxLevel_Min)
    for (int line = 1; auto& one : descList) one->SetAlpha(line++ == level ? 1 : others);
  twoColumngrid->node().setActive(true);
  twoColumngrid->arrange();
  scrollView->invalidateBounds();
  scrollView->resetPosition();
  for (int mark = 1; auto& sprite : sprites) sprite->setAlpha(mark++ == level ? 1 : others);
  leftButton->setActive(level != 1);
  rightButton->setActive(level < int(tableList.size()));
  GameEventSubject::SendGameEvent(GameEventType::ParticleSystemControl, false);
}

void QX_ShopRatioBase::EndPanel() {
  GameEventSubject::SendGameEvent(GameEventType::ParticleSystemControl, true);
  BasePanel::EndPanel();
}
