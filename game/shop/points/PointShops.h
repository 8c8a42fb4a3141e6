#pragma once
// The shops that are paid in points: the one beside the main shop, the guild's and the infinity dungeon's. Each comes
// back on the tab that it was left on. A new one is a class over PointShopPanel and a template with
// UI/UIContent/PointShopTable in it: game/raid/season/QX_RaidShop.h.
#include "engine/widgets/Label.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

class PointShopPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 protected:
  explicit PointShopPanel(QX_Game_TabList::Tabs tabs, TabItemList first);
  virtual void ShowBalances() = 0;
  virtual bool OpensOnLastTab() const { return true; }  ///< otherwise always on its first one
  static void ShowBalance(Label& label, REWARD_TYPE currency);

 private:
  LINK(QX_Game_TabList, tabList);
  const QX_Game_TabList::Tabs tabs_;
  const TabItemList first_;
  TabItemList LastSelectTab;
};

class QX_ShopVIP : public PointShopPanel {
 public:
  QX_ShopVIP();

 protected:
  void ShowBalances() override;

 private:
  LINK(Label, vipPointLabel);
  LINK(Label, gotchaPointLabel);
};

class QX_GuildShop : public PointShopPanel {
 public:
  QX_GuildShop();
  void EndPanel() override;

 protected:
  void ShowBalances() override;

 private:
  LINK(Label, nsfPointLabel);
};

class QX_InfShop : public PointShopPanel {
 public:
  QX_InfShop();
  void EndPanel() override;

 protected:
  void ShowBalances() override;

 private:
  LINK(Label, nsfPointLabel);
};
