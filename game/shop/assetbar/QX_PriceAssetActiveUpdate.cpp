/*
 * Shows one balance and makes its icon leap when a coin of that currency arrives.
 * ChildUpdateAllInfo() registers for the currency and fills the counter; from then on
 * HandleGameEvent() leads each event to the arrow, the leap or the text. Turbo and coin events are
 * asked for in EventList(), those of the balance through AddNewAsset().
 */
#include "game/shop/assetbar/QX_PriceAssetActiveUpdate.h"

#include <cctype>

#include "game/account/Account.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/ShopBuff.h"
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"
#include "game/stage/TurboMode.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/stage/tutorial/Tutorial.h"

REGISTER_COMPONENT(QX_PriceAssetActiveUpdate);

void QX_PriceAssetActiveUpdate::created() {
  if (particle) particle->stop();
}

void QX_PriceAssetActiveUpdate::ChildUpdateAllInfo() {
  bool isGold = aSSET == REWARD_TYPE::GOLD;
  // Only these two register a place that coins can look up; other currencies are plain counters.
  if (isGold || aSSET == REWARD_TYPE::KARMA)
    RegisterGameEvent(isGold ? GameObjectType::GOLDICON_GET_POSITION : GameObjectType::KARMAICON_GET_POSITION,
                      Ref<Node>(&iconSprite->node()), 0);
  AddNewAsset(int(aSSET));
  SetAssetCount();
  QX_PriceAssetUpdate::AssetSpriteName(aSSET, *iconSprite);
  UpdateIconBuffAllow();
}

void QX_PriceAssetActiveUpdate::HandleGameEvent(GameEvent& ge) {
  if (ge == GameEventType::ASSETPANEL_TURBOMODE_ONOFF) return UpdateIconBuffAllow();
  // What is neither turbo nor coin is taken as a change of the balance, without reading which one.
  if (ge != GameEventType::ASSETPANEL_DROPGOLD) return SetAssetCount();
  if (ge.ReadInt() == int(aSSET)) PlayGettingANi();
}

void QX_PriceAssetActiveUpdate::SetAssetCount() {
  if (Account::Inst) iconLabel->setText(Account::Inst->assets->AssetsToDisplay(aSSET, true));
  tableReposition->arrange();
  if (aSSET == REWARD_TYPE::GOLD) ExplainLetters();
}

/// When the first letter stands behind an amount, the step of the tutorial that points here says what it means.
void QX_PriceAssetActiveUpdate::ExplainLetters() {
  const std::string& shown = iconLabel->text();
  // Looks at the text just set: 99.99a ends in a letter and goes on, 950 stops here. The cast
  // keeps isalpha() defined for bytes above 127.
  if (shown.empty() || !std::isalpha(static_cast<unsigned char>(shown.back()))) return;
  for (auto* step : Excel::TutorialDic::TutorialSheet)
    if (step->Target == "ToGold") {
      QX_TutorialObject::ShowTutorialObject({step});
      return;
    }
}

void QX_PriceAssetActiveUpdate::UpdateIconBuffAllow() {
  if (!Icon_Up) return;
  auto raises = [](int kind) { return Account::Inst && Account::Inst->turboMode->ContainsKey(kind); };
  Icon_Up->setActive((aSSET == REWARD_TYPE::KARMA && raises(ShopBuff::SOUL_GET_INCREASE)) ||
                     (aSSET == REWARD_TYPE::GOLD && raises(ShopBuff::GOLD_GET_INCREASE)));
}

void QX_PriceAssetActiveUpdate::PlayGettingANi() {
  // A coin that lands in mid-leap starts it over; two routines at once would drive the same tween.
  playCor.stop();
  playCor = start(Leap());
}

Routine QX_PriceAssetActiveUpdate::Leap() {
  tweenScale->playFromStart();
  if (particle) particle->play();
  co_await until([this] { return !tweenScale->running(); });
  tweenScale->playReverse();
  co_await until([this] { return !tweenScale->running(); });
  tweenScale->reset();
}
