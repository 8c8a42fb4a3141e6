#pragma once
#include <string>
#include <vector>

#include "engine/sound/Sound.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/hud/rewards/opening/QX_RewardReceiveAniCallBack.h"
#include "game/ui/BasePanel.h"

class ConfirmBtnControl;
class QX_RewardItemInfo;
class QX_RewardReceive_MoreGotcha;

/// A box is opened: it waits for a tap, shows card after card, and in the end all that was in it. The player owns it
/// all before it is shown. The reward popup brings it up when a list comes with the icon of a box:
///
///   QX_RewardGetPanel::ViewRewardPopup(boxes.GetBoxReward(3), "Icon_GradeFixBox03", "");
class QX_RewardReceivePanel : public BasePanel {
 public:
  /// Shows what was given already: one thing at least, and none that is nothing. A box that comes while another one is
  /// being opened follows when that one is closed.
  static void Open(std::vector<RewardItem> rewards, std::string icon);
  void SetRewardList(const std::vector<RewardItem>& list, const std::string& icon);

  void OnClickNext();
  void Onclick_Skip();
  void OnClickSort();
  void OnClickAnimationSkip();
  CLICK(QX_RewardReceivePanel, OnClickNext);
  CLICK(QX_RewardReceivePanel, Onclick_Skip);
  CLICK(QX_RewardReceivePanel, OnClickSort);
  CLICK(QX_RewardReceivePanel, OnClickAnimationSkip);

  // For the sequence.
  bool TakeNextCard();  ///< false when all were shown
  void ShowCard();
  void SetScrollItem();  ///< everything at once
  QX_RewardReceiveAniCallBack::status Status() const { return callBack->CurrentStatus; }

  bool ignoreVolumeDown() const override { return true; }
  bool BackButtonControl() override;
  void EndPanel() override;
  void SilentEndPanel(bool returnLogo) override;
  void created() override;
  void ChildClearObj() override;

 private:
  void CountGrades() const;
  void ShowSort();
  void ShowSkip();
  void LoopAura();
  Routine SkipSoon();

  LINK(Button, skipBtn);
  LINK(Sprite, Icon_box);
  LINK(Sprite, Icon_box_Open);
  LINK(Node, Particle_Fx_Box_4);  ///< around a box with a heroic weapon
  LINK(Node, Particle_Fx_Box_5);  ///< with a legendary one, or better
  LINK(Label, NextItemCount);
  LINK(QX_RewardItemView, itemView);
  LINK(QX_RewardReceiveAniCallBack, callBack);
  LINK(Node, ItemAllList);
  LINK(ConfirmBtnControl, btn);
  LINK(ScrollView, scrollView);
  LINK(QX_RewardItemInfo, ItemInfo);
  QX_RewardReceive_MoreGotcha& MoreGotcha() const;
  LINK(Button, sortBtnObj);
  LINK(Label, sortBtnLb);
  LINK(Button, skipAnimation);
  LINK(Label, skipAnimationLabel);
  LINK(Node, skipAnimationCheckObj);
  LINK(SoundSource, source);
  // A short list is shown larger.
  SETTING(int, fewRewards, 0);
  SETTING(float, scaleOfFew, 1);

  std::vector<RewardItem> rewards;  // those that are shown
  std::size_t ViewRewardType = 0;   // the place of the present card, from 1
  int maxGrade = -1;                // of the weapons in the box
  RoutineHandle skipping;
};
