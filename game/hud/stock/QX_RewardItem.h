#pragma once
#include "engine/motion/Animator.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A reward of a list from which one after the other is taken. It gives nothing itself: its button sends
/// ACHIVEMENT_GET_ITEM with the kind of its list and its id, and the list that it belongs to does the rest.
class QX_RewardItem : public RWUISimpleContents {
 public:
  enum class Status : int {
    InventoyItem = 0,
    StageReward = 1,
    EVENT_PAYMENT = 2,
    EVENT_TIME = 3,
    EVENT_7D = 4,
    EVENT_COMBACK = 5
  };
  enum class State {
    Taken,
    Takeable,
    Waiting,  ///< earned, but another one comes first
    Next,     ///< the player is on his way to it
    Locked
  };

  /// `isTakeAniEnable`: it was taken just now, and the stamp comes down on it.
  void SetRewardItem(Status list, int ReceiveClick, const RewardItem& item, State state, bool isTakeAniEnable = false);
  void SetNextGoalText(std::string text) { LB_Next->setText(std::move(text)); }  ///< how far the next one is
  void SetButtonText(std::string_view key);
  void SetAdIcon(bool isSet);  ///< it costs an ad, unless the player need not watch any
  void Onclick_RewardGet();
  void PlaySound();
  CLICK(QX_RewardItem, PlaySound);

 private:
  LINK(QX_RewardItemView, rewardItemView);
  LINK(ConfirmBtnControl, Btn_Receive);
  LINK(Animator, Icon_Complete);        ///< the stamp on what was taken
  LINK_OPTIONAL(Node, Bg_Normal);       ///< behind what was taken
  LINK_OPTIONAL(Node, Bg_Big);          ///< behind all others
  LINK_OPTIONAL(Widget, Bg_BigSprite);  ///< what of it tells by its colour how near the reward is
  LINK_OPTIONAL(Label, LB_Next);
  LINK_OPTIONAL(Node, Lock);
  LINK_OPTIONAL(Label, LB_Num);
  LINK_OPTIONAL(Label, LB_Name);
  SETTING(Color, EnableBgColor, (Color{24 / 255.f, 166 / 255.f, 251 / 255.f, 1}));
  SETTING(Color, TakeColor, (Color{18 / 255.f, 46 / 255.f, 133 / 255.f, 1}));  ///< of the next one
  SETTING(Color, TakeDisableColor, (Color{52 / 255.f, 102 / 255.f, 192 / 255.f, 1}));
  SETTING(Color, enableColor, Color::white());  ///< of number and name
  SETTING(Color, disableColor, (Color{52 / 255.f, 102 / 255.f, 192 / 255.f, 1}));
  Status status = Status::InventoyItem;
  int SendReceiveClick = 0;
};
