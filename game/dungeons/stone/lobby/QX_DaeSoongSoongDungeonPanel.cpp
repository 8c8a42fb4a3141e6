/*
 * Switches the lobby between its tabs by events. InitChild() draws no tab itself: it sends
 * GAMEINFO_TAP, and ChildHandleGameEvent() shows the chosen part and has it draw itself.
 */
#include "game/dungeons/stone/lobby/QX_DaeSoongSoongDungeonPanel.h"

#include "game/core/events/GameEventSubject.h"
#include "game/ui/UICtrl.h"
#include "game/ui/screens/QX_Cartoon.h"

REGISTER_COMPONENT(QX_DaeSoongSoongDungeonPanel);

using enum TabItemList;

void QX_DaeSoongSoongDungeonPanel::InitChild(const PanelData&) {
  Detail->SetParent(*this);
  TabList->SetNewTapList({DaeSoongSoong_Info, DaeSoongSoong_BossInfo, DaeSoongSoong_Ranking});
  // The first draw turns before the player's eyes, so it waits for the story.
  auto begin = [] { GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(DaeSoongSoong_Info)); };
  // True means there is no story to wait for, so the day begins at once; otherwise begin is left
  // with the cartoon.
  if (QX_Cartoon::ViewCartoon(QX_Cartoon::CartoonList::StoneDungeonCartton, begin)) begin();
}

/// The ranking hears of its tab itself.
void QX_DaeSoongSoongDungeonPanel::ChildHandleGameEvent(GameEvent& ge) {
  curTab = TabItemList(ge.ReadInt());
  // The comparison needs the three tabs to stay in this order in TabItemList, with nothing foreign
  // between them.
  if (curTab < DaeSoongSoong_Info || curTab > DaeSoongSoong_Ranking) return;
  Detail->node().setActive(curTab == DaeSoongSoong_Info);
  DetailBoss->node().setActive(curTab == DaeSoongSoong_BossInfo);
  if (curTab == DaeSoongSoong_Info) Detail->Init();
  if (curTab == DaeSoongSoong_BossInfo) DetailBoss->Show();
}

void QX_DaeSoongSoongDungeonPanel::OnClickCloseBtn() {
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_DungeonListPanel);
  EndPanel();
}
