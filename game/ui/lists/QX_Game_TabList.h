#pragma once
// The tab bar: UI/Parts/TabBar. A panel fills it when it opens, and says which tab shows first:
//
//   tabList->SetNewTapList({TabItemList::Reward_Achievements, TabItemList::Reward_PostOffice});
//   GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(TabItemList::Reward_Achievements));
//
// Everybody who cares listens to GAMEINFO_TAP: the tabs, the bar's title, the lists, the panel.
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/lists/TabItemList.h"

class QX_Game_TabItem : public GameEventHandler {
 public:
  using Tabs = std::vector<TabItemList>;

  void SetNewTapInfo(TabItemList tab, bool firstOfOne);
  void SetTabGroup(std::shared_ptr<const Tabs> group) { thisTabGroup = std::move(group); }
  /// The chosen tab cannot be pressed again.
  void SetBtnIsEnable(bool OnOff);
  void UpdateNotification();
  TabItemList Tab() const { return tapItem; }

  /// When a tab wears a dot, or a number. Each room says so for its own tabs, beside what the dot is about:
  ///   static const QX_Game_TabItem::Badge mails(TabItemList::Reward_PostOffice, [] { return hasMail(); });
  struct Badge {
    Badge(TabItemList tab, std::function<bool()> shows);
  };
  /// The number itself; none at 0.
  struct CountBadge {
    CountBadge(TabItemList tab, std::function<int()> count);
  };

  void created() override;
  void HandleGameEvent(GameEvent& ge) override;
  std::vector<GameEventType> EventList() override;
  void ChildUpdateAllInfo() override;

 private:
  void OnClick();
  Routine CallOnClick();

  LINK(Sprite, TapOnSprite);
  LINK(Sprite, TapOffSprite);
  LINK(Label, TapName);
  LINK(Button, ControlBtn);
  LINK(Node, notice);
  LINK(Label, TabOnDesc);
  LINK(Label, TabOffDesc);
  LINK(Sprite, TabOnBg);
  LINK(Sprite, TabOffBg);
  LINK(Label, tabCountNofi);
  bool isTapOn = false;
  std::shared_ptr<const Tabs> thisTabGroup;
  TabItemList tapItem = TabItemList::NONE;
  RoutineHandle call;
};

class QX_Game_TabList : public GameEventHandler {
 public:
  using Tabs = QX_Game_TabItem::Tabs;

  void SetNewTapList(const Tabs& tabList);
  void SetTabBtnIsEnable(TabItemList tabType, bool isOnOff);
  bool isContainsTap(TabItemList tap) const;
  void SetTabNameData(TabItemList tap);

  void HandleGameEvent(GameEvent& ge) override;
  std::vector<GameEventType> EventList() override { return {GameEventType::GAMEINFO_TAP}; }
  void ChildUnregisterGameEvent() override;
  void OnDestroyed() override { CreateList.clear(); }

 protected:
  virtual const char* OriginItem() const { return "UI/UIContent/TabItem"; }

 private:
  void SendTapGroup();

  LINK_OPTIONAL(Sprite, IconSprite);
  LINK_OPTIONAL(Label, SelectTapName);
  LINK_OPTIONAL(Label, AddText);
  LINK(Arrangement, grid);
  SETTING(float, room, 1228);  ///< for all tabs together, up to the panel's close button; smaller ones hold more
  std::shared_ptr<Tabs> thisGroup = std::make_shared<Tabs>();  // every tab that it was ever given
  std::map<TabItemList, Ref<QX_Game_TabItem>> CreateList;
};
