/*
 * Brings the dungeon up to date on entry and then switches between its map and its ranking.
 * InitChild() ends, at once or after the ranking's answer, in an event for the map's tab;
 * ChildHandleGameEvent() receives it and opens the panel that belongs to the tab. update() writes
 * the time left, and EndPanel() takes map and ranking along.
 */
#include "game/infinity/screens/QX_InfinityDGLobbyPanel.h"

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/ranking/InfinityRanking.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_InfinityDGLobbyPanel);

using enum TabItemList;

namespace {

/// The account remembers by this that it has seen how the dungeon works.
const std::string explained = "InfinityGuide";

}  // namespace

void QX_InfinityDGLobbyPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  explainsItself = data.Get<int>(0) && !Account::Inst->menuNotifi->ContainsKey(explained);
  InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  if (dungeon.GetSeasonCalculateRemainSec() > 0) {  // a fight has lasted into the hour in which nobody may enter
    QX_NoticePanel::ViewPopupPanel(Excel::LanguageEnum::InfDungeon_UTC_016, [] { Leave(); });
    return;
  }
  // The game may have been running since yesterday.
  dungeon.CheckNextInitializeTime();
  // Recovery has to come before the dead are taken from the team, or heroes healed overnight would
  // lose their places. MakeTeam() comes last, as it needs to know who is left.
  dungeon.CheckNextUnitRecoveTime();
  dungeon.RemoveTeamSetDeadUnit();
  dungeon.MakeTeam();
  _remainTimeCnt = 0;
  TabList->SetNewTapList({InfinityDG_TileMap, InfinityDG_Ranking, InfinityDG_Shop});
  // A score below zero means that the ranking has not been heard from yet.
  if (dungeon.ranking->score() >= 0) return RefreshUIMenuAll();
  SmallConnectPanel::ShowSmallConnectingPanel();
  // The answer may come after the player has left. The waiting sign must go in any case, but the
  // tabs only open on a panel that still exists and is open.
  dungeon.ranking->GetMyRankingData([self = Ref(this)] {
    SmallConnectPanel::EndSmallConnectingPanel();
    if (self && self->IsOpen()) self->RefreshUIMenuAll();
  });
}

void QX_InfinityDGLobbyPanel::RefreshUIMenuAll() {
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(InfinityDG_TileMap));
}

void QX_InfinityDGLobbyPanel::ChildHandleGameEvent(GameEvent& ge) {
  auto tab = TabItemList(ge.ReadInt());
  if (tab == InfinityDG_Shop) {
    // The shop opens over the current tab, which is neither closed nor unmarked.
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfShop);
  } else if (tab == InfinityDG_TileMap || tab == InfinityDG_Ranking) {
    bool isMap = tab == InfinityDG_TileMap;
    UICtrl::Inst->EndPanel(isMap ? UI_PANEL::QX_InfinityDGRankingPanel : UI_PANEL::QX_InfinityDGMapPanel);
    UICtrl::Inst->ShowPanel(isMap ? UI_PANEL::QX_InfinityDGMapPanel : UI_PANEL::QX_InfinityDGRankingPanel);
    TabList->SetTabBtnIsEnable(tab, true);
    // The guide waits until the map shows and comes once; the ranking leaves the flag untouched.
    if (!isMap || !std::exchange(explainsItself, false)) return;
    Account::Inst->menuNotifi->UpdateMenunotifi(explained);
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGGuidPanel);
  }
}

void QX_InfinityDGLobbyPanel::update() {
  std::int64_t now = TimeControl::Secs();
  // The text is written once a second, not every frame.
  if (!IsOpen() || !Account::isSetInst() || now == _remainTimeCnt) return;
  _remainTimeCnt = now;
  std::int64_t left = Account::Inst->InfinityDG->GetInitializeTimeSpan();
  RemainTimeLable->setText(left > 0 ? TimeControl::ConvertSecToTimeTypeString(double(left), 1) : "-");
}

void QX_InfinityDGLobbyPanel::EndPanel() {
  UICtrl::Inst->EndPanel(UI_PANEL::QX_InfinityDGMapPanel);
  UICtrl::Inst->EndPanel(UI_PANEL::QX_InfinityDGRankingPanel);
  BasePanel::EndPanel();
}

void QX_InfinityDGLobbyPanel::OnClickCloseBtn() {
  EndPanel();
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_DungeonListPanel);
}

bool QX_InfinityDGLobbyPanel::Leave() {
  // Asked before the panel ends, since afterwards the answer would be lost.
  bool isOpen = UICtrl::Inst->IsActivePanel(UI_PANEL::QX_InfinityDGLobbyPanel);
  UICtrl::Inst->EndPanel(UI_PANEL::QX_InfinityDGLobbyPanel);
  return isOpen;
}
