/*
 * Declares the lobby panel, which holds the three tabs and stands between them and the rest of the
 * game. Tab events choose the visible part, and the steps of the slot animation are handed on to
 * Detail, which keeps all the state of a turn.
 */
#pragma once
#include "game/dungeons/stone/lobby/DaeSoongSoongDetail.h"
#include "game/dungeons/stone/lobby/DaeSoongSoongDetail_Boss.h"
#include "game/dungeons/stone/ranking/DaeSoongSoongRanking.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"
#include "game/ui/screens/AnimationHooks.h"

/// The lobby of the stone dungeon: the day, the giant, the ranking.
class QX_DaeSoongSoongDungeonPanel : public BasePanel, public RouletteAnimation {
 public:
  QX_DaeSoongSoongDungeonPanel() { EventTypeList = {GameEventType::GAMEINFO_TAP}; }
  bool ignoreVolumeDown() const override { return true; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void OnClickCloseBtn();  ///< back to the menu of modes
  void OnClickHomeBtn() { EndPanel(); }
  CLICK(QX_DaeSoongSoongDungeonPanel, OnClickCloseBtn);
  CLICK(QX_DaeSoongSoongDungeonPanel, OnClickHomeBtn);

  // The steps arrive at the panel, as it is the RouletteAnimation, while the slots belong to
  // Detail. Detail ignores a start or an end that comes when nothing turns.
  void StartRouletteAnimation(int slot) override { Detail->StartRouletteAnimation(slot); }
  void ShowRouletteResult(int slot) override { Detail->ShowRouletteResult(slot); }
  void ShowFinalRouletteResult() override { Detail->ShowFinalRouletteResult(); }

 private:
  LINK(QX_Game_TabList, TabList);
  LINK(DaeSoongSoongDetail, Detail);
  LINK(DaeSoongSoongDetail_Boss, DetailBoss);
  LINK(DaeSoongSoongRanking, Ranking);
  TabItemList curTab = TabItemList::DaeSoongSoong_Info;
};
