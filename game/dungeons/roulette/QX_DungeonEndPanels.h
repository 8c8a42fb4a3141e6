/*
 * Declares the panels that follow a lost and a won roulette level. Both connect their buttons in
 * created() and fill their labels in InitChild(), and the clear panel takes its prizes from its
 * base class. Only the fail panel overrides EndPanel(), because closing it also leaves the
 * dungeon.
 */
#pragma once
// How a level ends: lost, with one way back into it; or won, with what it pays.
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/result/FightResultPanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class QX_DungeonFailPanel : public BasePanel {
 public:
  void created() override;
  void InitChild(const PanelData& data) override;
  void EndPanel() override;
  bool isTerminated() const override { return true; }

 private:
  // The revival happens in the ad's callback, which may run after this has returned.
  void RetryDungeon();

  LINK(Animator, ani);
  LINK(Label, DungeonLevel);
  LINK(ConfirmBtnControl, ExitBtn);
  LINK(ConfirmBtnControl, RetryBtn);
  LINK(Label, descriptionLb);
  LINK(Sprite, characterIcon);
  SETTING(std::string, loseSprite, "");  ///< the touch hero fell
  SETTING(std::string, failSprite, "");  ///< the time was up
};

class QX_RouletteDungeonClearPanel : public FightResultPanel {
 public:
  void created() override;
  void InitChild(const PanelData& data) override;
  void AppearDungeonClearResult();
  CLICK(QX_RouletteDungeonClearPanel, AppearDungeonClearResult);

 private:
  LINK(Animator, ani);
  LINK(ConfirmBtnControl, ConfrimBtn);
  LINK(Label, DungeonLevel);
  LINK(engine::ScrollView, ScrollView);
  LINK(Arrangement, RewardGrid);
  // Names the template from which one item per prize is made under RewardGrid.
  SETTING(std::string, OriginReward, "");
};
