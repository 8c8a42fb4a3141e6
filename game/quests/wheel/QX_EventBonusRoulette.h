#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/quests/wheel/EventRouletteManager.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A place on the wheel.
class QX_RouletteItem : public Component {
 public:
  void SetImgData(const Excel::EventRoulette_Group& cur);

 private:
  LINK(Sprite, Iconsprite);
  LINK(Label, Textlabel);
};

/// Today's bonus wheel. A spin is drawn and saved when it is paid: the animation only leads to it.
class QX_EventBonusRoulette : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  bool BackButtonControl() override;
  bool isTerminated() const override { return true; }
  void update() override;

  /// Called by the clips of a spin, once the pictures are too fast to be read.
  void SetRouletteChangeImg();
  CLICK(QX_EventBonusRoulette, SetRouletteChangeImg);

 private:
  void ConfirmBtnSet(bool viewDumyData);
  void ViewAdBtnConfirm();
  void ViewDiamondConfirm();
  void ConfirmReward();
  void PlayRoulette();
  void EndInvokeAni();
  void TellPrize() const;
  Routine EndSoon();

  LINK(Label, Toplabel);
  LINK(Label, speechLabel);
  LINK(Label, confirmAlertLabel);
  LINK(Label, topAlertLabel);
  LINK(Animator, ani);
  LINK(ConfirmBtnControl, ReLoadADBtn);
  LINK(ConfirmBtnControl, ReLoadBtn);
  LINK(ConfirmBtnControl, ConfirmBtn);
  LINKS(QX_RouletteItem, RewardSprite);  ///< the first one is where the pointer stands
  LINK(Sprite, CenterSprite);

  RouletteStatus* CurrentRouletteData = nullptr;
  bool isLoopAniOn = false;
};
