#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/events/GameEventHandler.h"
#include "game/shop/points/QX_ShopItemVIP.h"
#include "game/shop/points/QX_ShopVIPCostume.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/ui/lists/TabItemList.h"

/// What a shop for points offers in the chosen tab: cards, or one costume. It listens to GAMEINFO_TAP.
class QX_ShopVIPTable : public GameEventHandler {
 public:
  void SetShopItem(const Excel::ShopInfoList::Products& list);
  void ReSetPosition();

  std::vector<GameEventType> EventList() override { return {GameEventType::GAMEINFO_TAP}; }
  void HandleGameEvent(GameEvent& ge) override;
  void OnDestroyed() override { itemLists.clear(); }

 private:
  void ShowCards(TabItemList tab, Color background);
  Routine ReSetPositionSoon();

  LINK(ScrollView, ScrollPanel);
  LINK(Arrangement, GridView);
  LINK(QX_ShopItemVIP, Origin);
  LINK(Sprite, bgSprite);
  LINK(Node, defaultTable);
  LINK(QX_ShopVIPCostume, costumeTable);
  // Who sells, below a single row of cards. Each shop puts in his picture and what he says; some have nobody.
  LINK_OPTIONAL(Node, seller);
  LINK_OPTIONAL(Sprite, sellerFigure);
  LINK_OPTIONAL(Label, sellerWords);
  SETTING(Color, blue, (Color::white()));
  SETTING(Color, purple, (Color::white()));
  SETTING(Color, yellow, (Color::white()));

  std::vector<Ref<QX_ShopItemVIP>> itemLists;
  TabItemList lastSelectTab{};
  RoutineHandle settling;
};
