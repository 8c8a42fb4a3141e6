#pragma once
#include "engine/motion/Tween.h"
#include "engine/widgets/Sprite.h"
#include "game/hud/QX_AssetPanelContent.h"
#include "game/ui/parts/Gauges.h"

class GameUnit;
class StageBattle;

/// The middle of the upper edge: where the player is on the road, what the monsters have left, and the time that a boss
/// leaves him. The next reward of the road stands beside it.
class QX_AssetPanelTop : public QX_AssetPanelContent {
 public:
  void OnClick_RewardBtn();
  CLICK(QX_AssetPanelTop, OnClick_RewardBtn);

  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void disabled() override { buffControl.stop(); }
  void update() override;

 private:
  void UPDTE_StageInfo(int StageNo);
  void SetWaveInfo(int StageNo);
  void setInfoRewardBtnOnOff(int stage);
  void ShowRunEmblem();
  void SetBossBuffData();
  Routine TellOfPower(std::string text);
  Routine BossBuffControl();
  void ShowBoss(int defenceType);
  void ShowSeconds(float left);

  LINK(Label, LB_StageNum_L);
  LINK(Label, LB_StageNum_R);  ///< the next stage
  LINK(Label, LB_wave);
  LINK(GuageSlice, WaveGuage);
  LINK(GuageEffectOn, guageEffect);  ///< the health of all monsters

  LINK(Node, BossGuageBg);
  LINK(Sprite, WaveTimeGuage);
  LINK_OPTIONAL(Label, BossSeconds);
  LINK_OPTIONAL(TweenScale, BossTick);  ///< each of the last seconds
  LINK(Sprite, BossIcon);               ///< what the boss is made of
  LINK(Node, bossAura1);                ///< a special power of his
  LINK(Node, bossAura2);
  LINK(Label, LB_BossBuffInit);  ///< the part of each blow that he shrugs off

  LINK(Label, MaxStageRewardLabel);
  LINK(Sprite, RewardSprite);
  LINK(Node, But_Reward);  ///< it can be taken

  Ref<StageBattle> Manager;
  RoutineHandle buffControl;
  int shownSeconds = -1;
};
