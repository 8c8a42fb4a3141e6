#pragma once
#include <memory>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/infinity/screens/QX_InfinityDGMapSlot_tem.h"
#include "game/infinity/screens/QX_InfinityDGTeamSetting_tem.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// The next floor that pays: what, and its number.
class InfinityNextReward : public Component {
 public:
  void Show();

 private:
  LINKS(QX_RewardItemView, RewardItems);
  LINK(Label, RewardLabel);
};

/// The way of this week. A tile that is touched opens its own screen; that one sends INFINITYDG_MAP_NEXT_TILE_MOVE once
/// it has done its work, in the same frame, and the map takes the step and saves.
class QX_InfinityDGMapPanel : public BasePanel {
 public:
  QX_InfinityDGMapPanel();
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void EndPanel() override;
  bool BackButtonControl() override;
  bool ignoreVolumeDown() const override { return true; }
  void OnDestroyed() override { _mapSlotLines.clear(); }

  void OnClick_TeamSetting();
  void OnClick_ActiveBuffList();
  void OnClick_GuideInfinityGD();
  void OnClick_AllClearPanel() { AllClearPanel->setActive(false); }
  CLICK(QX_InfinityDGMapPanel, OnClick_TeamSetting);
  CLICK(QX_InfinityDGMapPanel, OnClick_ActiveBuffList);
  CLICK(QX_InfinityDGMapPanel, OnClick_GuideInfinityGD);
  CLICK(QX_InfinityDGMapPanel, OnClick_AllClearPanel);

  /// A fight was won: the map shows what its floor has paid when it opens next.
  static inline bool IsBattleWinSceneMove = false;

 private:
  void RefreshUIMenuAll();
  void RefreshMapScrollList();
  void CheckBossStageClearReward();
  void OnCallbackNextSlot(int stageTileNum);
  void MoveToNextTile();

  LINK(Grid, MapGridObj);
  LINK(ScrollView, MapScrollView);
  LINK(ConfirmBtnControl, ConfirmTeamSetting);
  LINK(Node, AllClearPanel);
  LINK(Label, TotalScore);
  LINKS(QX_InfinityDGTeamSetting_tem, TeamPortraits);
  LINK(Node, ActiveBuffObj);
  LINK(Node, AllDown);  ///< nobody is left: says when they are well again
  LINK(Label, ActiveBuffLabel);
  LINK(Label, DebuffLabel);
  LINKS(Sprite, DebuffUnitFaces);
  LINK(InfinityNextReward, NextReward);
  std::vector<Ref<QX_InfinityDGMapSlotList_tem>> _mapSlotLines;
  std::shared_ptr<std::vector<int>> _teamSetting = std::make_shared<std::vector<int>>();
  int _choiceNextTileNum = 0;
};
