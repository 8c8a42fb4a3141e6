/*
 * Draws the way through the dungeon and takes the player from floor to floor. A touched tile goes
 * to OnCallbackNextSlot(), which remembers its number and opens the panel for its type. When that
 * is done, an event comes back: one records the step with the remembered number and saves, another
 * records a lost fight. The team is edited in a list shared with the team screen and taken over on
 * a further event. After each change the portraits and numbers are refreshed, and after a step or
 * a defeat the lines too.
 */
#include "game/infinity/screens/QX_InfinityDGMapPanel.h"

#include <algorithm>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/team/QX_TeamList.h"
#include "game/core/Game.h"
#include "game/core/MyExtensions.h"
#include "game/core/SaveNow.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/ranking/InfinityRanking.h"
#include "game/infinity/screens/QX_InfinityDGLobbyPanel.h"
#include "game/infinity/tiles/QX_InfinityDGRevivePanel.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(InfinityNextReward);
REGISTER_COMPONENT(QX_InfinityDGMapPanel);

using Excel::SheetList;
using Text = Excel::LanguageEnum;
using enum GameEventType;
namespace InfDGTileType = App::Enum::InfDGTileType;

FORGET([] { QX_InfinityDGMapPanel::IsBattleWinSceneMove = false; });

void InfinityNextReward::Show() {
  auto* floor = SheetList::Inst->dic_InfDungeonBase->NextReward(Account::Inst->InfinityDG->StageRecordCount());
  // Without a further reward the count is 0 and all items are hidden. It is measured by RewardType
  // alone, so RewardValue and RewardCount must be at least as long.
  std::size_t count = floor ? std::min(floor->RewardType.size(), RewardItems.size()) : 0;
  RewardLabel->setText(floor ? FormatText(Say(Text::InfDungeon_UTC_029), floor->Stage) : Say(Text::UI_ETC_450));
  for (std::size_t i = 0; i < RewardItems.size(); i++) {
    // A type of 0 is an empty entry within the row.
    bool shows = i < count && floor->RewardType[i] != 0;
    RewardItems[i]->node().setActive(shows);
    if (shows) RewardItems[i]->SetReward(floor->RewardType[i], floor->RewardValue[i], floor->RewardCount[i]);
  }
}

QX_InfinityDGMapPanel::QX_InfinityDGMapPanel() {
  EventTypeList = {CHARACTER_REPOSITION_DATA, INFINITYDG_MAP_NEXT_TILE_MOVE, INFINITYDG_MAP_BATTLE_FAILED_TILE_HOLD,
                   INFINITYDG_REOPEN_TEAMSETTING_POPUP};
}

void QX_InfinityDGMapPanel::InitChild(const PanelData&) {
  if (!Account::isSetInst()) return;
  AllClearPanel->setActive(false);
  ConfirmTeamSetting->SetText(Text::UI_ETC_335);
  ConfirmTeamSetting->SetEventDelegate([this] { OnClick_TeamSetting(); });
  RefreshUIMenuAll();
  RefreshMapScrollList();
  // Reading the flag also clears it, so the prize of a victory shows once and not at every
  // opening.
  if (std::exchange(IsBattleWinSceneMove, false)) CheckBossStageClearReward();
}

void QX_InfinityDGMapPanel::RefreshUIMenuAll() {
  InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  // The dead leave the team before the portraits are set; places beyond the team's end get 0.
  dungeon.RemoveTeamSetDeadUnit();
  for (std::size_t i = 0; i < TeamPortraits.size(); i++)
    TeamPortraits[i]->SetPcUnit(i < dungeon.TeamSetUnits.size() ? dungeon.TeamSetUnits[i] : 0, false, nullptr);
  AllDown->setActive(!dungeon.IsAnybodyAlive());
  AllDown->find<Label>()->setText(InfinityDGControl::AllDownText());
  ActiveBuffObj->setActive(!dungeon.ActiveBuffs.empty());
  ActiveBuffLabel->setText(std::to_string(dungeon.ActiveBuffs.size()));
  // The score is negative until the ranking has answered, and shows as 0 until then.
  TotalScore->setText(FormatNumber(std::max(dungeon.ranking->score(), 0), "N0"));
  NextReward->Show();

  auto* season = InfinityDGControl::GetNowSeasonInfo();
  if (!season) return;
  DebuffLabel->setText(season->SeasonDebuff_Text);
  for (std::size_t i = 0; i < DebuffUnitFaces.size(); i++) {
    bool shows = i < season->SeasonDebuff_Face.size();
    DebuffUnitFaces[i]->node().setActive(shows);
    if (shows)
      MyExtensions::SetNewImg(*DebuffUnitFaces[i], "Atlas/Portrait01/Face01", season->SeasonDebuff_Face[i] + "_s");
  }
}

