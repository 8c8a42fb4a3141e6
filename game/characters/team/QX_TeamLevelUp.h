#pragma once
// Where gold becomes strength: a row for everybody who can rise, the party beside them, and above them what a press
// buys.
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/characters/team/QX_TeamLevelUp_LeftUnit.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/characters/team/QX_TeamList.h"
#include "game/characters/team/season2/QX_TeamLevelUp_LeftUnitS2.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

class QX_TeamLevelUp : public BasePanel {
 public:
  QX_TeamLevelUp();
  static std::vector<int> Party();  ///< who fights now, by place; -1 in an empty one

  /// The tab to show, else the one that showed last; and whether to show who holds up the others, if anybody does.
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void ChildClearObj() override { CloseExplanation(); }
  bool ignoreVolumeDown() const override { return true; }
  void OnDestroyed() override { levelUpList.clear(); }

  void OnClick();  ///< who fights
  CLICK(QX_TeamLevelUp, OnClick);
  /// The others can't rise before this hero has: his row comes into sight, and says so.
  void ShowWhoIsBehind(const Character& behind);
  void ViewInfo();  ///< the box that says what the places are for, which shows at first
  CLICK(QX_TeamLevelUp, ViewInfo);

 private:
  QX_TeamLevelUp_Upgrade* Row(std::size_t index);
  void MakeRows(int places);
  void ShowParty();
  void StoreParty();
  Routine ResetPosition();
  Routine ShowNewcomer();
  Routine LeadToWhoMatters(bool isByGuide);
  QX_TeamLevelUp_Upgrade* BringIntoSight(int hero);  ///< his row, if he has one
  Routine Explain(Ref<QX_TeamLevelUp_Upgrade> row);
  void CloseExplanation();

  LINK(QX_TeamLevelUp_Upgrade, TopUnit);
  LINK(Arrangement, gridControl);
  LINK(ScrollView, scrollView);
  LINK(QX_TeamLevelUp_LeftUnit, leftUnitSeason1);
  LINK(QX_TeamLevelUp_LeftUnitS2, leftUnitSeason2);
  LINK(Node, infoObj);
  LINK(Node, AirAttackInfoObj);
  LINK(Label, holdTip);
  LINK(QX_Game_TabList, TabList);
  LINK(Node, placementBtn);
  Ref<QX_ToolTip> explanation;  // the bubble beside a row; it goes with the tab and with the panel
  PartyList party;              // what the screen of places works on
  TabItemList currentTab = TabItemList::TeamLevelUp;
  std::vector<Ref<QX_TeamLevelUp_Upgrade>> levelUpList;  // the places of the party, then everybody else
};
