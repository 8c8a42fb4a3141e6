#include "game/shop/assetbar/QX_PriceAssetActiveUpdate.h"

#include <cctype>

#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/ShopBuff.h"
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"
#include "game/stage/TurboMode.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_PriceAssetActiveUpdate);

void QX_PriceAssetActiveUpdate::created() {
  if (particle) particle->stop();
}

void QX_PriceAssetActiveUpdate::ChildUpdateAllInfo() {
  bool isGold = aSSET == REWARD_TYPE::GOLD;
  if (isGold || aSSET == REWARD_TYPE::KARMA) {
    RegisterGameEvent(isGold ? GameObjectType::GOLDICON_GET_POSITION : GameObjectType::KARMAICON_GET_POSITION,
                      Ref<Node>(&iconSprite->node()), 0);
    AddNewAsset(int(aSSET));
  }
  SetAssetCount();
  QX_PriceAssetUpdate::AssetSpriteName(aSSET, *iconSprite);
  UpdateIconBuffAllow();
}

void QX_PriceAssetActiveUpdate::HandleGameEvent(GameEvent& ge) {
  if (ge == GameEventType::ASSETPANEL_TURBOMODE_ONOFF) return UpdateIconBuffAllow();
  if (ge != GameEventType::ASSETPANEL_DROPGOLD) return SetAssetCount();
  if (ge.ReadInt() == int(aSSET)) PlayGettingANi();
}

void QX_PriceAssetActiveUpdate::SetAssetCount() {
  if (Account::Inst) iconLabel->setText(Account::Inst->assets->AssetsToDisplay(aSSET, true));
  tableReposition->arrange();
  if (aSSET == REWARD_TYPE::GOLD) ExplainLetters();
}

/// Said once, when the first letter stands behind an amount, and nothing else wants to be read.
void QX_PriceAssetActiveUpdate::ExplainLetters() {
  constexpr const char* told = "LettersExplained";
  auto& device = world().part<engine::Preferences>();
  bool hasLetter = !iconLabel->text().empty() && std::isalpha(static_cast<unsigned char>(iconLabel->text().back()));
  if (!hasLetter || device.integer(told) == 1 || !UICtrl::Inst || !UICtrl::Inst->IsMainScreenFree()) return;
  if (QX_ToolTip::SetUpdateToolTIpData(LocalizationUI::GetUiText("UI_LETTERS"), node().worldPosition(), true))
    device.set(told, 1);
}

void QX_PriceAssetActiveUpdate::UpdateIconBuffAllow() {
  if (!Icon_Up) return;
  auto raises = [](int kind) { return Account::Inst && Account::Inst->turboMode->ContainsKey(kind); };
  Icon_Up->setActive((aSSET == REWARD_TYPE::KARMA && raises(ShopBuff::SOUL_GET_INCREASE)) ||
                     (aSSET == REWARD_TYPE::GOLD && raises(ShopBuff::GOLD_GET_INCREASE)));
}

void QX_PriceAssetActiveUpdate::PlayGettingANi() {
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
