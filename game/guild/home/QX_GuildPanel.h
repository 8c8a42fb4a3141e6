#pragma once
#include <vector>

#include "game/guild/GuildScreens.h"
#include "game/guildraid/result/QX_GuildAchieve.h"
#include "game/shop/assetbar/QX_PriceAssetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// The guild's screen. It looks how things stand whenever it opens, and shows the pages of a member, or those of
/// somebody who may become one. A new page needs a GuildPage and its place in the panel's file, nothing else.
class QX_GuildPanel : public BasePanel {
 public:
  QX_GuildPanel();
  static inline TabItemList TabItem = TabItemList::NONE;  ///< that shows, or showed last

  /// Asks the cloud anew, and shows the first page of what the player is now.
  engine::Task<> CheckUserGuildInfo();

  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  bool ignoreVolumeDown() const override { return true; }
  void OnDestroyed() override { pages.clear(); }

 private:
  engine::Task<int> LoadAll();
  void ShowTabs();
  void ShowPage(TabItemList tab);
  static engine::Task<> LookAgain();
  void OnClickShop();
  GuildPage* PageOf(TabItemList tab) const;

  LINK(QX_Game_TabList, TabList);
  LINK(QX_PriceAssetList, priceAssetList);
  LINK(QX_GuildAchieve, GuildAchieve);
  std::vector<Ref<GuildPage>> pages;
  int loads = 0;  // the newest one decides what shows
};
