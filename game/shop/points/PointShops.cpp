#include "game/shop/points/PointShops.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/guild/GuildControl.h"
#include "game/shop/PriceAssetList.h"

REGISTER_COMPONENT(QX_ShopVIP);
REGISTER_COMPONENT(QX_GuildShop);
REGISTER_COMPONENT(QX_InfShop);

using enum TabItemList;
using enum GameEventType;

PointShopPanel::PointShopPanel(QX_Game_TabList::Tabs tabs, TabItemList first)
    : tabs_(std::move(tabs)), first_(first), LastSelectTab(first) {
  EventTypeList = {GAMEINFO_TAP, REFRESH_SHOP_ITEM};
}

void PointShopPanel::ShowBalance(Label& label, REWARD_TYPE currency) {
  label.setText(Account::Inst->assets->Assets(currency).Value().ToOriginString(true));
}

/// Its table draws nothing anew for the tab that it shows: REFRESH_SHOP_ITEM does.
void PointShopPanel::InitChild(const PanelData&) {
  if (!Account::isSetInst()) return;
  ShowBalances();
  tabList->SetNewTapList(tabs_);
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(OpensOnLastTab() ? LastSelectTab : first_));
  GameEventSubject::SendGameEvent(REFRESH_SHOP_ITEM);
}

/// The screen below hears and sends the same events with tabs of its own.
void PointShopPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  if (ge == REFRESH_SHOP_ITEM) return ShowBalances();
  TabItemList tab{ge.ReadInt()};
  if (std::ranges::find(tabs_, tab) != tabs_.end()) LastSelectTab = tab;
}

// --- beside the main shop --------------------------------------------------------------------------------------------

QX_ShopVIP::QX_ShopVIP() : PointShopPanel({Vip_Gem, Vip_Ticket, Vip_Weapon, Vip_Costume, Gacha}, Vip_Gem) {}

void QX_ShopVIP::ShowBalances() {
  ShowBalance(*vipPointLabel, REWARD_TYPE::VIP_POINT);
  ShowBalance(*gotchaPointLabel, REWARD_TYPE::GOTCHA_MILEAGE_POINT);
}

// --- the guild's -----------------------------------------------------------------------------------------------------

QX_GuildShop::QX_GuildShop() : PointShopPanel({Guild_Shop_Costume, Guild_Shop_Item}, Guild_Shop_Item) {}

void QX_GuildShop::ShowBalances() { ShowBalance(*nsfPointLabel, REWARD_TYPE::GUILD_COIN); }

/// The guild's screen below goes back to its own tab when this has closed.
void QX_GuildShop::EndPanel() {
  if (Account::isSetInst())
    GameEventSubject::SendGameEvent(GAMEINFO_TAP,
                                    int(Account::Inst->Guild->IsMembershipRegular() ? Guild_Tribe : Guild_Make));
  BasePanel::EndPanel();
}

// --- the infinity dungeon's ------------------------------------------------------------------------------------------

QX_InfShop::QX_InfShop() : PointShopPanel({InfinityDG_Shop_Costume, InfinityDG_Shop_Item}, InfinityDG_Shop_Item) {}

void QX_InfShop::ShowBalances() { ShowBalance(*nsfPointLabel, REWARD_TYPE::INFINITY_COIN); }

void QX_InfShop::EndPanel() {
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(InfinityDG_TileMap));
  BasePanel::EndPanel();
}