void QX_InfinityDGMapPanel::RefreshMapScrollList() {
  const Excel::InfDungeonBaseDic& floors = *SheetList::Inst->dic_InfDungeonBase;
  std::size_t at = 0;
  for (const Excel::InfDungeonBase& floor : floors.Values()) {
    // Lines are made once and reused. One that could not be made is kept as an empty reference, so
    // the position still matches the floor.
    if (at == _mapSlotLines.size()) {
      Node* made =
          world().part<Templates>().make("UI/InfinityDungeon/SubModule/Item_InfinityDGFloor", &MapGridObj->node());
      _mapSlotLines.emplace_back(made ? made->get<QX_InfinityDGMapSlotList_tem>() : nullptr);
    }
    if (auto& line = _mapSlotLines[at++]) {
      // The line may have been hidden by an earlier, shorter list.
      line->node().setActive(true);
      line->SetData(floor, [this](int tile) { OnCallbackNextSlot(tile); });
    }
  }
  for (; at < _mapSlotLines.size(); at++)
    if (_mapSlotLines[at]) _mapSlotLines[at]->node().setActive(false);
  MapGridObj->arrange();
  MapScrollView->invalidateBounds();
  // The move below is relative, so it needs the start of the list as its origin, and the bounds
  // must be measured after the lines are arranged.
  MapScrollView->resetPosition();

  // The floor where he stands has two behind it, and as many ahead as the screen holds.
  constexpr int behind = 2, last = 6;
  // With 30 floors and 10 steps the list moves by 8 cells. With 28 steps the place is held at 24
  // and the list moves by 22, which keeps the last floors in view. At the start, or with fewer
  // than six floors, it does not move.
  int here = std::min(Account::Inst->InfinityDG->StageRecordCount(), int(floors.Count()) - last);
  MapScrollView->moveRelative({-MapGridObj->cell.x * float(std::max(here - behind, 0)), 0});
  MapScrollView->restrictWithinBounds(true);
}

/// Given when the fight was won; here it is only shown.
void QX_InfinityDGMapPanel::CheckBossStageClearReward() {
  // The step is already recorded, so the count itself is the floor just won and not the next one.
  auto* floor = SheetList::Inst->dic_InfDungeonBase->Floor(Account::Inst->InfinityDG->StageRecordCount());
  if (floor) QX_RewardGetPanel::ShowRewardPopup(floor->Rewards(), "", "");
}

// --- a step ----------------------------------------------------------------------------------------------------------

