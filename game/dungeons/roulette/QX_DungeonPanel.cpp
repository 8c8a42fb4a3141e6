/*
 * Opens the dungeon window and switches between its ladders. Tab changes travel as GAMEINFO_TAP:
 * InitChild() sends one itself, and the handler stores the tab, shows the matching entry and calls
 * its Init(). The static tabItem decides which entry is meant. While that entry is on its way into
 * a battle, the close button does nothing and the back button is not passed on to the base class.
 */
#include "game/dungeons/roulette/QX_DungeonPanel.h"

#include "game/account/Account.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/guide/GuideMove.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"
#include "game/ui/screens/QX_Cartoon.h"

REGISTER_COMPONENT(QX_DungeonPanel);
REGISTER_COMPONENT(QX_DungeonChoice);

using enum TabItemList;

FORGET([] { QX_DungeonPanel::tabItem = DungeonEnterPanel; });

/// On the game's calendar; the day is written as its digits.
bool QX_DungeonPanel::IsEventOver() {
  // The last two digits are the day, the two before them the month, and the rest the year.
  int day = GameManager::GetParse_Int(Excel::SheetList::Inst->dic_CONST_STRING->EventDungeonEnd);
  // The event is over as soon as the named day begins, not when it ends.
  return TimeControl::UTCNOW() >= DateTime::Of(day / 10000, day / 100 % 100, day % 100);
}

void QX_DungeonPanel::InitChild(const PanelData&) {
  for (Node* hidden : {InfoObj.get(), &RouletteDungeonEnterPanel->node(), &EventRouletteDungeonEnterPanel->node()})
    hidden->setActive(false);
  if (!Account::isSetInst()) return;
  priceAssetList->AddReward({REWARD_TYPE::DUNGEON_TICKET});
  QX_Game_TabItem::Tabs tabs{DungeonEnterPanel};
  // A remembered event tab has to be dropped here, or the window would open on an entry that has
  // no tab.
  if (IsEventOver())
    tabItem = DungeonEnterPanel;
  else
    tabs.push_back(EventDungeonEnterPanel);
  TabList->SetNewTapList(tabs);
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(tabItem));
  // The first turn of the windows is to be seen, and the story covers it.
  QX_Cartoon::ViewCartoon(QX_Cartoon::CartoonList::DungeonCartton, [self = Ref<QX_DungeonPanel>(this)] {
    // The window may have been closed while the story ran.
    if (self && self->IsOpen()) self->Entry().Turn();
  });
  TellGuide(GuideMove::Dungeon);
}

/// Other windows have tabs, too, and may open above this one: theirs must not change which ladder the player is on.
void QX_DungeonPanel::ChildHandleGameEvent(GameEvent& ge) {
  auto tab = TabItemList(ge.ReadInt());
  if (!Account::isSetInst()) return;
  if (tab == DaeSoongSoong_Panel) {
    tabItem = DungeonEnterPanel;
    EndPanel();
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_DaeSoongSoongDungeonPanel);
    return;
  }
  if (tab != DungeonEnterPanel && tab != EventDungeonEnterPanel) return;
  // Has to be set before the lines below, since IsEvent() and Entry() read it.
  tabItem = tab;
  InfoObj->setActive(false);
  RouletteDungeonEnterPanel->node().setActive(!IsEvent());
  EventRouletteDungeonEnterPanel->node().setActive(IsEvent());
  Entry().Init();
}

bool QX_DungeonPanel::BackButtonControl() { return Entry().IsEntering() || BasePanel::BackButtonControl(); }

void QX_DungeonPanel::OnClickInfoBtn() {
  InfoObj->setActive(!InfoObj->activeSelf());
  Entry().StopStars();
}

void QX_DungeonPanel::OnClickCloseBtn() {
  if (Entry().IsEntering()) return;
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_DungeonListPanel);
  EndPanel();
}

// Both buttons end up here, so either answer leads on to the next level.
void QX_DungeonChoice::Onclick_Right() {
  EndPanel();
  GameEventSubject::SendGameEvent(GameEventType::DUNGEON_CALL_NEXTLEVEL);
}
