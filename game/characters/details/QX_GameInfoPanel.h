#pragma once
// A hero's page: portraits below, tabs above, and between them the pages of the chosen tab.
//
// A page is a widget in "UI/QX_GameInfoPanel" that listens to CHARACTER_SELECT_BOTTOM_LIST and shows itself while
// TapItem is its own tab. It may hear whom to show before its tab is announced, and again after it, so filling it must
// be cheap, and end in the same view. The pages of the account (memorials and the like) hear the touch hero's id.
#include "game/characters/details/QX_Portrait_ToolTip.h"
#include "game/characters/team/QX_TeamList.h"
#include "game/ui/lists/QX_Game_TabList.h"
#include "game/ui/lists/TabItemList.h"

class Character;

class QX_GameInfoPanel : public QX_TeamList {
 public:
  QX_GameInfoPanel();

  /// The tab that shows, or that showed last.
  static inline TabItemList TapItem = TabItemList::Upgrade_Character;

  void InitChild(const PanelData& data) override;  ///< the tab, and whether it is to show the touch hero
  void ChildHandleGameEvent(GameEvent& ge) override;
  void OnClick(int) override {}
  /// The others can't rise before this hero has: his portrait comes into sight, and says so.
  void ShowWhoIsBehind(const Character& behind);
  bool ignoreVolumeDown() const override { return true; }

 private:
  void ShowTab(TabItemList tab);
  void ShowInfo(GameEvent& ge);
  int SetTeamItemListSetting(const std::vector<int>& CreateUnitList, bool withOutCar);
  int WithoutTouchHero();
  Routine ScrollResetor();
  Routine Explain(Ref<QX_TeamSetting_Item> portrait, std::string text);

  LINK(QX_Game_TabList, TabList);
  LINK(Node, BottomBG);
  LINK(QX_Portrait_ToolTip, toolTip);
};