void QX_InfinityDGMapPanel::OnCallbackNextSlot(int stageTileNum) {
  if (!Account::isSetInst()) return;
  InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  // When the week has turned, the touched tile belongs to a way that no longer counts. Nothing is
  // chosen, and the player is led out to enter anew.
  if (dungeon.CheckNextInitializeTime()) {
    QX_NoticePanel::ViewPopupPanel(Text::InfDungeon_UTC_024, [] { QX_InfinityDGLobbyPanel::Leave(); });
    return;
  }
  // A new day does not stop the step; only the portraits have to show who is well again.
  if (dungeon.CheckNextUnitRecoveTime()) RefreshUIMenuAll();
  // The events that report the result do not carry the number, so it must be kept here before
  // anything opens.
  _choiceNextTileNum = stageTileNum;
  // After four steps this asks for floor 5. Beyond the last floor the index becomes -1, no tile is
  // found and the touch does nothing.
  auto* floor = SheetList::Inst->dic_InfDungeonBase->Floor(dungeon.StageRecordCount() + 1);
  int index = floor ? floor->TileAt(stageTileNum) : -1;
  auto* tile = SheetList::Inst->dic_InfDungeonTile->TryGetValue(index);
  if (!tile) return;
  dungeon.SetLastChoiceNextTile(stageTileNum, index);
  switch (tile->TileType) {
    case InfDGTileType::Battle:
      UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGBattlePanel, {index});
      break;
    case InfDGTileType::Box:
      UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGItemRewardPanel, {index});
      break;
    case InfDGTileType::Buff:
      UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGBuffRewardPanel, {index});
      break;
    case InfDGTileType::Heal:
      UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGRecoveryPanel, {index});
      break;
    case InfDGTileType::Revive:
      UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGRevivePanel, {index});
      break;
    case InfDGTileType::Clear:
      AllClearPanel->setActive(true);
      // This tile has no panel of its own, so the step is reported right here, by the same event
      // that the panels of other tiles lead to.
      GameEventSubject::SendGameEvent(INFINITYDG_MAP_NEXT_TILE_MOVE);
      break;
  }
}

void QX_InfinityDGMapPanel::MoveToNextTile() {
  Account::Inst->InfinityDG->SetStageClearAndMove(_choiceNextTileNum);
  SaveNow();
  RefreshUIMenuAll();
  RefreshMapScrollList();
  // Last on purpose: the shrine's remembered choice goes only when the step has been recorded and
  // saved. Were it dropped first, a game ending in between would have neither.
  QX_InfinityDGRevivePanel::DeleteSaveList();
}

void QX_InfinityDGMapPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  if (ge == INFINITYDG_MAP_NEXT_TILE_MOVE) {
    MoveToNextTile();
  } else if (ge == INFINITYDG_MAP_BATTLE_FAILED_TILE_HOLD) {
    // Uses the same remembered number as a step, but records a defeat on that tile; the lines are
    // rebuilt to show it.
    dungeon.SetStageBattleFailed(_choiceNextTileNum);
    RefreshUIMenuAll();
    RefreshMapScrollList();
  } else if (ge == CHARACTER_REPOSITION_DATA) {
    // The very list that OnClick_TeamSetting() handed to the team screen, so the event needs no
    // data of its own.
    dungeon.SetTeamSetting(*_teamSetting);
    RefreshUIMenuAll();
  } else if (ge == INFINITYDG_REOPEN_TEAMSETTING_POPUP) {
    // The open screen still holds the team from before a revival. Closing and opening it fills the
    // list afresh from the dungeon.
    UICtrl::Inst->EndPanel(UI_PANEL::QX_TeamSetting);
    OnClick_TeamSetting();
  }
}

// --- what else can be opened -----------------------------------------------------------------------------------------

void QX_InfinityDGMapPanel::OnClick_TeamSetting() {
  InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  // Must come before the dead are sorted out, or somebody healed by a new day would be left out of
  // the team.
  dungeon.CheckNextUnitRecoveTime();
  dungeon.RemoveTeamSetDeadUnit();  // whoever was just brought back stands in his place again
  *_teamSetting = dungeon.TeamSetUnits;
  // The team screen gets a full row of places, with -1 for an empty one: if there are five, a team
  // of 1001 and 1002 is followed by three times -1.
  _teamSetting->resize(InfinityDGControl::MaxTeamSetUnit, -1);
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_TeamSetting, {_teamSetting, true, int(BattleType::InfiDG)});
}

void QX_InfinityDGMapPanel::OnClick_ActiveBuffList() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinituDGBuffListPanel); }
void QX_InfinityDGMapPanel::OnClick_GuideInfinityGD() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGGuidPanel); }

bool QX_InfinityDGMapPanel::BackButtonControl() {
  // Only when the lobby was not open does the key do what it does on other panels.
  return QX_InfinityDGLobbyPanel::Leave() || BasePanel::BackButtonControl();
}

void QX_InfinityDGMapPanel::EndPanel() {
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGLobbyPanel);
  BasePanel::EndPanel();
}
