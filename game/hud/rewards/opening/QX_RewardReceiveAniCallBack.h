#pragma once
#include "engine/motion/Animator.h"
#include "game/core/Prelude.h"

class QX_RewardReceivePanel;

/// How far the opening of a box has come. The animator leads: its marked states set the status, and its clips say when
/// the next card is seen. Taps, the back key and skipping may come at any moment.
class QX_RewardReceiveAniCallBack : public Component {
 public:
  enum class status : int { idle = 0, box_Open_Ani = 1, View_Reward = 2, View_RewawrdEnd = 3, View_TotalList = 4 };

  void InitAni();
  bool OnClickNext();  ///< a tap; false only when everything lies on the table
  void Call_NextRewardItem();
  void EndRewardList();
  /// Of the card that comes next: its light and its sound.
  void SetGrade(int next);
  status CurrentStatus = status::idle;

  // From the animator: the next card is seen; its light is over.
  void ChangeRewardItem();
  void EndHurry() { GachaAni->speed = 1; }
  CLICK(QX_RewardReceiveAniCallBack, EndHurry);
  CLICK(QX_RewardReceiveAniCallBack, ChangeRewardItem);

  Ref<QX_RewardReceivePanel> receivePanel;

 private:
  void ShowTotalList();
  void Hurry();  // until the card can be seen: nobody waits who has seen a few boxes

  LINK(Animator, GachaAni);
  LINK(Node, curtain);           ///< is there until the present card can be seen
  SETTING(int, boxesInFull, 3);  ///< so many boxes take their time, each time that the game runs
  SETTING(float, hurrySpeed, 3.5f);
  int grade = 1;
};
