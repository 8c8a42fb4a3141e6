/*
 * Prepares the main screen as its panel is set up: diamonds go into the asset bar, an event
 * announces the panel, and an existing account's shop buffs are reset.
 */
#include "game/hud/QX_AssetPanel.h"

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/assetbar/QX_PriceAssetList.h"

REGISTER_COMPONENT(QX_AssetPanel);

void QX_AssetPanel::InitChild(const PanelData&) {
  node().find<QX_PriceAssetList>()->AddReward({REWARD_TYPE::DIAMOND});
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UI_EVENT, true);
  if (Account::Inst) Account::Inst->shops->ResetShopBuff();
}
