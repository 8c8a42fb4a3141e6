#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/quests/guide/GuideMove.h"
#include "game/stage/tutorial/pointers/TutorialPointer.h"

/// The present step of the guide on the main screen: its button leads to where the step is done, and pays when it is
/// done. An arrow shows the way as well, until the player has gone there once.
class QX_GuideQuestInfo : public GameEventHandler {
 public:
  using Move = GuideMove;

  void OnClick_MainButton();
  CLICK(QX_GuideQuestInfo, OnClick_MainButton);
  void RefreshUIView();
  /// `moveIndex`: the Move whose panel has just opened; -1: none.
  void RefreshArrowIcon(int moveIndex);
  /// Whether the step has a panel to go to; with `isMoveAction` it opens.
  static bool CheckMoveGuideView(bool isMoveAction);

  void HandleGameEvent(GameEvent& ge) override;
  std::vector<GameEventType> EventList() override;
  void ChildUpdateAllInfo() override { isStale = true; }
  void update() override;

 private:
  void ViewDisable();
  void ShowNewWeapon();
  void ShowWhomItMeans();
  bool SayWhenBoostComes();

  LINK(Node, View);
  LINK(Button, ActionButton);
  LINK(Sprite, Bg_C);
  LINK(Label, QuestName);
  LINK(Sprite, GuageSprite);
  LINK(Label, QuestProgress);
  LINK(Label, BtnLabel);
  LINK(QX_RewardItemView, Reward);
  LINK(Animator, PlayQuestType);
  LINK(TutorialPointer, Arrow);
  float updateTimeCheck = 0;
  bool isStale = true;  // reports may come by the hundred: it is drawn anew once a frame at most
};
